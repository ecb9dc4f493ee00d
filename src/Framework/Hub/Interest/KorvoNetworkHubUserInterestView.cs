using System.Collections;

namespace Framework;

/// <summary>Asks whether the player would like an app that is only an idea yet. Nothing leaves the game.</summary>
public static class KorvoNetworkHubUserInterestService
{
    public const string FLOW_ACTION = "GO_TO_USER_INTEREST_POPUP";

    /// <param name="appImage">Stays the caller's.</param>
    public static void PresentPopup(Texture? appImage, KorvoNetworkHubUserInterestView.eLocation location, TappableHubAsset.eType assetType)
    {
        var parameters = new Dictionary<string, object?>
        {
            [KorvoNetworkHubUserInterestView.APP_ICON_IMAGE] = appImage,
            [KorvoNetworkHubUserInterestView.LOCATION] = location,
            [KorvoNetworkHubUserInterestView.ASSET_TYPE] = assetType,
        };
        KorvoNetworkHubAdService.DisableTouches();
        if (!FlowManager.Instance.TriggerAction(FLOW_ACTION, parameters))
            KorvoNetworkHubAdService.EnabledHubTouches();
    }
}

/// <summary>The question: yes or no, thanks, and gone. The answer travels with the next event of the hub or the drawer.</summary>
public sealed class KorvoNetworkHubUserInterestView : KUIView
{
    public const string APP_ICON_IMAGE = "APP_ICON_IMAGE";
    public const string APP_MASK_IMAGE = "APP_MASK_IMAGE";
    public const string LOCATION = "Location";
    public const string ASSET_TYPE = "AssetType";

    /// <summary>In seconds.</summary>
    public const float WAIT_TIME_TO_CLOSE = 2.5f;

    private const float DISTANCE_FROM_HUB = 20f;

    [Authored] public KUIButton? m_YesButton;
    [Authored] public KUIButton? m_NoButton;
    [Authored] public ParticleSystem? m_Particles;
    [Authored] public SceneObject? m_Payoff;
    [Authored] public KUIText? m_PayoffText;

    /// <summary>Comes on above a hub, which covers the flow's own.</summary>
    [Authored] public SceneObject? m_Overlay;

    private eLocation m_Location;
    private bool m_IsAnswered;

    public enum eLocation { Hub = 0, Drawer = 1 }

    public event Action<PopUpAsset>? PopupImageReceived;

    public readonly record struct PopUpAsset(Texture? Image, Texture? Mask, TappableHubAsset.eType Type);

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        m_Location = Parse<eLocation>(LOCATION);
        PopupImageReceived?.Invoke(new(GetParameter(APP_ICON_IMAGE) as Texture, GetParameter(APP_MASK_IMAGE) as Texture, Parse<TappableHubAsset.eType>(ASSET_TYPE)));
        m_YesButton?.Released += OnYesButtonReleased;
        m_NoButton?.Released += OnNoButtonReleased;
        if (KorvoNetworkHubAdService.MoreKorvoAdService is { MoreKorvoIsShowing: true, MoreKorvoHub: { } hub })
            MoveInFrontOf(hub);

        T Parse<T>(string key) where T : struct, Enum => Enum.TryParse(GetParameter(key)?.ToString(), out T value) ? value : default;
    }

    // here, since a change of the screen below closes the question too
    protected override void OnViewClosed()
    {
        KorvoNetworkHubAdService.EnabledHubTouches();
        base.OnViewClosed();
    }

    public void OnYesButtonReleased(IKUIButton button) => Thank("You're awesome, thanks for the feedback!", isLiked: true);

    public void OnNoButtonReleased(IKUIButton button) => Thank("Your feedback is much appreciated!", isLiked: false);

    public void OnPromptClosed()
    {
        m_Payoff?.IsActive = false;
        PopupImageReceived = null;
        FlowManager.Instance.TriggerAction(FlowManager.FLOW_ACTION_CLOSE);
    }

    public void LogTelemetry(string response)
    {
        if (m_Location == eLocation.Drawer)
            DrawerUserActivity.AddTelemetry(UserActivity.EARLY_CONCEPT_RESPONSE, response);
        else
            UserActivity.AddToHubTelemery(UserActivity.EARLY_CONCEPT_RESPONSE, response);
    }

    /// <summary>The hub's camera draws over all popups, and a film switches the others off: so that camera must draw this one, too.</summary>
    private void MoveInFrontOf(KorvoNetworkHubMoreKorvo hub)
    {
        Owner.SetLayerOfTree(hub.Owner.Layer);
        Transform.Position = Transform.Position with { Z = hub.Transform.Position.Z - DISTANCE_FROM_HUB };
        m_Canvas?.Get<Canvas>()?.Camera = hub.HubCamera;
        m_Overlay?.IsActive = true;
    }

    private void Thank(string words, bool isLiked)
    {
        // the buttons still work beneath the thanks
        if (m_IsAnswered)
            return;
        m_IsAnswered = true;
        m_PayoffText?.SetValue(words);
        LogTelemetry(isLiked ? "like" : "dislike");
        m_Payoff?.IsActive = true;
        if (isLiked)
            m_Particles?.Play();
        StartRoutine(CloseSoon());
    }

    private IEnumerator CloseSoon()
    {
        yield return Wait.Seconds(WAIT_TIME_TO_CLOSE);
        OnPromptClosed();
    }
}
