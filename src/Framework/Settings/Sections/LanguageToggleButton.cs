using System.Diagnostics.CodeAnalysis;

namespace KorvoStudios.Settings.Languages;

/// <summary>Stands for one locale, and is written in that one's font whatever language the game speaks.</summary>
public sealed class LanguageToggleButton : KUIToggleButton
{
    public const string TELEMETRY_PARAMETER_KEY = "Localization";

    /// <summary>Set the text first.</summary>
    [DisallowNull]
    public Locale? Locale
    {
        get;
        set
        {
            field = value ?? throw new ArgumentNullException(nameof(value));
            m_Text?.HasOwnFont = true;
            Font = CoreServices.Get<ILocalizationService>()?.GetFont(value, null)?.Font;
            Get<TelemetryButtonEffect>()?.Parameters[TELEMETRY_PARAMETER_KEY] = Text;
        }
    }
}
