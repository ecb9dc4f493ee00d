namespace Korvo.Localization.Configurations;

/// <summary>The language that the player chose, or that the first start found.</summary>
public sealed class UserPreferences
{
    public Locale? PreferredLocale
    {
        get => SaveManager.IsInstanceNull ? null : Locale.Parse(SaveManager.Instance.Load(Keys.PREFERRED_LOCALE, "") ?? "");
        set
        {
            if (!SaveManager.IsInstanceNull)
                SaveManager.Instance.Save(Keys.PREFERRED_LOCALE, value?.ID ?? "");
        }
    }

    public static class Keys
    {
        public static readonly string PREFERRED_LOCALE = Format("PreferredLocale");

        private static string Format(string key) => $"{typeof(UserPreferences).FullName}.{key}";
    }
}
