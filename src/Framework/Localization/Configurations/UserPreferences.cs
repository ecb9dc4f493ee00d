namespace Korvo.Localization.Configurations;

/// <summary>The language that the player chose, or that the first start found.</summary>
public sealed class UserPreferences
{
    public Locale? PreferredLocale
    {
        get => Load(Keys.PREFERRED_LOCALE, null);
        set => Save(Keys.PREFERRED_LOCALE, value);
    }

    /// <summary>None for a saved text that names no locale.</summary>
    public static Locale? Load(string key, Locale? defaultValue)
        => SaveManager.Current?.Load(key, "") is { Length: > 0 } id ? Locale.Parse(id) : defaultValue;

    public static void Save(string key, Locale? value)
    {
        SaveManager.Current?.Save(key, value?.ID ?? "");
    }

    public static class Keys
    {
        public static readonly string PREFERRED_LOCALE = Format("PreferredLocale");

        private static string Format(string key) => $"{typeof(UserPreferences).FullName}.{key}";
    }
}
