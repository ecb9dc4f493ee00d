using System.Collections;

namespace Framework;

/// <summary>A place in the game where the drawer may appear, and how it begins there.</summary>
public sealed class CrossPromoLocation(Hashtable table)
{
    /// <summary>What the thresholds count.</summary>
    public enum FrequencyType { LAUNCHES = 0, GAME_LOOPS = 1 }

    public bool Enabled { get; } = table.GetValue(Keys.ENABLED, true);

    /// <summary>Before that launch the place is left out altogether.</summary>
    public int SkipUntilSessionCount { get; } = table.GetValue(Keys.SKIP_UNTIL_SESSION_COUNT, 0);

    public FrequencyType FrequencyCountType { get; } = table.GetValue(Keys.FREQUENCY_COUNT_TYPE, FrequencyType.LAUNCHES);

    /// <summary>Below this count only the tab shows.</summary>
    public int TrayClosedUntilCount { get; } = table.GetValue(Keys.TRAY_CLOSED_UNTIL_COUNT, 0);

    /// <summary>Below this count not even that.</summary>
    public int TrayHiddenUntilCount { get; } = table.GetValue(Keys.TRAY_HIDDEN_UNTIL_COUNT, 2);

    /// <summary>From then on the tray starts open every so many counts; 0 for never.</summary>
    public int TrayOpenFrequency { get; } = table.GetValue(Keys.TRAY_OPEN_FREQUENCY, 1);

    /// <summary>In one run; 0 for no limit.</summary>
    public int MaxCountOpen { get; } = table.GetValue(Keys.MAX_COUNT_OPEN, 0);

    /// <inheritdoc cref="MaxCountOpen"/>
    public int MaxCountAvailable { get; } = table.GetValue(Keys.MAX_COUNT_AVAILABLE, 0);

    public bool AllowTrayToClose { get; } = table.GetValue(Keys.ALLOW_TRAY_TO_CLOSE, false);

    public CrossPromoUI.eScreenPosition TrayOrientation { get; } = table.GetValue(Keys.TRAY_ORIENTATION, CrossPromoUI.eScreenPosition.BOTTOM);

    public int CurrentCountTrayStartedOpen { get; set; }

    public int CurrentCountTrayWasAvailable { get; set; }

    public bool TrayIsAvailable() => MaxCountAvailable == 0 || CurrentCountTrayWasAvailable < MaxCountAvailable;

    public bool TrayCanStartOpen() => MaxCountOpen == 0 || CurrentCountTrayStartedOpen < MaxCountOpen;

    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string SKIP_UNTIL_SESSION_COUNT = "SkipUntilSessionCount";
        public const string FREQUENCY_COUNT_TYPE = "FrequencyCountType";
        public const string TRAY_CLOSED_UNTIL_COUNT = "TrayClosedUntilCount";
        public const string TRAY_HIDDEN_UNTIL_COUNT = "TrayHiddenUntilCount";
        public const string TRAY_OPEN_FREQUENCY = "TrayOpenFrequency";
        public const string MAX_COUNT_OPEN = "MaxCountTrayOpenPerSession";
        public const string MAX_COUNT_AVAILABLE = "MaxCountTrayAvailablePerSession";
        public const string ALLOW_TRAY_TO_CLOSE = "AllowTrayToClose";
        public const string TRAY_ORIENTATION = "TrayOrientation";
    }
}
