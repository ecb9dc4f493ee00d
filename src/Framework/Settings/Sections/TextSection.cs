using System.Text;
using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.Views.Sections;

/// <summary>A row that opens to a long text, and shows only while there is one. It waits for the opening: most visits never see it.</summary>
public abstract class TextSection : SettingsSection
{
    [Authored] public KUITextContent? m_ContentDisplay;

    /// <summary>What shows.</summary>
    private string m_Content = "";

    protected override void OnCreate() => m_Expandable?.OpenStarted += ShowText;

    protected abstract string GetText(SettingsConfiguration configuration);

    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && GetText(m_Configuration!).Length > 0;

    protected void ShowText()
    {
        if (m_ContentDisplay is null || m_Configuration is null || GetText(m_Configuration) is not { Length: > 0 } text || text == m_Content)
            return;
        m_ContentDisplay.Value = m_Content = text;
    }
}

public sealed class CreditsSection : TextSection
{
    /// <summary>For a row that has a scrolling view of its own.</summary>
    [Authored] public ScrollView? m_ScrollRect;

    /// <summary>Seconds from the first line to the last.</summary>
    [Authored] public float m_AutoScrollTime = 180f;

    /// <summary>Seconds at the last line, before it begins again.</summary>
    [Authored] public float m_ScrollEndDelay = 5f;

    private float m_ScrolledSeconds;

    /// <summary>One frame's way. The row never calls it by itself: parents scroll at their own pace.</summary>
    public void UpdateAutoScroll()
    {
        m_ScrolledSeconds = (m_ScrolledSeconds + Time.Delta) % (m_AutoScrollTime + m_ScrollEndDelay);
        m_ScrollRect?.VerticalPosition = float.Clamp(1f - m_ScrolledSeconds / m_AutoScrollTime, 0f, 1f);
    }

    protected override string GetText(SettingsConfiguration configuration) => configuration.Credits.TrimEnd('\n');
}

public sealed class HowToPlaySection : TextSection
{
    private bool m_IsConstraintsUpdateRequested;

    protected override void OnUpdate()
    {
        // while it opens or closes, its height is on the way
        if (!m_IsConstraintsUpdateRequested || m_Expandable is not { IsOpen: true })
            return;
        m_IsConstraintsUpdateRequested = false;
        m_Expandable.UpdateConstraints();
    }

    protected override string GetText(SettingsConfiguration configuration)
    {
        var text = new StringBuilder();
        foreach (var (questionKey, answerKey) in configuration.HowToPlay)
        {
            if (KUIText.GetLocalizedText(questionKey, null) is { Length: > 0 } question && KUIText.GetLocalizedText(answerKey, null) is { Length: > 0 } answer)
            {
                foreach (string line in question.Split('\n'))
                    text.Append("<b>").Append(line).Append("</b>\n");
                text.Append(answer).Append('\n');
            }
            text.Append('\n');
        }
        return text.ToString().Trim('\n');
    }

    protected override void RegisterDelegates()
    {
        m_ContentDisplay?.LayoutCompleted += RequestConstraintsUpdate;
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated += OnLocaleUpdated;
    }

    protected override void UnregisterDelegates()
    {
        m_ContentDisplay?.LayoutCompleted -= RequestConstraintsUpdate;
        CoreServices.Get<ILocalizationService>()?.LocaleUpdated -= OnLocaleUpdated;
    }

    private void RequestConstraintsUpdate() => m_IsConstraintsUpdateRequested = true;

    private void OnLocaleUpdated(Locale locale) => ShowText();
}
