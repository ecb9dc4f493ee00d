using System.Collections;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonConfig;
using Status = Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonService.eKorvoNetworkHubButtonStatus;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>
/// Slides in and shows one app's icon after the other. It waits for an icon's time and starts its effect; the effect says
/// when the next icon may be drawn, and with that the waiting begins anew.
/// </summary>
public sealed class KorvoNetworkHubButton : Component
{
    public const string TELEMETRY_MORE_APPS_BUTTON_SERVED = "KorvoNetworkHubButton.ButtonServed";
    public const string APP_POSITION_SAVE_KEY = "KorvoNetworkHubButtonAppPosition";
    public const int DEFAULT_SCALE_FACTOR = 1;
    public const int DEFAULT_RESOLUTION = 128;
    public const float DEFAULT_DPI = 132f;
    public const float DEFAULT_SCREEN_SCALE = 1f;

    private const string MASK_TEXTURE = "_MaskTex";
    private const string OUTLINE_TEXTURE = "_OutlineTex";

    /// <summary>In the code of the maker's own sign, which only passes by between the apps.</summary>
    private const string PASSING_ICON = "korvoicon";

    /// <summary>Outlives the buttons.</summary>
    private static readonly EngineLocal<int> s_CurrentImageIndex = new();

    // every template sets these three
    [Authored] public UIButton m_Button = null!;
    [Authored] public KorvoNetworkHubButtonUIPanel m_KorvoNetworkHubButtonUIPanel = null!;
    [Authored] public KorvoNetworkHubButtonUIEffect m_KorvoNetworkHubButtonUIEffect = null!;
    [Authored] public Collider? m_ButtonCollider;

    /// <summary>None: the one on the touch button's object.</summary>
    [Authored] public Renderer? m_ButtonRenderer;

    private LocationEntry m_LocationEntry = LocationEntry.Empty;
    private KorvoNetworkHubCycle.eType m_CycleType;
    private bool m_IsVisible = true;
    private bool m_IsAnimating;
    private bool m_InitialWaitDone;

    // what this button has decoded, and has to destroy
    private Texture? m_Icon;
    private Texture? m_Mask;
    private Texture? m_Outline;

    public static float ScreenScale => Screen.DotsPerInch > 0f ? MathF.Floor(Screen.DotsPerInch / DEFAULT_DPI) : DEFAULT_SCREEN_SCALE;

    public KorvoNetworkHubButtonService Service { get; } = new();

    public string LocationName { get; private set; } = "";

    /// <summary>The code of the app whose icon is drawn. The next one's turn begins with the effect that leads to its icon.</summary>
    public string ShownApp { get; private set; } = "";

    public UIButton Button => m_Button;

    public Collider? ButtonCollider => m_ButtonCollider;

    public KorvoNetworkHubButtonUIPanel KorvoNetworkHubButtonUIPanel => m_KorvoNetworkHubButtonUIPanel;

    public Status CurrentStatus => Service.CurrentStatus;

    /// <summary>It has arrived, and takes touches.</summary>
    public bool IsVisible
    {
        get => m_IsVisible;
        set => m_Button.SetActive(m_IsVisible = value);
    }

    private static KorvoNetworkHubButtonManager Manager => KorvoNetworkHubButtonManager.Instance;

    private static List<string> Apps => Manager.Configuration?.Apps ?? [];

    protected override void OnDestroy()
    {
        SaveCycleSettings();
        m_Icon?.Destroy();
        m_Mask?.Destroy();
        m_Outline?.Destroy();
    }

    /// <summary>The icons' size in pixels on this screen.</summary>
    public static Vector3 GetButtonResolution()
    {
        float side = (Manager.Configuration?.StandardImageResolution ?? DEFAULT_RESOLUTION) / DEFAULT_RESOLUTION * ScreenScale * DEFAULT_RESOLUTION;
        return new(side, side, DEFAULT_SCALE_FACTOR);
    }

    /// <summary>What is missing stays as it is. A new icon destroys the one before it.</summary>
    public static void SetTextures(Material material, Texture? texture, Texture? mask, Texture? outline)
    {
        ArgumentNullException.ThrowIfNull(material);
        if (texture is not null && texture != material.MainTexture)
        {
            material.MainTexture?.Destroy();
            material.MainTexture = texture;
        }
        if (mask is not null)
            material.SetTexture(MASK_TEXTURE, mask);
        if (outline is not null)
            material.SetTexture(OUTLINE_TEXTURE, outline);
    }

    /// <summary>For a routine to yield.</summary>
    public static IEnumerator WaitForSeconds(float duration, bool isRealtime)
    {
        if (!isRealtime)
        {
            yield return Wait.Seconds(duration);
            yield break;
        }
        float end = Time.UnscaledNow + duration;
        do
            yield return null;
        while (Time.UnscaledNow < end);
    }

    /// <summary>Before its panel's start: moves it inward as the place wants it, and leaves its hiding place where it is.</summary>
    public void InitializeButton(LocationEntry entry, string location)
    {
        LocationName = location;
        m_LocationEntry = entry;
        var inward = new Vector3(entry.ButtonOffset, 0f) * Transform.LocalPosition;
        var panel = m_KorvoNetworkHubButtonUIPanel;
        var way = panel.m_HiddenPositionDiff + inward;
        panel.m_HiddenPositionDiff = panel.m_CustomSlideAxis == KorvoNetworkHubButtonUIPanel.eSlideAxis.HORIZONTAL ? way with { Y = 0f } : way with { X = 0f };
        Transform.LocalPosition -= inward;
    }

    public void SetCurrentStatus(Status status)
    {
        m_IsAnimating = status is Status.SLIDING_OUT or Status.SLIDING_IN;
        Service.SetKorvoNetworkHubButtonStatus(status);
        if (status == Status.SWITCH_ICON)
            RestartCycle();
    }

    public void ShowButton()
    {
        LoadCycleSettings();
        if (s_CurrentImageIndex.Value < 0)
            return;
        if (!CanShowButton(s_CurrentImageIndex.Value))
            SetNextImageIndex();
        RestartCycle();
        Show();
    }

    public void Show()
    {
        if (!KorvoInternetReachability.Instance.IsInternetReachable || m_IsAnimating || !m_Button.m_IsEnabled)
            return;
        StartAnimation();

        // a button without an icon has not been served
        if (CurrentStatus == Status.HIDDEN)
            return;
        Manager.LogShowButtonTelemetry();
        Manager.LogTelemetryEventWithLocation(TELEMETRY_MORE_APPS_BUTTON_SERVED, null);
    }

    public void StartAnimation()
    {
        if (LoadedImageSetIndex() < 0)
        {
            SetCurrentStatus(Status.NO_APP_ICONS_FOUND);
            HideImmediately();
            return;
        }
        if (CurrentStatus == Status.DISPLAYED || m_IsAnimating)
            return;
        RestartCycle();
        SetCurrentStatus(Status.WILL_DISPLAY);
        m_KorvoNetworkHubButtonUIPanel.Show(playSFX: true, canPause: true, Manager.UseUnscaledTime);
        m_KorvoNetworkHubButtonUIEffect.PlaySlideEffect();
    }

    public void Hide()
    {
        if (CurrentStatus != Status.HIDDEN)
        {
            m_KorvoNetworkHubButtonUIEffect.StopEffect(false);
            m_KorvoNetworkHubButtonUIPanel.Hide(playSFX: true, canPause: true, Manager.UseUnscaledTime);
        }
        CleanUp();
    }

    public void HideImmediately()
    {
        m_KorvoNetworkHubButtonUIEffect.StopEffect(true);
        m_KorvoNetworkHubButtonUIPanel.HideImmediate(true);
        SetCurrentStatus(Status.HIDDEN);
        m_IsVisible = false;
        CleanUp();
    }

    public void CleanUp()
    {
        StopAllRoutines();
        SaveCycleSettings();
        m_InitialWaitDone = false;
    }

    /// <summary>The code of the app whose turn it is; empty when there is none.</summary>
    public string GetCurrentImage() => Apps.ElementAtOrDefault(s_CurrentImageIndex.Value) ?? "";

    /// <summary>Whether that app's icon has come.</summary>
    public bool CanShowButton(int appIconIndex) => Apps.ElementAtOrDefault(appIconIndex) is { } app && Manager.HasTexture(app);

    /// <summary>The first app whose icon has come; -1 when none has.</summary>
    public int LoadedImageSetIndex() => Apps.FindIndex(Manager.HasTexture);

    /// <summary>Goes on to the next app whose icon has come.</summary>
    public void SetNextImageIndex()
    {
        int count = Apps.Count;
        for (int tries = 0; tries < count; tries++)
        {
            s_CurrentImageIndex.Value = s_CurrentImageIndex.Value + 1 < count ? s_CurrentImageIndex.Value + 1 : 0;
            if (CanShowButton(s_CurrentImageIndex.Value))
                return;
        }
    }

    public void LoadCycleSettings()
    {
        m_CycleType = Manager.Configuration?.CycleType ?? KorvoNetworkHubCycle.eType.NoCycle;
        int index = m_CycleType switch
        {
            KorvoNetworkHubCycle.eType.SessionCycle => s_CurrentImageIndex.Value,
            KorvoNetworkHubCycle.eType.ResumeCycle => SaveManager.Instance.Load(APP_POSITION_SAVE_KEY, s_CurrentImageIndex.Value),
            _ => 0,
        };

        // the list may be shorter than it was
        s_CurrentImageIndex.Value = index < Apps.Count ? index : 0;
    }

    public void SaveCycleSettings()
    {
        if (m_CycleType == KorvoNetworkHubCycle.eType.NoCycle)
            s_CurrentImageIndex.Value = 0;
        else if (m_CycleType == KorvoNetworkHubCycle.eType.ResumeCycle)
            SaveManager.Current?.Save(APP_POSITION_SAVE_KEY, s_CurrentImageIndex.Value, allowICloud: true);
    }

    private void RestartCycle()
    {
        StopAllRoutines();
        StartRoutine(WaitAndFlipImage());
    }

    private IEnumerator WaitAndFlipImage()
    {
        // a file that turns out to be no picture is gone afterwards, so the next app takes its place
        for (int tries = Apps.Count; tries > 0 && !ShowIcon(GetCurrentImage()); tries--)
            SetNextImageIndex();
        string app = GetCurrentImage();
        if (!m_IsVisible)
            yield return null;
        bool isRealtime = Manager.UseUnscaledTime;
        if (!m_InitialWaitDone)
        {
            yield return WaitForSeconds(m_LocationEntry.CycleStartDelayInSecs, isRealtime);

            // only now: the sliding in starts this routine anew, in the frame in which it began
            m_InitialWaitDone = true;
        }
        yield return WaitForSeconds(app.Contains(PASSING_ICON, StringComparison.OrdinalIgnoreCase) ? 0f : m_LocationEntry.AppCycleTimeInSecs, isRealtime);
        SetNextImageIndex();
        if (m_LocationEntry.AppCycleTimeInSecs >= 1)
            m_KorvoNetworkHubButtonUIEffect.StartEffect();
    }

    private bool ShowIcon(string app)
    {
        if ((m_ButtonRenderer ??= m_Button.Get<Renderer>()) is not { } renderer || Manager.GetTexture(app) is not { } icon)
            return false;

        // the template's own picture is still needed for the next button
        if (m_Icon is null)
            renderer.Material.MainTexture = null;
        SetTextures(renderer.Material, m_Icon = icon, m_Mask ??= Manager.GetMaskTexture(), m_Outline ??= Manager.GetOutlineTexture());
        ShownApp = app;
        return true;
    }
}
