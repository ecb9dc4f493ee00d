using System.Collections;
using Korvo.Advertisements.Configurations;

namespace Korvo.Advertisements;

// what may be shown to this player, and what a grown-up is asked before
public static partial class AdvertisementHelper
{
    public const string AGE_GATE_FLOW = AgeGateBuilder.DEFAULT_FLOW_ACTION;
    public const string MIXED_AUDIENCE_AGE_FLOW = "GO_TO_MIXED_AUDIENCE_AGE_GATE";
    public const string LAST_COUNTRY_INITIALIZED = "_LastCountryInitialized";

    /// <summary>How often the step of the warning was passed.</summary>
    public const string WARNING_FREQUENCY = "AdvertisementWarningFrequency";

    /// <summary>In years.</summary>
    public static int AdulthoodAge => Configuration.AdulthoodAge;

    /// <summary>True as well while nobody has said when the player was born.</summary>
    public static bool IsUnderage
    {
        get
        {
            int year = Time.LocalNow.Year;
            return year - SaveManager.Instance.Load(AgeGate.BIRTHYEAR_SAVE_KEY, year) < AdulthoodAge;
        }
    }

    /// <summary>Whether the settings offer to switch all of this off.</summary>
    public static bool CanToggleAdvertisement => HasAdServicesInRegistry && !IsUsing3rdPartySDK && Configuration.CanToggleAdvertisement
        && !(Configuration.ChallengeType == AgeGate.eChallengeType.AGE && IsUnderage);

    public static bool ShouldShowMessageBox => GetWarningViewAction == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX;

    public static bool ShouldShowAgeGateAfterMessageBox => GetWarningViewAction == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE;

    public static bool ShouldShowMessageBoxAfterAgeGate => GetWarningViewAction == AdvertisementAdConfig.eWarningViewAction.AGE_GATE_MESSAGE_BOX;

    public static AdvertisementAdConfig.eWarningViewAction GetWarningViewAction => Configuration.WarningViewAction;

    public static bool ShouldExitOnAgeGateFailure => Configuration.ExitOnAdvertisementAgeGateFail;

    public static bool ShouldRemoveAdvertisementOnAgeGateFail => Configuration.RemoveAdvertisementOnAgeGateFail;

    /// <summary>A tap beside the gate closes it.</summary>
    public static bool FullScreenCloseButtonEnabled
        => AgeGateInitializer.Configuration?.FullScreenCloseButtonEnabled ?? AgeGateConfiguration.Defaults.FULL_SCREEN_CLOSE_BUTTON_ENABLED;

    public static AgeGate.eChallengeType GetChallengeType => Configuration.ChallengeType;

    public static string GetFlowAction
        => GetChallengeType == AgeGate.eChallengeType.CUSTOM_MIXED_AUDIENCE_GATE ? MIXED_AUDIENCE_AGE_FLOW : AGE_GATE_FLOW;

    /// <summary>In seconds.</summary>
    public static int IntroAdvertisementTimeOutTime => Configuration.IntroAdvertisementTimeOutTime;

    /// <summary>Whether the gate for players of all ages stands in this country.</summary>
    public static bool IsAdvertisementMixedAudienceGateEnabledByCountry
    {
        get
        {
            string country = DataServerClient.ClientCountryCode;
            var enabled = CountriesFilteredByAction(FilterActionKeys.ENABLED_COUNTRIES_ACTION);
            return enabled.Count > 0
                ? enabled.Contains(country)
                : !CountriesFilteredByAction(FilterActionKeys.DISABLED_COUNTRIES_ACTION).Contains(country);
        }
    }

    /// <summary>The document asks for a note to parents, be it at this start or at others.</summary>
    private static bool HasWarning => Configuration is { AdvertisementWarningEnabled: true, WarningViewAction: not AdvertisementAdConfig.eWarningViewAction.NONE }
        and ({ AdvertisementWarningShowOnce: true } or { AdvertisementWarningFrequency: > 0 });

    /// <summary>Nobody has been told yet, so nothing may be shown: not even in a run whose answer came too late for the note.</summary>
    private static bool IsWarningAwaited => !s_State.Value.HasPassedWarning && ShouldShowAdvertisementWarning();

    /// <summary>Keeps the answer for those who can't ask.</summary>
    public static void UpdateUnderageStatus() => SaveManager.Instance.Save(AgeGate.UNDERAGE_SAVE_KEY, IsUnderage);

    /// <summary>Whether it is this start's turn to warn before something is shown. The first is always one.</summary>
    public static bool ShouldShowAdvertisementWarning()
    {
        if (!HasWarning)
            return false;
        int passes = SaveManager.Instance.Load(WARNING_FREQUENCY, 0);
        return Configuration.AdvertisementWarningShowOnce ? passes == 0 : passes % Configuration.AdvertisementWarningFrequency == 0;
    }

    /// <summary>The step in which parents are told is done, whether it was its turn or not: from now on there may be something to see.</summary>
    internal static void PassAdvertisementWarning()
    {
        s_State.Value.HasPassedWarning = true;
        if (HasWarning)
            SaveManager.Instance.Save(WARNING_FREQUENCY, SaveManager.Instance.Load(WARNING_FREQUENCY, 0) + 1);
    }

    public static List<string> CountriesFilteredByAction(string action)
        => (Configuration.FilterActions[action] as Hashtable)?[FilterActionValues.COUNTRIES] is ArrayList countries ? countries.ToList<string>() : [];

    public static bool IsUnknownCountryCode(string? countryCode)
        => string.IsNullOrEmpty(countryCode) || DataServerClientLocale.IsUnknownCountryCode(countryCode);

    /// <summary>In another country other laws hold: what was counted and asked in the last one is forgotten.</summary>
    public static void CheckCountryChange(string newCountry)
    {
        if (IsUnknownCountryCode(newCountry))
            return;
        var store = SaveManager.Instance;
        string? lastCountry = store.Load(LAST_COUNTRY_INITIALIZED, "");
        if (lastCountry == newCountry)
            return;
        if (!IsUnknownCountryCode(lastCountry))
        {
            ResetAttemptCount();
            store.Remove(AgeGate.BIRTHYEAR_SAVE_KEY);
            store.Remove(AgeGate.UNDERAGE_SAVE_KEY);
            store.Remove(WARNING_FREQUENCY);
        }
        store.Save(LAST_COUNTRY_INITIALIZED, newCountry);
    }

    public static class FilterActionKeys
    {
        public const string DISABLED_COUNTRIES_ACTION = "DisabledMixedAudienceAgeGate";
        public const string ENABLED_COUNTRIES_ACTION = "EnabledMixedAudienceAgeGate";
    }

    public static class FilterActionValues
    {
        public const string COUNTRIES = "Countries";
    }
}
