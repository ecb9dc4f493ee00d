namespace Game;

/// <summary>The window on a dialog's message. Where the words would become too small, the panel grows; what still finds no room scrolls.</summary>
public sealed class GrowingMessage : Component
{
    public const float USUAL_HEIGHT = 174f;
    public const int SMALLEST_SIZE = 28;

    // with the kitten above it, the screen holds no more
    private const float HIGHEST_PANEL = 800f;

    [Authored] public KUIText? m_Text;
    [Authored] public Rectangle? m_Panel;

    private (string Text, FontData? Look) m_Fitted;

    protected override void OnLateUpdate()
    {
        if (m_Text is null || m_Panel is null || m_Fitted == (m_Text.Text, m_Text.FontData))
            return;
        m_Fitted = (m_Text.Text, m_Text.FontData);
        InterfaceLayout.UpdateNow();
        var window = Get<Rectangle>()!;
        float room = Math.Max(USUAL_HEIGHT, HIGHEST_PANEL - (m_Panel.Height - window.Height));
        m_Text.Rectangle.Height = Math.Max(USUAL_HEIGHT, MathF.Ceiling(m_Text.HeightAt(SMALLEST_SIZE)));
        window.Height = Math.Min(m_Text.Rectangle.Height, room);

        // a message that is seen whole can't be pulled
        Get<KUIImage>()!.IsHitTarget = m_Text.Rectangle.Height > room;
    }
}
