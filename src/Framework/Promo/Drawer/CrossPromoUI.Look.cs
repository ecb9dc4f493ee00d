using System.Collections;
using eAdTextPosition = Framework.CrossPromoConfiguration.eAdTextPosition;

namespace Framework;

// what the style and the document say of the tray: colours, size, speed and label
public sealed partial class CrossPromoUI
{
    public static readonly Vector2 ADVERTISEMENT_TEXT_BACKGROUND_PADDING = new(25f, 10f);

    /// <summary>A larger tray would lie over the play button, and not every place lets her close it.</summary>
    private const float LARGEST_SCALE = 1.2f;

    [Authored] public Renderer? m_Background;
    [Authored] public List<Renderer> m_DarkenedBackgrounds = [];

    /// <summary>Holds what keeps the screen's width, however the tray is scaled.</summary>
    [Authored] public Transform? m_ScrollLimitParent;
    [Authored] public ResettableRepositionToResizeCam? m_HideButtonResize;
    [Authored] public ResettableRepositionToResizeCam? m_AdvertisementTextResize;
    [Authored] public LocalizedText? m_AdvertisementText;

    /// <summary>Stretched around the text.</summary>
    [Authored] public SpriteRenderer? m_AdvertisementTextBackground;

    /// <summary>For the left side of a tray at the bottom; the other places are their mirror images.</summary>
    [Authored] public Vector3 m_AdTextWithButtonPosition = new(-735f, 65.95f, -2f);
    [Authored] public Vector3 m_AdTextNoButtonPosition = new(-823.5f, 65.95f, -2f);

    private Vector3 m_InitialTopPanelScale;
    private Vector3 m_InitialBottomPanelScale;
    private Vector3 m_InitialScrollLimitsScale;
    private float m_InverseTrayScaler = 1f;
    private Action<float>? m_TrayScaleChange;

    public event Action<float> TrayScaleChange { add => Callbacks.AddOnce(ref m_TrayScaleChange, value); remove => m_TrayScaleChange -= value; }

    private ResettableRepositionToResizeCam?[] AtTheEdges => [m_AdvertisementTextResize, m_TrayButtonParent, m_HideButtonResize];

    public void SetupBackground()
    {
        if (KUIStyle.Instance?.Style is not { } style)
        {
            Dekorvo.LogWarning(DEKORVO_KEY, "There currently is no Style set to choose material colours with for your tray. Is your KUIStyle scriptable asset missing a reference?");
            return;
        }
        m_Background?.Material.Color = style.PrimaryColor;
        if (m_DarkenedBackgrounds is not [var first, ..])
            return;
        var darkened = first.Material;
        darkened.Color = style.PrimaryColor.Darken(0.5f);
        m_DarkenedBackgrounds.ForEach(background => background.SharedMaterial = darkened);
    }

    public void OnConfigurationUpdated(CrossPromoConfiguration config)
    {
        m_Panel.m_AnimationDuration = m_TopPanel.m_AnimationDuration = m_BottomPanel.m_AnimationDuration = config.TrayPopUpTime;
        UpdateTrayScale(config);
        UpdateAdvertisementText(config);
    }

    public void UpdateTrayScale(CrossPromoConfiguration config)
    {
        if (CrossPromoDrawer.Current is null || config.TrayScaler == 0f || config.TrayTargetAspectRatio == 0f)
            return;
        float scale = Math.Min(config.TrayScaler * HardwareManager.Instance.ScreenRatio / config.TrayTargetAspectRatio, LARGEST_SCALE);
        m_InverseTrayScaler = 1f / scale;

        // not in depth: the tray must stay behind popups
        m_TopPanel.Transform.Parent?.LocalScale = m_InitialTopPanelScale * new Vector3(scale, scale, 1f);
        m_BottomPanel.Transform.Parent?.LocalScale = m_InitialBottomPanelScale * new Vector3(scale, scale, 1f);
        m_ScrollLimitParent?.LocalScale = m_InitialScrollLimitsScale * new Vector3(m_InverseTrayScaler, 1f, 1f);
        foreach (var part in AtTheEdges)
        {
            part?.Scaler = new(m_InverseTrayScaler, 1f);
            part?.Refresh(forceReposition: true);
        }
        m_TrayScaleChange?.Invoke(scale);
    }

    public void UpdateAdvertisementText(CrossPromoConfiguration config)
    {
        if (m_AdvertisementText?.Get<TextMesh>() is not { } text)
            return;
        bool isRight = config.AdTextPosition == eAdTextPosition.RIGHT;
        text.Anchor = isRight ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
        var place = isRight && m_Controller.CurrentLocation is { AllowTrayToClose: true } ? m_AdTextWithButtonPosition : m_AdTextNoButtonPosition;
        m_AdvertisementTextResize?.StartPosition = place * new Vector3(isRight ? -1f : 1f, m_CurrentPosition == eScreenPosition.TOP ? -1f : 1f, 1f);
        m_AdvertisementTextResize?.Refresh(forceReposition: true);
        m_AdvertisementText.m_DefaultText = config.AdText;
        m_AdvertisementText.SetKey(config.AdTextLocalizationKey);

        if (m_AdvertisementTextBackground is not { } background)
            return;
        var bounds = text.Bounds;
        background.Transform.Position = bounds.Center with { Z = background.Transform.Position.Z };
        background.Size = (new Vector2(bounds.Size.X, bounds.Size.Y) + ADVERTISEMENT_TEXT_BACKGROUND_PADDING) * m_InverseTrayScaler;
    }

    private IEnumerator PrepareLabel()
    {
        yield return null;
        yield return null;
        UpdateAdvertisementText(m_Controller.Configuration);
    }

    private void RememberSizes()
    {
        m_InitialTopPanelScale = m_TopPanel.Transform.Parent?.LocalScale ?? Vector3.One;
        m_InitialBottomPanelScale = m_BottomPanel.Transform.Parent?.LocalScale ?? Vector3.One;
        m_InitialScrollLimitsScale = m_ScrollLimitParent?.LocalScale ?? Vector3.One;

        // they move only when they are told to
        foreach (var part in AtTheEdges)
            part?.Enabled = false;
    }
}
