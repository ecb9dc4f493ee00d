namespace Framework;

/// <summary>This app's place in the maker's network. Without hosts the profile is kept on the device, and no request leaves it.</summary>
public sealed class KorvoNetworkSettings : ModuleSettings
{
    /// <summary>The code by which the network knows this app.</summary>
    public string ProjectID { get; set; } = "";

    /// <summary>An app with this code reports to the network's trial service.</summary>
    public string DevelopmentProjectCode { get; init; } = "DEV";

    /// <summary>The app that the hub puts before all others; empty: none.</summary>
    public string PinnedAppCode { get; set; } = "";

    /// <summary>Where the other apps' pictures and films lie. Like the other two an address without a slash at its end.</summary>
    public string ContentHost { get; set; } = "";

    public string ApiHost { get; set; } = "";

    /// <summary>Where the other apps have their store pages.</summary>
    public string StoreHost { get; set; } = "";

    /// <summary>What the game itself keeps beside the downloads: no address may lead into these folders.</summary>
    public string[] GameFolders { get; init; } = [];
}

public sealed class KorvoNetworkInitializer : ModuleInitializer<KorvoNetworkSettings>
{
    public static KorvoNetworkSettings Settings => FrameworkSettings.Instance?.Get<KorvoNetworkSettings>() ?? new KorvoNetworkSettings();

    protected override void InitializeModule()
    {
        var service = new KorvoNetworkService();
        CoreServices.Set<IKorvoNetworkService>(service);
        if (string.IsNullOrEmpty(m_Settings.ProjectID))
            Fail("Please set Project Id in KorvoNetworkSettings scriptable object, this is important for the KNW modules");
        service.LoadProfile();
        service.Initialize(m_Settings.ProjectID);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.Get<IKorvoNetworkService>() != null;
}
