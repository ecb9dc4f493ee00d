namespace Framework;

/// <summary>Shows the text of a key in the player's language, inside its box.</summary>
public class LocalizedText : BoundedText
{
    /// <summary>For a key without a text.</summary>
    [Authored] public string m_DefaultText = "";

    [Authored] public string m_LocalizedKey = "";
    [Authored] public bool m_RefreshTextOnStart = true;

    protected override void OnStart()
    {
        base.OnStart();
        if (m_RefreshTextOnStart)
            RefreshText();
    }

    public virtual void SetKey(string key)
    {
        m_LocalizedKey = key;
        RefreshText();
    }

    public virtual void RefreshText()
    {
        string text = LocalizedTextUtility.GetLocalizedText(m_LocalizedKey, m_DefaultText);
        UpdateText(text.Length == 0 || text == m_LocalizedKey ? m_DefaultText : text);
    }
}
