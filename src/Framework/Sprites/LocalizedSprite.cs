namespace Framework;

/// <summary>Shows that picture of its sprite's atlas whose name ends in the player's language. After a change of language it must be asked.</summary>
public class LocalizedSprite : Component
{
    [Authored] public string m_SpriteBaseName = "";

    /// <summary>The ending for languages that have no picture.</summary>
    [Authored] public string m_FallbackLanguage = "";

    private KorvoSprite? m_Sprite;

    public string SpriteBaseName => m_SpriteBaseName;

    protected override void OnCreate()
    {
        m_Sprite = Get<KorvoSprite>();
        Localize();
    }

    /// <param name="useOldLocale">"FR_CA" in place of "fr-CA".</param>
    public static string GetLocalizedName(string spriteBaseName, bool useOldLocale)
        => CoreServices.Get<ILocalizationService>()?.Locale is not { } locale ? spriteBaseName
            : spriteBaseName + (useOldLocale ? XmlContentProvider.GetKorvoLocaleID(locale) : locale.ID);

    /// <param name="spriteName">Another base name, if any.</param>
    public void Localize(string? spriteName = null)
    {
        m_SpriteBaseName = spriteName ?? m_SpriteBaseName;
        if (m_Sprite is null || m_SpriteBaseName.Length == 0)
            return;
        string name = GetLocalizedName(m_SpriteBaseName, useOldLocale: true);
        if (IsMissing(name))
            name = GetLocalizedName(m_SpriteBaseName, useOldLocale: false);
        if (IsMissing(name) && m_FallbackLanguage.Length > 0)
            name = m_SpriteBaseName + m_FallbackLanguage;
        m_Sprite.SwitchSprite(name);
    }

    private bool IsMissing(string name) => m_Sprite!.AtlasData?.IndexOf(name) < 0;
}
