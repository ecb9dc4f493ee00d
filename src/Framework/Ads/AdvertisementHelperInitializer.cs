/*
 * Runs the advertisement manager's start as a module and reports success at once; whether it
 * counts as initialized is the manager's own answer.
 */
namespace Korvo.Advertisements;

public sealed class AdvertisementHelperSettings : ModuleSettings;

public sealed class AdvertisementHelperInitializer : ModuleInitializer<AdvertisementHelperSettings>
{
    protected override void InitializeModule()
    {
        AdvertisementHelper.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AdvertisementHelper.Initialized;
}
