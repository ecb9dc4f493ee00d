namespace KorvoStudios.Settings.Views;

public sealed class SettingsVersionText : Component
{
    public const int PORTRAIT_FONT_SIZE = 28;

    [Authored] public KUIText? m_Text;

    protected override void OnCreate()
    {
        if (m_Text is null)
            return;

        // a wide blank: with a narrow one, "2.1 1" reads as "2.11"
        if (Utils.GetVersionLabelString() is { Length: > 0 } version)
            m_Text.Value = version.Replace(' ', '\u2002');
        if (HardwareManager.Instance.IsPortrait)
            m_Text.FontData = m_Text.FontData with { Size = PORTRAIT_FONT_SIZE, MaxSize = PORTRAIT_FONT_SIZE };
    }
}

/// <summary>The note that reports go to a test account. They never do, so it hides.</summary>
public sealed class SwrveSandboxText : Component
{
    [Authored] public KUIText? m_Text;

    protected override void OnCreate() => m_Text?.Owner.IsActive = false;
}

/// <summary>For screens with a notch, which this one never has: it removes itself.</summary>
public sealed class SettingsNotchDodger : Component
{
    protected override void OnCreate() => Destroy();
}
