using System.Collections;

namespace KorvoStudios.NativeUtilities.NativeWebView;

/// <summary>The hosts whose pages may be shown, and those whose pages may not. It loads itself when it is created.</summary>
public sealed class NativeWebViewConfiguration : FilterableConfiguration
{
    public const string CONFIG_FILENAME = "NativeWebView";

    private const string DEBUG_TAG = nameof(NativeWebViewConfiguration);

    private string[] m_WhiteList = [];
    private string[] m_BlackList = [];

    public override string Key => CONFIG_FILENAME;

    /// <summary>Between commas.</summary>
    public string Whitelist => string.Join(',', m_WhiteList);

    /// <inheritdoc cref="Whitelist"/>
    public string Blacklist => string.Join(',', m_BlackList);

    public bool HasWhitelist => m_WhiteList.Length > 0;

    public bool HasBlacklist => m_BlackList.Length > 0;

    protected override void OnEnable()
    {
        base.OnEnable();
        Load();
    }

    protected override void LoadFromJsonFile(JSONFile jsonFile)
    {
        (m_WhiteList, m_BlackList) = (Read(Keys.WHITELIST, Defaults.WHITELIST) ?? m_WhiteList, Read(Keys.BLACKLIST, Defaults.BLACKLIST) ?? m_BlackList);

        string[]? Read(string key, ArrayList usual)
        {
            if (!jsonFile.Values.ContainsKey(key))
                return null;
            Dekorvo.Log(DEBUG_TAG, $"Loading NativeWebView {key} from Config.");
            return [.. jsonFile.Values.GetTexts(key) ?? usual.ToList<string>()];
        }
    }

    public static class Keys
    {
        public const string WHITELIST = "Whitelist";
        public const string BLACKLIST = "Blacklist";
    }

    public static class Defaults
    {
        public static readonly ArrayList WHITELIST = ArrayList.ReadOnly([]);
        public static readonly ArrayList BLACKLIST = ArrayList.ReadOnly([]);
    }
}
