namespace Framework;

/// <summary>Makes a line a little longer than its text, but no longer than the text's area, whenever its own area changes.</summary>
public sealed class UnderlineResizer : InterfacePart
{
    private const float OVERHANG = 1.15f;

    [Authored] public KUIText? m_Text;
    [Authored] public LineRenderer? m_UnderlineRenderer;

    protected override void OnStart() => OnSizeChanged();

    protected override void OnSizeChanged()
    {
        if (m_Text is null || m_UnderlineRenderer is null)
            return;
        float half = Math.Min(m_Text.Rectangle.Width, OVERHANG * m_Text.PreferredWidth) / 2f;
        (m_UnderlineRenderer.From, m_UnderlineRenderer.To) = (new(-half, 5f, -1f), new(half, 5f, -1f));
    }
}
