namespace com.korvo.saving.cloud;

public sealed class CloudSettings : ModuleSettings
{
    /// <summary>The address of the accounts service, without a path. Empty: there is none.</summary>
    public string ServerUrl { get; init; } = "";
}

/// <summary>What is saved before this has run counts as no change: so a first start's defaults don't cancel the read.</summary>
public sealed class CloudInitializer : ModuleInitializer<CloudSettings>
{
    protected override void InitializeModule()
    {
        var service = new CloudSaving();
        service.Initialize(
            OnInitialized: () =>
            {
                CoreServices.Set<ICloudSaving>(service);
                OnSuccess();
            },
            InitializationFailed: () =>
            {
                service.Dispose();
                OnFailure();
            });
    }

    protected override bool IsModuleInitialized() => false;
}
