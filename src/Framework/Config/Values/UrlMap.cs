using System.Collections;

namespace Framework;

/// <summary>Addresses of which one applies.</summary>
public abstract class UrlMap
{
    public const string DEFAULT_KEY = "DEFAULT";
    public const string DEFAULT_URL = "";

    private readonly Dictionary<string, string> m_UrlMap = [];

    protected UrlMap(Hashtable? urls = null) => Load(urls);

    public string Url => GetUrl();

    /// <summary>Takes the place of what was there. Members that are no texts are left out.</summary>
    public void Load(Hashtable? urls)
    {
        m_UrlMap.Clear();
        foreach (DictionaryEntry entry in urls ?? [])
            if (entry is { Key: string { Length: > 0 } key, Value: string { Length: > 0 } url })
                m_UrlMap[key] = url;
    }

    public string GetUrl() => GetValue(GetKey()) ?? GetValue(DEFAULT_KEY) ?? DEFAULT_URL;

    public string? GetValue(string key) => m_UrlMap.GetValueOrDefault(key);

    /// <summary>Which address applies now.</summary>
    protected abstract string GetKey();
}

/// <summary>An address for each locale.</summary>
public sealed class LocalizedUrl(Hashtable? urls = null) : UrlMap(urls)
{
    protected override string GetKey() => CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? "";
}

/// <summary>An address for each store.</summary>
public sealed class PlatformSpecificUrl(Hashtable? urls = null) : UrlMap(urls)
{
    protected override string GetKey() => Platforms.GOOGLEPLAY;

    public static class Platforms
    {
        public const string AMAZON = "AMAZON";
        public const string GOOGLEPLAY = "GOOGLEPLAY";
        public const string IOS = "IOS";
        public const string TVOS = "TVOS";
        public const string SAMSUNG = "SAMSUNG";
    }
}
