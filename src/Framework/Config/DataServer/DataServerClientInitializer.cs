namespace Framework;

public sealed class DataServerClientSettings : ModuleSettings
{
    /// <summary>Under these two names the server knows the game.</summary>
    public string BrandName { get; init; } = "";

    /// <inheritdoc cref="BrandName"/>
    public string AppName { get; init; } = "";

    /// <summary>The server's root address, with its closing slash. Empty: nobody is asked.</summary>
    public string ServerUrl { get; init => field = DataServerClient.AsRoot(value); } = "";

    /// <summary>Proves the server's documents.</summary>
    public string PublicKey { get; init; } = DataServerClient.PUBLIC_KEY;

    public bool HasAppKeys => BrandName.Length > 0 && AppName.Length > 0;

    /// <summary>Configurations ask for their documents before the module has started.</summary>
    internal static DataServerClientSettings Current => FrameworkSettings.Instance?.Get<DataServerClientSettings>() ?? new();
}

public sealed class DataServerClientInitializer : ModuleInitializer<DataServerClientSettings>
{
    protected override void InitializeModule()
    {
        if (!m_Settings.HasAppKeys)
            Fail("DataServerClient: No app keys for the current platform exist. Put the app keys for the current platform into the DataServerClientSettings.");
        DataServerClient.Instance.Initialize(m_Settings);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !DataServerClient.IsInstanceNull;
}
