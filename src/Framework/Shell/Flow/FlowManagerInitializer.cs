namespace Framework;

public sealed class FlowManagerSettings : ModuleSettings
{
    public string FlowResourcePath { get; init; } = FlowManager.DEFAULT_FLOW_RESOURCE_PATH;

    public PlatformSpecificString m_InitialViewKey { private get; init; } = new("SPLASH");

    public string InitialViewKey => m_InitialViewKey.Value ?? "";

    /// <summary>Carries a <see cref="Framework.LoadingScreen"/>.</summary>
    public Template? LoadingScreen { get; init; }

    /// <summary>Lies behind popups: dims what is there, and takes its touches.</summary>
    public Template? Overlay { get; init; }
}

/// <summary>Reads the flow of the screens. Without it there is no game.</summary>
public sealed class FlowManagerInitializer : ModuleInitializer<FlowManagerSettings>
{
    protected override void InitializeModule()
    {
        var flow = FlowManager.Instance;
        flow.LoadingScreenPrefab = m_Settings.LoadingScreen;
        flow.OverlayPrefab = m_Settings.Overlay;
        flow.Initialize(m_Settings.FlowResourcePath, m_Settings.InitialViewKey);
        if (flow.HasViews)
            OnSuccess();
        else
            Fail($"There are no screens in '{m_Settings.FlowResourcePath}'.");
    }

    protected override bool IsModuleInitialized() => !FlowManager.IsInstanceNull;
}

/// <summary>Shows the first view once everything has started.</summary>
public sealed class FlowManagerPostInitializationAction : ScriptableAction
{
    public override void Invoke()
    {
        FlowManager.Current?.LaunchFromScene(Scenes.Active);
    }
}
