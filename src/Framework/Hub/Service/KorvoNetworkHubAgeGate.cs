namespace Framework;

/// <summary>The gate between a tap in the hub and the world outside. The hub steps back while it shows, and keeps the back key away.</summary>
public sealed class KorvoNetworkHubAgeGate
{
    private readonly DurationTracker m_DurationTracker = new();
    private FlowManager.BackButtonPressed? m_BackButtonHandler;

    /// <summary>False when the flow has refused it: then the callback never comes.</summary>
    public bool Show(KorvoNetworkHubAdService.CachedAd ad, Action<AgeGate.eResult> callback, Texture icon, string? appTitle)
    {
        if (FlowManager.Current is not { IsBusy: false } flow)
            return false;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, ad.AdEntry.EntryPoint);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPointDetails, KorvoNetworkHubAdService.PlaceOf(ad.AdEntry));
        var gate = new AgeGateBuilder
        {
            ChallengeType = AgeGate.eChallengeType.EXIT_SHAPE_IMAGE,
            ChallengeParameters = { [PictureChallenge.Keys.IMAGE_SHAPE_GATE] = icon, [PictureChallenge.Keys.APP_NAME] = appTitle },
        };
        if (ad.TappedApp is { Url.Length: > 0 })
            gate.ChallengeParameters[PictureChallenge.Keys.EXTERNAL_URL] = true;
        if (!KorvoNetworkHardwareSettings.IsPortrait)
            gate.ChallengeParameters[PictureChallenge.Keys.SHOULD_CHANGE_LAYER] = true;
        gate.Opened += OnOpened;
        gate.Closed += callback;
        gate.Closed += OnClosed;
        AgeGateTelemetry.OpenExitGate();
        m_DurationTracker.Begin(unTruncated: false);
        if (!gate.ShowAgeGate())
            return false;
        (m_BackButtonHandler, flow.OnBackButtonPressed) = (flow.OnBackButtonPressed, null);
        return true;
    }

    public void OnOpened() => SetHubCameraEnabled(false);

    public void OnClosed(AgeGate.eResult result)
    {
        // the handler of a hub that has closed meanwhile would keep the key for ever
        if (m_BackButtonHandler is not null && KorvoNetworkHubAdService.MoreKorvoHubIsShowing)
            FlowManager.Current?.OnBackButtonPressed = m_BackButtonHandler;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, m_DurationTracker.End(unTruncated: false).ToInvariantText());
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CloseReason, result.ToString());
        AgeGateTelemetry.CloseExitGate();
        SetHubCameraEnabled(true);
    }

    /// <summary>Lying on its side, the gate comes to the hub's layer instead.</summary>
    public static void SetHubCameraEnabled(bool isEnabled)
    {
        if (KorvoNetworkHardwareSettings.IsPortrait)
            KorvoNetworkHubAdService.MoreKorvoAdService?.MoreKorvoHub?.SetSeen(isEnabled);
    }
}
