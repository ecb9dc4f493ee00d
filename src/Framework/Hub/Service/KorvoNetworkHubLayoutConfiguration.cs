using System.Collections;
using static Korvo.Advertisements.AdConfig;

namespace Framework;

public enum eLayout { VideoPopup = 0, ImagePopup = 1, LargeIcons = 2 }

/// <summary>Which layout serves which kind of request, and which views it is made of. No document changes these tables.</summary>
public sealed class KorvoNetworkHubLayoutConfiguration
{
    private static readonly IReadOnlyList<eLayout> s_HubButtonLayouts = [eLayout.LargeIcons];
    private static readonly IReadOnlyList<eLayout> s_LocationTriggerStaticLayouts = [eLayout.ImagePopup];
    private static readonly IReadOnlyList<eLayout> s_LocationTriggerVideoLayouts = [eLayout.VideoPopup];

    private readonly Dictionary<eLayout, Layout> m_Layouts = new()
    {
        [eLayout.VideoPopup] = new(eLayout.VideoPopup, ["VideoPopupTrigger"]),
        [eLayout.ImagePopup] = new(eLayout.ImagePopup, ["ImagePopup"]),
        [eLayout.LargeIcons] = new(eLayout.LargeIcons, ["LargeIcons"]),
    };

    /// <summary>Places with layouts of their own.</summary>
    public IReadOnlyList<TargetedLocation> TargetedLocations { get; init; } = [];

    public static bool IsValidLayout(eLayout layout, AdType type) => GetCandidates(type).Contains(layout);

    public Layout GetRandomLayout(AdEntry entry, AdType type)
    {
        var layouts = FilterByLocationTargetedLayout(entry, GetCandidates(type));
        return GetLayoutFromType(layouts.Count > 0 ? layouts[Random.Shared.Next(layouts.Count)] : eLayout.VideoPopup);
    }

    public IReadOnlyList<eLayout> FilterByLocationTargetedLayout(AdEntry entry, IReadOnlyList<eLayout> layouts)
        => TargetedLocations.LastOrDefault(targeted => targeted.Location == entry.Location)?.SupportedLayouts ?? layouts;

    public Layout GetLayoutFromType(eLayout layout) => m_Layouts[layout];

    private static IReadOnlyList<eLayout> GetCandidates(AdType type) => type switch
    {
        AdType.Interstitial => s_LocationTriggerStaticLayouts,
        AdType.HubButton => s_HubButtonLayouts,
        _ => s_LocationTriggerVideoLayouts,
    };

    private static eLayout? Parse(object? name) => name is string text && Enum.IsDefined(typeof(eLayout), text) ? Enum.Parse<eLayout>(text) : null;

    /// <param name="Sections">Each names a view's template.</param>
    public sealed record Layout(eLayout Name, IReadOnlyList<string> Sections)
    {
        /// <summary>A table that lacks one of the two gives a film's layout without views.</summary>
        public static Layout FromHashtable(Hashtable table) => Parse(table[Keys.NAME]) is { } name && table[Keys.SECTIONS] is ArrayList sections
            ? new(name, sections.ToList<string>())
            : new(eLayout.VideoPopup, []);
    }

    public sealed record TargetedLocation(string Location, IReadOnlyList<eLayout> SupportedLayouts)
    {
        public static TargetedLocation FromHashtable(Hashtable table) => new(table.GetValue(Keys.LOCATION, ""),
            [.. table.GetValue(Keys.SUPPORTED_LAYOUTS, new ArrayList()).Cast<object?>()
                .Select(name => Parse(name) ?? throw new FormatException($"\"{name}\" is no layout: take one of {string.Join(", ", Enum.GetNames<eLayout>())}."))]);
    }

    public static class Keys
    {
        public const string LAYOUTS = "Layouts";
        public const string BUTTON_TRIGGER_LAYOUTS = "ButtonTriggerLayouts";
        public const string LOCATION_TRIGGER_STATIC_LAYOUTS = "LocationTriggerStaticLayouts";
        public const string LOCATION_TRIGGER_VIDEO_LAYOUTS = "LocationTriggerVideoLayouts";
        public const string TARGETED_LOCATIONS = "TargetedLocations";
        public const string NAME = "Name";
        public const string SECTIONS = "Sections";
        public const string LOCATION = "Location";
        public const string SUPPORTED_LAYOUTS = "SupportedLayouts";
    }
}
