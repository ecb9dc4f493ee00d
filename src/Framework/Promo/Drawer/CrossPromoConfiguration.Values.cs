/*
 * Turns the table of a parsed document into the drawer's typed settings, pairing a name from Keys
 * with a fallback from Defaults. LoadFromJsonFile calls ReadValues before its other steps, because
 * the age gate warning, the choice of apps and their order all work from the properties set here.
 * The locations and the app list are read there, though their names stand in Keys too. A new
 * setting needs a property, a key, a default and an assignment in ReadValues.
 */
using System.Collections;

namespace Framework;

// the single values of the document; what one leaves out goes back to its default
public sealed partial class CrossPromoConfiguration
{
    /// <summary>
    /// Assigns the properties anew on each load, so nothing carries over between documents: if one
    /// sets AutoOpenTime to 5 and the next omits it, it is 15 again. A property left out here would
    /// keep its initial value whatever the document says.
    /// </summary>
    private void ReadValues(Hashtable values)
    {
        Enabled = values.GetValue(Keys.ENABLED, Defaults.ENABLED);
        SkipLandingPage = values.GetValue(Keys.SKIP_LANDING_PAGE, Defaults.SKIP_LANDING_PAGE);
        // A document with neither this key nor Enabled yields false and true, the pair for which
        // LoadFromJsonFile logs its warning.
        ShowAgeGate = values.GetValue(Keys.SHOW_AGE_GATE, Defaults.SHOW_AGE_GATE);
        ShowAgeGateImage = values.GetValue(Keys.SHOW_AGE_GATE_IMAGE, Defaults.SHOW_AGE_GATE_IMAGE);
        AgeGateMessageDisplayDelay = values.GetValue(Keys.AGE_GATE_MESSAGE_DISPLAY_DELAY, Defaults.AGE_GATE_MESSAGE_DISPLAY_DELAY);
        AutoOpenTime = values.GetValue(Keys.AUTO_OPEN_TIME, Defaults.AUTO_OPEN_TIME);
        StandardImageResolution = values.GetValue(Keys.STANDARD_IMAGE_RESOLUTION, Defaults.STANDARD_IMAGE_RESOLUTION);
        // CrossPromoView takes it in OnCreate, if the drawer is ready by then. With 0 the cover is
        // clear at the first update: the timer is no longer below the duration, so the division by
        // it is not reached.
        CrossPromoSceneFadeInTime = values.GetValue(Keys.FADE_IN_TIME, Defaults.FADE_IN_TIME);
        AppCampaignToken = Text(Keys.APP_CAMPAIGN_TOKEN, Defaults.APP_CAMPAIGN_TOKEN);
        ProviderToken = Text(Keys.PROVIDER_TOKEN, Defaults.PROVIDER_TOKEN);
        TrayTargetAspectRatio = values.GetValue(Keys.TRAY_TARGET_ASPECT_RATIO, Defaults.TRAY_TARGET_ASPECT_RATIO);
        TrayScaler = values.GetValue(Keys.TRAY_SCALER, Defaults.TRAY_SCALER);
        AdTextLocalizationKey = Text(Keys.AD_TEXT_LOCALIZATION_KEY, Defaults.AD_TEXT_LOCALIZATION_KEY);
        AdText = Text(Keys.AD_TEXT, Defaults.AD_TEXT);
        MaskImagePath = Text(Keys.MASK, Defaults.MASK);
        HighlightImagePath = Text(Keys.HIGHLIGHT, Defaults.HIGHLIGHT);
        AdTextPosition = values.GetValue(Keys.AD_TEXT_POSITION, Defaults.AD_TEXT_POSITION);
        // When true and no icon could be shown, OnDownloadComplete withdraws an active tray.
        HideTrayIfNoContent = values.GetValue(Keys.HIDE_TRAY_IF_NO_CONTENT, Defaults.HIDE_TRAY_IF_NO_CONTENT);
        TrayPopUpTime = values.GetValue(Keys.TRAY_POP_UP_TIME, Defaults.TRAY_POP_UP_TIME);
        // Read when an item is created, so a later change leaves existing items alone; ShowIcon
        // switches the button on once the icon is there.
        DisableAppButtonUntilLoaded = values.GetValue(Keys.DISABLE_APP_BUTTON_UNTIL_LOADED, Defaults.DISABLE_APP_BUTTON_UNTIL_LOADED);
        // Matters only with ShowInstalledApps, since installed apps are otherwise filtered out
        // before the sort.
        ReprioritizeInstalledApps = values.GetValue(Keys.REPRIORITIZE_INSTALLED_APPS, Defaults.REPRIORITIZE_INSTALLED_APPS);
        ShowInstalledApps = values.GetValue(Keys.SHOW_INSTALLED_APPS, Defaults.SHOW_INSTALLED_APPS);
        // The cut comes before installed apps are moved back: with a limit of 2 and A (installed),
        // B, C, the list is B, A, and C is left out.
        MaxNbIconToShow = values.GetValue(Keys.MAX_NB_ICON_TO_SHOW, Defaults.MAX_NB_ICON_TO_SHOW);
        AutoScrollingEnabled = values.GetValue(Keys.AUTO_SCROLLING_ENABLED, Defaults.AUTO_SCROLLING_ENABLED);
        // SessionCycle moves one app on with each new document, ResumeCycle starts from the saved
        // position, and any other kind starts at the first app.
        CycleType = Text(Keys.CYCLE_TYPE, Defaults.CYCLE_TYPE);
        SuppressExitGate = values.GetValue(Keys.SUPPRESS_EXIT_GATE_ON_SUCCESS, Defaults.SUPPRESS_EXIT_GATE_ON_SUCCESS);
        DestroyCrossPromoOnDisable = values.GetValue(Keys.DESTROY_ON_DISABLE, Defaults.DESTROY_ON_DISABLE);

        // An empty text counts as missing, so a document cannot blank one that has a default:
        // "AdText" set to "" still gives "AD".
        string Text(string key, string missing) => values.GetValue(key, "") is { Length: > 0 } text ? text : missing;
    }

    /// <summary>
    /// These strings must match the document letter for letter; a misspelt one raises no error
    /// here, its setting just stays at the default. Constant, key and property may differ in name,
    /// as with MASK, "Mask" and MaskImagePath.
    /// </summary>
    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string SKIP_LANDING_PAGE = "SkipLandingPage";
        public const string SHOW_AGE_GATE = "ShowAgeGate";
        public const string SHOW_AGE_GATE_IMAGE = "ShowAgeGateImage";
        public const string AGE_GATE_MESSAGE_DISPLAY_DELAY = "AgeGateMessageDisplayDelay";
        public const string AUTO_OPEN_TIME = "AutoOpenTime";
        public const string STANDARD_IMAGE_RESOLUTION = "StandardImageResolution";
        public const string FADE_IN_TIME = "CrossPromoSceneFadeInTime";
        public const string APP_CAMPAIGN_TOKEN = "AppCampaignToken";
        public const string PROVIDER_TOKEN = "ProviderToken";
        public const string TRAY_TARGET_ASPECT_RATIO = "TrayTargetAspectRatio";
        public const string TRAY_SCALER = "TrayScaler";
        public const string AD_TEXT_LOCALIZATION_KEY = "AdTextLocalizationKey";
        public const string AD_TEXT = "AdText";
        public const string MASK = "Mask";
        public const string HIGHLIGHT = "Highlight";
        public const string AD_TEXT_POSITION = "AdTextPosition";
        public const string HIDE_TRAY_IF_NO_CONTENT = "HideTrayIfNoContent";
        public const string TRAY_POP_UP_TIME = "TrayPopUpTime";
        public const string DISABLE_APP_BUTTON_UNTIL_LOADED = "DisableAppButtonUntilLoaded";
        public const string REPRIORITIZE_INSTALLED_APPS = "ReprioritizeInstalledApps";
        public const string SHOW_INSTALLED_APPS = "ShowInstalledApps";
        public const string MAX_NB_ICON_TO_SHOW = "MaxNbIconToShow";
        public const string AUTO_SCROLLING_ENABLED = "AutoScrollingEnabled";
        public const string CYCLE_TYPE = "CycleType";
        public const string SUPPRESS_EXIT_GATE_ON_SUCCESS = "SuppressExitGateOnSuccess";
        public const string DESTROY_ON_DISABLE = "DestroyCrossPromoOnDisable";
        /// <summary>
        /// Not read by ReadValues: LoadFromJsonFile takes a table of tables from this one, and from
        /// the next a list of app codes whose order is the starting order of the drawer.
        /// </summary>
        public const string LOCATIONS = "Locations";
        public const string APP_DETAILS = "AppDetails";

        /// <summary>In the save store, not in the document.</summary>
        public const string APP_POSITION_SAVE_KEY = "KorvoNetworkDrawerAppPosition";
    }

    /// <summary>
    /// Several properties also start from these before any document is read. As constants they are
    /// copied into the code that uses them, so other assemblies must be rebuilt after a change.
    /// </summary>
    public static class Defaults
    {
        public const bool ENABLED = true;
        public const bool SKIP_LANDING_PAGE = false;
        public const bool SHOW_AGE_GATE = false;
        public const bool SHOW_AGE_GATE_IMAGE = true;
        public const float AGE_GATE_MESSAGE_DISPLAY_DELAY = 1f;
        public const float AUTO_OPEN_TIME = 15f;
        public const int STANDARD_IMAGE_RESOLUTION = 128;
        public const float FADE_IN_TIME = 1f;
        public const string APP_CAMPAIGN_TOKEN = "";
        public const string PROVIDER_TOKEN = "";
        public const float TRAY_TARGET_ASPECT_RATIO = 1.333333f;
        public const float TRAY_SCALER = 1f;
        public const string AD_TEXT_LOCALIZATION_KEY = "AD_WORD";
        public const string AD_TEXT = "AD";
        public const string MASK = "";
        public const string HIGHLIGHT = "";
        public const eAdTextPosition AD_TEXT_POSITION = eAdTextPosition.LEFT;
        public const bool HIDE_TRAY_IF_NO_CONTENT = false;
        public const float TRAY_POP_UP_TIME = 0.3f;
        public const bool DISABLE_APP_BUTTON_UNTIL_LOADED = false;
        public const bool REPRIORITIZE_INSTALLED_APPS = true;
        public const bool SHOW_INSTALLED_APPS = false;
        public const int MAX_NB_ICON_TO_SHOW = 0;
        public const bool AUTO_SCROLLING_ENABLED = true;
        public const string CYCLE_TYPE = "NoCycle";
        public const bool SUPPRESS_EXIT_GATE_ON_SUCCESS = true;
        public const bool DESTROY_ON_DISABLE = true;
    }
}
