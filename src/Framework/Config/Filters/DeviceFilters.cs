using System.Collections;

namespace KorvoStudios.Configurations.Filtering;

/// <summary>For the maker's own test devices.</summary>
public sealed class InternalDeviceFilter : ConfigurationFilter
{
    private bool m_WasInternal = Device.IsInternal;
    private FilterableConfiguration? m_Configuration;

    public InternalDeviceFilter()
    {
        Device.FileRequestComplete += OnFileRequestComplete;
        Device.UpdateStatus();
    }

    public override void Process(FilterableConfiguration configuration, object data)
    {
        m_Configuration = configuration;
        base.Process(configuration, data);
    }

    protected override bool AreRequirementsMet(Hashtable entry) => m_WasInternal = Device.IsInternal;

    // the answer may come after the document was read, and not from the first check
    private void OnFileRequestComplete()
    {
        if (m_WasInternal == Device.IsInternal)
            return;
        Device.FileRequestComplete -= OnFileRequestComplete;
        m_Configuration?.Load();
        m_Configuration = null;
    }
}

/// <summary>For versions of the operating system: some by their exact text, or all within bounds.</summary>
public sealed class OSVersionFilter : ConfigurationFilter
{
    private const string TAG = nameof(OSVersionFilter);

    protected override bool AreRequirementsMet(Hashtable entry)
    {
        entry.Expect<ArrayList>("AnyOSVersion");
        entry.Expect<Version>("GreaterThan", "GreaterThanOrEqual", "LessThan", "LessThanOrEqual");
        string version = HardwareManager.Instance.GetOSVersion();

        // a desktop's version is a whole description, such as "Debian GNU/Linux 12 (bookworm)"
        if (version is not [>= '0' and <= '9', ..])
            version = DeviceInfo.OperatingSystemVersion;
        return (!entry.ContainsKey("AnyOSVersion") || entry.Find<ArrayList>("AnyOSVersion")?.Contains(version) == true)
            && IsWithin("GreaterThan", order => order > 0)
            && IsWithin("GreaterThanOrEqual", order => order >= 0)
            && IsWithin("LessThan", order => order < 0)
            && IsWithin("LessThanOrEqual", order => order <= 0);

        bool IsWithin(string key, Predicate<int> isMet)
        {
            if (!entry.ContainsKey(key))
                return true;
            var (own, bound) = (DocumentReading.ParseVersion(version), DocumentReading.ParseVersion(entry[key]));
            if (own == null)
                Dekorvo.LogError(TAG, "Unable to parse Hardware Manager OS version: " + version);
            return own != null && bound != null && isMet(own.CompareTo(bound));
        }
    }
}

/// <summary>For countries, and regions in them. "*" stands for all.</summary>
public sealed class RegionFilter : ConfigurationFilter
{
    protected override bool AreRequirementsMet(Hashtable entry)
    {
        entry.Expect<ArrayList>("Countries", "Regions");
        if (entry["Countries"] is not ArrayList countries)
            return false;
        if (countries.Contains(CountryCodes.WILDCARD))
            return true;
        string country = DataServerClient.ClientCountryCode;
        return country != CountryCodes.UNKNOWN && countries.Contains(country)
            && (entry["Regions"] is not ArrayList { Count: > 0 } regions || regions.Contains(DataServerClient.ClientRegionCode) || regions.Contains(CountryCodes.WILDCARD));
    }
}
