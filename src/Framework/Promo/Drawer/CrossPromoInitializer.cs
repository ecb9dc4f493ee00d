namespace Framework;

public sealed class CrossPromoSettings : ModuleSettings
{
    /// <summary>Played on the title page; empty: what plays goes on.</summary>
    public string CrossPromoSceneMusic { get; init; } = "";
}

/// <summary>Makes the drawer. It must come after the creatives and the distribution: its document is read by what they say.</summary>
public sealed class CrossPromoInitializer : ModuleInitializer<CrossPromoSettings>
{
    public static CrossPromoSettings? Settings => FrameworkSettings.Instance?.Get<CrossPromoSettings>();

    protected override void InitializeModule()
    {
        CrossPromoDrawer.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !CrossPromoDrawer.IsInstanceNull;
}
