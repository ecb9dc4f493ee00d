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

    // the answer may come after the document was read
    private void OnFileRequestComplete()
    {
        Device.FileRequestComplete -= OnFileRequestComplete;
        if (m_WasInternal != Device.IsInternal)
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
        string version = HardwareManager.Instance.GetOSVersion();

        // a desktop's version is a whole description, such as "Debian GNU/Linux 12 (bookworm)"
        if (version is not [>= '0' and <= '9', ..])
            version = DeviceInfo.OperatingSystemVersion;
        return (!entry.ContainsKey("AnyOSVersion") || (entry["AnyOSVersion"] as ArrayList)?.Contains(version) == true)
            && IsWithin("GreaterThan", order => order > 0)
            && IsWithin("GreaterThanOrEqual", order => order >= 0)
            && IsWithin("LessThan", order => order < 0)
            && IsWithin("LessThanOrEqual", order => order <= 0);

        bool IsWithin(string key, Predicate<int> isMet) => !entry.ContainsKey(key)
            || (entry[key] is string { Length: > 0 } bound
                && TryParse(version, "Unable to parse Hardware Manager OS version: ", out var own)
                && TryParse(bound, "Unable to parse target OS version: ", out var target)
                && isMet(own.CompareTo(target)));
    }

    private static bool TryParse(string text, string complaint, out Version version)
    {
        bool isVersion = Version.TryParse(text.Contains('.') ? text : text + ".0", out var parsed);
        version = parsed ?? new Version();
        if (!isVersion)
            Dekorvo.LogError(TAG, complaint + text);
        return isVersion;
    }
}

/// <summary>For countries, and regions in them. "*" stands for all.</summary>
public sealed class RegionFilter : ConfigurationFilter
{
    protected override bool AreRequirementsMet(Hashtable entry)
    {
        if (entry["Countries"] is not ArrayList countries)
            return false;
        if (countries.Contains(CountryCodes.WILDCARD))
            return true;
        string country = DataServerClient.ClientCountryCode;
        return country != CountryCodes.UNKNOWN && countries.Contains(country)
            && (entry["Regions"] is not ArrayList { Count: > 0 } regions
                || regions.Contains(DataServerClient.ClientRegionCode) || regions.Contains(CountryCodes.WILDCARD));
    }
}
