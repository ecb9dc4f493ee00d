namespace Framework;

public sealed class DataServerClientSettings : ModuleSettings
{
    /// <summary>Under these two names the server knows the game.</summary>
    public string BrandName { get; init; } = "";

    /// <inheritdoc cref="BrandName"/>
    public string AppName { get; init; } = "";

    public bool HasAppKeys => BrandName.Length > 0 && AppName.Length > 0;
}

public sealed class DataServerClientInitializer : ModuleInitializer<DataServerClientSettings>
{
    protected override void InitializeModule()
    {
        if (!m_Settings.HasAppKeys)
            Fail("No app keys for the current platform exist. Put them into the DataServerClientSettings of the framework settings.");
        DataServerClient.Instance.Initialize(DeviceInfo.Version);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !DataServerClient.IsInstanceNull;
}
