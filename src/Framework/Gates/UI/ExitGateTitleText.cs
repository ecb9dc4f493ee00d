/*
 * Spreads the exit gate's sentence over four labels, skipping those that are not set.
 */
namespace KorvoStudios.AgeGates.UI;

/// <summary>"To download" / the app's name / "tap the picture" / "with the apple".</summary>
public sealed class ExitGateTitleText : Component
{
    [Authored] public KUIText? m_FirstPartText;
    [Authored] public KUIText? m_AppName;
    [Authored] public KUIText? m_MiddlePart;
    [Authored] public KUIText? m_EndPart;

    public void SetText(string firstPart, string appName, string middlePart, string endPart)
    {
        // "Get [APP_NAME]" with the name "Maths" becomes "Get Maths"; a text without the
        // placeholder stays as it is.
        m_FirstPartText?.Value = firstPart.Replace("[APP_NAME]", appName);
        m_AppName?.Value = appName;
        m_AppName?.Owner.IsActive = appName.Length > 0;
        m_MiddlePart?.Value = middlePart;
        m_EndPart?.Value = endPart;
    }
}
