namespace Framework;

/// <summary>Finds the maker's other apps on the device. Its lists are app codes between commas.</summary>
public sealed class AppsQueryService
{
    private readonly AppsQueryInterop m_Interop = new();

    /// <summary>Asks the device anew.</summary>
    public string GetListOfInstalledApps() => m_Interop.GetListOfInstalledApps();

    /// <summary>What the device has last answered, read with another table.</summary>
    public string QuerySchemeToAppAcronym(IReadOnlyDictionary<string, string> packageMap) => m_Interop.QuerySchemeToAppAcronym(packageMap);

    /// <summary>Always false: <see cref="AppFilter"/> knows.</summary>
    public bool CheckAppInstalled(string app) => m_Interop.CheckAppInstalled(app);
}

public sealed class AppsQueryInterop
{
    private string m_Packages = "";

    public string GetListOfInstalledApps()
    {
        m_Packages = Utils.GetInstalledApps();
        return QuerySchemeToAppAcronym(KorvoStudiosAndroidPackageIds.DEFAULT_PACKAGE_MAPPING);
    }

    public string QuerySchemeToAppAcronym(IReadOnlyDictionary<string, string> packageMap)
        => string.Join(',', m_Packages.Split(',').Where(packageMap.ContainsKey).Select(package => packageMap[package]).Distinct());

    public bool CheckAppInstalled(string app) => false;
}

public static class KorvoStudiosAndroidPackageIds
{
    private static readonly EngineLocal<Dictionary<string, string>> s_Mapping = new(() => []);

    /// <summary>App codes by package. The game ships none; the network's document brings them.</summary>
    public static Dictionary<string, string> DEFAULT_PACKAGE_MAPPING => s_Mapping.Value;
}

public static class AppFilter
{
    public static bool IsAppInstalled(string? app)
        => CoreServices.Get<IKorvoNetworkService>() != null && !string.IsNullOrEmpty(app)
            && KorvoNetworkService.User?.UserTelemetry.ListOfInstalledApps?.Split(',').Contains(app) == true;
}
