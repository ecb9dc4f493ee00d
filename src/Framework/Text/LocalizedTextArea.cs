/*
 * Looks up the text for its key when the base class asks for a default, and falls back to
 * defaultText with a warning if the lookup yields nothing.
 */
namespace Framework;

/// <summary>A paragraph in the player's language.</summary>
public sealed class LocalizedTextArea : TextArea
{
    [Authored] public string localizedKey = "";

    protected override void LoadDefaultText()
    {
        m_Text = LocalizedTextUtility.GetLocalizedText(localizedKey, localizedKey);
        if (m_Text.Length > 0)
            return;
        base.LoadDefaultText();
        Dekorvo.LogWarning("Localization", $"LocalizedTextArea, LoadDefaultText: \"{Name}\", invalid key \"{localizedKey}\", using default text string: \"{defaultText}\"");
    }
}
