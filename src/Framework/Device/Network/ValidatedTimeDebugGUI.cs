namespace Framework;

/// <summary>Shows the validated time at the foot of the screen: green while it is trusted, else red.</summary>
public sealed class ValidatedTimeDebugGUI : Component
{
    private const float LINES_ON_SCREEN = 50f;

    private TextMesh? m_Label;
    private (long Second, bool IsTrusted) m_Shown;

    protected override void OnStart()
    {
        m_Label = Readout.Of(Owner, new(0f, -Screen.Height / 2f));
        m_Label.Anchor = TextAnchor.LowerCenter;
        m_Label.Alignment = TextAlignment.Center;
        m_Label.FontSize = (int)MathF.Round(Screen.Height / LINES_ON_SCREEN);
        m_Label.FontStyle = FontStyle.Bold;
    }

    protected override void OnUpdate()
    {
        var time = ValidatedTime.Instance;
        var now = (Second: ValidatedTime.UtcTime.Ticks / TimeSpan.TicksPerSecond, ValidatedTime.IsTrusted);
        if (now == m_Shown || !m_Label.Exists())
            return;
        m_Shown = now;

        // on one line it is wider than the screen
        m_Label.Text = time.ToString().Replace("\", ", "\",\n");
        m_Label.Color = now.IsTrusted ? Color.Green : Color.Red;
    }
}
