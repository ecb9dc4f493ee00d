/*
 * Replaces a label's font size and its limits on creation, when an entry fits both the current
 * locale and the screen's orientation; otherwise the label keeps its own.
 */
namespace Korvo.LegalRequirements.Popup;

/// <summary>Gives a text other sizes in single languages, when it is made.</summary>
public sealed class AdjustTextBasedOnLocale : Component
{
    [Authored] public Label? _textToAdjust;

    /// <summary>The first one that fits counts.</summary>
    [Authored] public TextOverrideData[] _overrideData = [];

    public enum TextOrientationOptions { Landscape, Portrait }

    public sealed record TextOverrideData(string LocaleId, TextOrientationOptions Orientation, int FontSize, int MinTextSize, int MaxTextSize);

    /// <summary>
    /// A square screen counts as landscape, because only a width below the height is portrait: 1000
    /// by 1000 matches Landscape.
    /// </summary>
    public static bool DeviceOrientationMatches(TextOrientationOptions orientation)
        => Screen.Width < Screen.Height == (orientation == TextOrientationOptions.Portrait);

    protected override void OnCreate()
    {
        string? locale = CoreServices.Get<ILocalizationService>()?.Locale?.ID;
        if (_overrideData.FirstOrDefault(data => data.LocaleId == locale && DeviceOrientationMatches(data.Orientation)) is { } sizes)
            _textToAdjust?.FontData = _textToAdjust.FontData with { Size = sizes.FontSize, MinSize = sizes.MinTextSize, MaxSize = sizes.MaxTextSize };
    }
}
