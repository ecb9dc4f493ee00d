using System.Collections;
using System.Globalization;
using Property = Korvo.ABTest.ABTestConfiguration.TelemetryUserPropertyKeys;

namespace Korvo.ABTest;

/// <summary>
/// What the device and the data server have agreed about the player. Each value also becomes a user property, so that
/// every event can be told apart by group.
/// </summary>
public sealed class ABTestConfiguration : FilterableConfiguration
{
    public const string FILENAME = "ABTest";
    public const string IS_USER_NEW_SAVE_KEY = "ABTestIsUserNew";
    public const string IS_USER_ELIGIBLE_SAVE_KEY = "ABTestIsUserEligible";
    public const string NOT_APPLICABLE_FOR_REINSTALL = "N/A";

    public static readonly IReadOnlyList<string> RESET_PROPERTIES_ON_REINSTALL =
    [
        Property.DEVICE_LOCATION, Property.IS_INTERNAL, Property.IS_USER_ELIGIBLE, Property.IS_USER_NEW, Property.IS_USER_REINSTALL,
        Property.LANGUAGE, Property.NAME, Property.STORE_LOCATION, Property.VARIANT, Property.AFFECTED_CONFIGS,
    ];

    private static readonly string[] s_GroupProperties = [Property.NAME, Property.VARIANT, Property.AFFECTED_CONFIGS];

    private readonly List<ABTestUserGroup> m_UserGroups = [];
    private readonly Dictionary<string, eLocation> m_AffectedConfigsLocation = [];
    private bool m_IsLocalValuesSet;
    private bool m_IsInternalSet;
    private bool m_IsStoreLocationSet;

    public override string Key => FILENAME;

    public override bool IsCacheEnabled => false;

    /// <summary>The currency of the player's store.</summary>
    public string StoreLocation { get; set => Report(Property.STORE_LOCATION, field = value); } = Defaults.STORE_LOCATION;

    public string Language { get; set => Report(Property.LANGUAGE, field = value); } = Defaults.LANGUAGE;

    public bool IsUserNew { get; set => SaveAndReport(IS_USER_NEW_SAVE_KEY, Property.IS_USER_NEW, field = value); } = Defaults.IS_USER_NEW;

    public bool IsUserEligible { get; set => SaveAndReport(IS_USER_ELIGIBLE_SAVE_KEY, Property.IS_USER_ELIGIBLE, field = value); } = Defaults.IS_USER_ELIGIBLE;

    public bool IsInternal { get; set => Report(Property.IS_INTERNAL, field = value); } = Defaults.IS_INTERNAL;

    public bool IsUserReinstall { get; set => Report(Property.IS_USER_REINSTALL, field = value); } = Defaults.IS_USER_REINSTALL;

    /// <summary>Only the first is told to the server.</summary>
    public IReadOnlyList<ABTestUserGroup> UserGroups => m_UserGroups;

    /// <summary>The server has sent a document in this run; an error doesn't count.</summary>
    public bool InitialDataServerRequestReceived { get; internal set; }

    public bool IsAbInformationAvailable => m_IsLocalValuesSet && m_IsInternalSet && m_IsStoreLocationSet;

    private static int Installs => KorvoNetworkService.User?.UserTelemetry.TotalNbInstall ?? 0;

    protected override void OnDisable()
    {
        base.OnDisable();
        StoreLocalization.LocaleChanged -= StoreLocalizationChanged;
        Device.FileRequestComplete -= OnInternalFileRequestComplete;
    }

    /// <summary>Finds out all that the device knows by itself.</summary>
    public void SetLocalValues()
    {
        StoreLocalization.LocaleChanged += StoreLocalizationChanged;
        StoreLocation = StoreLocalization.Locale.CurrencyCode;
        if (CoreServices.Get<ILocalizationService>()?.Locale?.Language.GetTag() is { } language)
            Language = language;
        IsUserNew = SaveManager.Instance.Load(IS_USER_NEW_SAVE_KEY, Installs < 2);
        IsUserEligible = SaveManager.Instance.Load(IS_USER_ELIGIBLE_SAVE_KEY, Defaults.IS_USER_ELIGIBLE);
        IsInternal |= Device.IsInternal;

        // the check may end inside the call that starts it
        Device.FileRequestComplete += OnInternalFileRequestComplete;
        Device.UpdateStatus();

        if (ABTestUserGroup.HasExistingData)
        {
            var group = new ABTestUserGroup();
            group.Load();
            m_UserGroups.Clear();
            Join(group);
        }
        m_IsLocalValuesSet = true;
    }

    public void ClearSavedData()
    {
        m_UserGroups.ForEach(group => group.ClearSavedData());
        m_UserGroups.Clear();
        SaveManager.Instance.Remove(IS_USER_NEW_SAVE_KEY);
        SaveManager.Instance.Remove(IS_USER_ELIGIBLE_SAVE_KEY);
    }

    public override void OnDataServerResponse(DataServerRequest? request)
    {
        base.OnDataServerResponse(request);
        if (request is { DidError: false, IsEmptyDocument: true })
            Leave();
    }

    protected override void LoadFromJsonFile(JSONFile configuration)
    {
        ArgumentNullException.ThrowIfNull(configuration);
        if (!ContainsContent(configuration))
            return;
        bool changed = ReadValues(configuration.Values);
        Report(Property.DEVICE_LOCATION, DataServerClient.ClientCountryCode);

        bool hadGroup = m_UserGroups.Count > 0;
        if (configuration.Values.Find<ArrayList>(Keys.USER_GROUPS) is { } groups)
            ReadGroups(groups);
        if (m_UserGroups.Count == 0)
        {
            if (!IsUserNew)
                KorvoTelemetry.SetUserProperties(RESET_PROPERTIES_ON_REINSTALL.ToDictionary(key => key, _ => NOT_APPLICABLE_FOR_REINSTALL));
            return;
        }
        if (!hadGroup && !IsUserEligible)
            KorvoTelemetry.LogEvent("ABTest_JoinedWhileNotEligible", null);
        if (!hadGroup || changed)
            KorvoTelemetry.LogEvent("ABTest_DetailsUpdated", null);
    }

    /// <summary>Who began a run without her group's documents would blur every test, in later runs too.</summary>
    protected override void OnServerResponseError(DataServerRequest request)
    {
        base.OnServerResponseError(request);

        // without a network this comes every second
        if (!InitialDataServerRequestReceived && IsUserEligible)
            IsUserEligible = false;
    }

    /// <summary>Whether any of them has changed.</summary>
    private bool ReadValues(Hashtable values)
    {
        // all are converted before the first is taken: an answer that is refused must leave nothing in the save store
        var culture = CultureInfo.InvariantCulture;
        string storeLocation = (values[Keys.STORE_LOCATION] ?? Defaults.STORE_LOCATION).ToInvariantText();
        string language = (values[Keys.LANGUAGE] ?? Defaults.LANGUAGE).ToInvariantText();
        bool isUserNew = values.GetValue(Keys.IS_USER_NEW, culture, Defaults.IS_USER_NEW);
        bool isUserEligible = values.GetValue(Keys.IS_USER_ELIGIBLE, culture, Defaults.IS_USER_ELIGIBLE);
        bool isInternal = values.GetValue(Keys.IS_INTERNAL, culture, Defaults.IS_INTERNAL);

        var before = (StoreLocation, Language, IsUserNew, IsUserEligible, IsInternal);
        if (storeLocation != Defaults.STORE_LOCATION)
            StoreLocation = storeLocation;
        if (values.ContainsKey(Keys.LANGUAGE))
            Language = language;
        if (values.ContainsKey(Keys.IS_USER_NEW))
            IsUserNew = isUserNew;
        if (!isUserEligible)
            IsUserEligible = false;
        if (isInternal)
            IsInternal = true;
        return before != (StoreLocation, Language, IsUserNew, IsUserEligible, IsInternal);
    }

    private void ReadGroups(ArrayList groups)
    {
        m_UserGroups.Clear();
        foreach (object? entry in groups)
        {
            var group = ABTestUserGroup.FromHashtable(entry as Hashtable ?? []);
            if (!group.IsComplete)
            {
                Warn($"The group \"{group.Name}\" is left out: it needs a \"Name\", a \"Variant\", and in \"Configs\" a list of at least one document's key.");
                continue;
            }
            group.Save();
            Join(group);
            foreach (string key in group.ConfigsAffected.Select(config => "CONFIG_" + config.ToUpperInvariant()))
            {
                if (m_AffectedConfigsLocation.TryAdd(key, eLocation.ABTest))
                    Report(key, LocationMap[eLocation.ABTest]);
            }
        }
        if (m_UserGroups.Count == 0)
            Leave();
    }

    /// <summary>The test is over, or it goes on without her. Kept, the group would be back at the next start.</summary>
    private void Leave()
    {
        m_UserGroups.Clear();
        if (!ABTestUserGroup.HasExistingData)
            return;
        new ABTestUserGroup().ClearSavedData();
        KorvoTelemetry.SetUserProperties(s_GroupProperties.ToDictionary(key => key, _ => NOT_APPLICABLE_FOR_REINSTALL));
    }

    private void Join(ABTestUserGroup group)
    {
        m_UserGroups.Add(group);
        KorvoTelemetry.SetUserProperties(new Hashtable
        {
            [Property.NAME] = group.Name,
            [Property.VARIANT] = group.Variant,
            [Property.AFFECTED_CONFIGS] = group.ConfigsText,
        });
    }

    private void StoreLocalizationChanged(StoreLocale locale)
    {
        StoreLocation = locale.CurrencyCode;
        m_IsStoreLocationSet = true;
    }

    private void OnInternalFileRequestComplete()
    {
        IsInternal |= Device.IsInternal;
        m_IsInternalSet = true;
    }

    private static void Report(string property, object value) => KorvoTelemetry.SetUserProperty(property, value.ToInvariantText());

    private static void SaveAndReport(string saveKey, string property, bool value)
    {
        SaveManager.Instance.AddEncryptedKey(saveKey);
        SaveManager.Instance.Save(saveKey, value);
        Report(property, value);
    }

    public static class Keys
    {
        public const string STORE_LOCATION = "StoreLocation";
        public const string LANGUAGE = "Language";
        public const string IS_USER_NEW = "IsUserNew";
        public const string IS_USER_ELIGIBLE = "IsUserEligible";
        public const string IS_USER_REINSTALL = "IsUserReinstall";
        public const string IS_INTERNAL = "IsInternal";
        public const string USER_GROUPS = "UserGroups";
    }

    public static class Defaults
    {
        public const string STORE_LOCATION = "XX";
        public const string LANGUAGE = "XX";
        public const bool IS_USER_NEW = true;
        public const bool IS_USER_ELIGIBLE = true;
        public const bool IS_INTERNAL = false;
        public const bool IS_USER_REINSTALL = false;
    }

    public static class TelemetryUserPropertyKeys
    {
        public const string AB_TEST_PREFIX = "ABTEST_";
        public const string STORE_LOCATION = AB_TEST_PREFIX + "STORE_LOCATION";
        public const string LANGUAGE = AB_TEST_PREFIX + "LANGUAGE";
        public const string IS_USER_NEW = AB_TEST_PREFIX + "IS_USER_NEW";
        public const string IS_USER_ELIGIBLE = AB_TEST_PREFIX + "IS_USER_ELIGIBLE";
        public const string IS_INTERNAL = AB_TEST_PREFIX + "IS_INTERNAL";
        public const string IS_USER_REINSTALL = AB_TEST_PREFIX + "IS_USER_REINSTALL";
        public const string NAME = AB_TEST_PREFIX + "NAME";
        public const string VARIANT = AB_TEST_PREFIX + "VARIANT";
        public const string AFFECTED_CONFIGS = AB_TEST_PREFIX + "AFFECTED_CONFIGS";
        public const string DEVICE_LOCATION = AB_TEST_PREFIX + "DEVICE_LOCATION";
    }
}
