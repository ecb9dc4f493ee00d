namespace Framework;

/// <summary>Offers the hub to the advertisements. It must come after their own module, whose document has to be answered first.</summary>
public sealed class KorvoNetworkHubInitializer : ModuleInitializer
{
    public const string HUB_LAYER_NAME = "KorvoNetworkHub";
    public const int HUB_LAYER = 31;

    protected override void InitializeModule()
    {
        KorvoNetworkHubWrapper.Load();
        if (Layers.Find(HUB_LAYER_NAME) != HUB_LAYER)
            Dekorvo.LogError($"\"{HUB_LAYER_NAME}\" can't be found at the correct position in your list of layers. Please add it at position {HUB_LAYER}.");
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AdWrapper.IsInitialized<KorvoNetworkHubWrapper>();
}
