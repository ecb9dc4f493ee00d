using System.Collections;
using System.Collections.ObjectModel;

namespace Korvo.Localization.Configurations;

/// <summary>Which locales the game is offered in, and whose texts stand in for missing ones.</summary>
public sealed class LocalizationConfiguration : FilterableConfiguration
{
    private readonly OverridesConfiguration m_Overrides = Create<OverridesConfiguration>();
    private IReadOnlyDictionary<string, string> m_LocaleFallbacks = Defaults.LOCALE_FALLBACKS;
    private IReadOnlyDictionary<string, string> m_CustomFallbacks = Defaults.CUSTOM_FALLBACKS;

    public LocalizationConfiguration()
    {
        m_Overrides.Updated += OnOverridesUpdated;
        m_Overrides.Load();
    }

    public override string Key => "Localization";

    public Locale? DefaultLocale { get; private set; }

    /// <summary>In the order in which they are offered; with a gap where an identifier could not be read.</summary>
    public IReadOnlyList<Locale?>? SupportedLocales { get; private set; }

    public bool IsSupported(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return SupportedLocales?.Any(supported => string.Equals(supported?.ID, locale.ID, StringComparison.OrdinalIgnoreCase)) == true;
    }

    public Dictionary<string, string>? GetOverrides(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return m_Overrides.Get(locale.ID);
    }

    /// <summary>The locale itself, then whose texts stand in for what it lacks, nearest first.</summary>
    public List<Locale> GetFallbacks(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        List<Locale> fallbacks = [locale];

        // the chain is followed as it is written; it may lead in a circle
        var visited = new HashSet<string>();
        for (string id = locale.ID; visited.Add(id) && m_LocaleFallbacks.TryGetValue(id, out string? next); id = next)
            Add(Locale.Parse(next));

        if (locale.Script != default)
            Add(new Locale(locale.Language, default, locale.Script));
        if (locale.Region != default)
            Add(new Locale(locale.Language, locale.Region));
        Add(new Locale(locale.Language));

        for (int i = 0; i < fallbacks.Count; i++)
            if (m_CustomFallbacks.TryGetValue(fallbacks[i].ID, out string? custom))
                Add(Locale.Parse(custom));
        return fallbacks;

        void Add(Locale? fallback)
        {
            if (fallback != null && !fallbacks.Exists(known => known.ID == fallback.ID))
                fallbacks.Add(fallback);
        }
    }

    protected override void LoadFromJsonFile(JSONFile? json)
    {
        ArgumentNullException.ThrowIfNull(json);
        var content = Content.Read(json.Values);
        SupportedLocales = [.. content.SupportedLocales.Select(Locale.Parse)];
        (m_LocaleFallbacks, m_CustomFallbacks) = (content.LocaleFallbacks, content.CustomFallbacks);

        // a child whose own language isn't offered would be left without any texts, and voices lie in the folder of a supported name
        DefaultLocale = Locale.Parse(content.DefaultLocale) is { } wanted ? GetFallbacks(wanted).Find(IsSupported) : null;
        if (DefaultLocale == null)
            throw new InvalidDataException($"\"{Keys.DEFAULT_LOCALE}\" (left out: \"{Defaults.DEFAULT_LOCALE}\") must be one of \"{Keys.SUPPORTED_LOCALES}\", or have one as its fallback.");
    }

    private void OnOverridesUpdated(DynamicConfiguration overrides) => InvokeUpdatedEvent(this);

    public static class Keys
    {
        public const string DEFAULT_LOCALE = "DefaultLocale";
        public const string SUPPORTED_LOCALES = "SupportedLocales";
        public const string LOCALE_FALLBACKS = "LocaleFallbacks";
        public const string CUSTOM_FALLBACKS = "CustomFallbacks";
    }

    public static class Defaults
    {
        public const string DEFAULT_LOCALE = "en";

        public static readonly IReadOnlyList<string> SUPPORTED_LOCALES = [DEFAULT_LOCALE];
        public static readonly IReadOnlyDictionary<string, string> LOCALE_FALLBACKS = ReadOnlyDictionary<string, string>.Empty;
        public static readonly IReadOnlyDictionary<string, string> CUSTOM_FALLBACKS = ReadOnlyDictionary<string, string>.Empty;
    }

    /// <summary>What a document says. The letter case of its members is free.</summary>
    private readonly record struct Content(
        string DefaultLocale, IReadOnlyList<string> SupportedLocales, Dictionary<string, string> LocaleFallbacks, Dictionary<string, string> CustomFallbacks)
    {
        public static Content Read(Hashtable document)
        {
            return new(
                document.Find<string>(Spell(Keys.DEFAULT_LOCALE)) ?? Defaults.DEFAULT_LOCALE,
                document.FindWithGaps<string>(Spell(Keys.SUPPORTED_LOCALES))?.ConvertAll(id => id ?? "") ?? Defaults.SUPPORTED_LOCALES,
                document.Find<Hashtable>(Spell(Keys.LOCALE_FALLBACKS))?.TextsByName() ?? [],
                document.Find<Hashtable>(Spell(Keys.CUSTOM_FALLBACKS))?.TextsByName() ?? []);

            string Spell(string name) => DocumentReading.FindName(document, name) ?? name;
        }
    }
}
