using System.Globalization;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonService;

namespace Korvo.KorvoNetwork.Hub.Button;

// the button on the screen: which template it is made of, and its pictures
public partial class KorvoNetworkHubButtonManager
{
    private static readonly EngineLocal<int> s_AnimationIndex = new();
    private static readonly EngineLocal<string> s_CurrentButtonAnimationName = new(() => "Unknown");

    private KorvoNetworkHubButton? m_KorvoNetworkHubButton;
    private SceneObject? m_KorvoNetworkHubButtonObject;
    private string m_ButtonPrefabPath = DEFAULT_BUTTON_PREFAB_PATH;

    /// <summary>Chosen once for a visit to a screen.</summary>
    private string m_PrefabPathCache = "";
    private int m_ComplexAnimationIndex = -1;

    public static string CurrentButtonAnimationName => s_CurrentButtonAnimationName.Value;

    /// <summary>Of the last button that was made.</summary>
    public float KorvoNetworkHubButtonWidth { get; private set; }

    public bool IsKorvoNetworkHubButtonVisible() => m_KorvoNetworkHubButton.Exists() && m_KorvoNetworkHubButton.IsVisible;

    /// <summary>Makes the button unless it is there, and starts it.</summary>
    /// <param name="location">The place whose settings count.</param>
    /// <param name="templatePath">Empty: that of the animation whose turn it is.</param>
    /// <param name="parentObject">None: it stands where its template says.</param>
    public void ShowKorvoNetworkHubButton(string location, string? templatePath, SceneObject? parentObject)
    {
        if (!Initialized || Configuration == null)
            return;
        m_LocationCache = location;
        m_LocationEntry = Configuration.FindLocation(location) ?? m_LocationEntry;
        if (m_PrefabPathCache.Length == 0 && string.IsNullOrEmpty(templatePath))
        {
            s_CurrentButtonAnimationName.Value = GetAnimationType(Configuration);
            templatePath = string.Format(CultureInfo.InvariantCulture, DEFAULT_BUTTON_PREFAB_PATH, location, CurrentButtonAnimationName);
        }
        if (CurrentButtonAnimationName.Length == 0 || string.IsNullOrEmpty(templatePath))
        {
            Dekorvo.LogError(DEBUG_TAG, "Button Animation is not set");
            return;
        }
        if (templatePath != m_ButtonPrefabPath)
        {
            DestroyKorvoNetworkHubButton();
            m_ButtonPrefabPath = templatePath;
        }
        if (m_KorvoNetworkHubButton.Exists() && !m_KorvoNetworkHubButton.Button.m_IsEnabled)
        {
            m_KorvoNetworkHubButton.SetCurrentStatus(eKorvoNetworkHubButtonStatus.IN_ACTIVE);
            m_KorvoNetworkHubButton.HideImmediately();
            return;
        }

        m_ParentObject = parentObject;
        ViewLocation = CurrentView?.Name ?? "";
        m_PrefabPathCache = templatePath;
        if (!ShouldShow(m_LocationEntry) || !IsOnline)
            return;
        if (!m_KorvoNetworkHubButton.Exists())
            CreateKorvoNetworkHubButton();
        if (m_KorvoNetworkHubButton.Exists())
            m_KorvoNetworkHubButton.ShowButton();
        else
            Log.Error(DEBUG_TAG, $"Failed to create KorvoNetworkHubButton button prefab ({m_ButtonPrefabPath}).");
    }

    /// <summary>A new texture, which the caller destroys; none when the picture hasn't come.</summary>
    /// <param name="key">An app's code, or the name of a mask or an outline.</param>
    public Texture? GetTexture(string key) => KorvoNetworkContentProvider.GetTextureForUri(GetAssetName(key), CreativeKind.Icon);

    /// <summary>Whether <see cref="GetTexture"/> would find a file. Nothing is decoded.</summary>
    public bool HasTexture(string key) => KorvoNetworkContentProvider.HasFileForUri(GetAssetName(key));

    /// <inheritdoc cref="GetTexture" path="/summary"/>
    public Texture? GetMaskTexture() => KorvoNetworkContentProvider.GetTextureForUri(Configuration?.Mask, CreativeKind.Icon);

    /// <inheritdoc cref="GetTexture" path="/summary"/>
    public Texture? GetOutlineTexture() => KorvoNetworkContentProvider.GetTextureForUri(Configuration?.Outline, CreativeKind.Icon);

    protected virtual void CreateKorvoNetworkHubButton()
    {
        if (TryCreateKorvoNetworkHubButton())
            return;
        m_ButtonPrefabPath = string.Format(CultureInfo.InvariantCulture, DEFAULT_BUTTON_MODULE_PREFAB_PATH, CurrentButtonAnimationName);
        TryCreateKorvoNetworkHubButton();
    }

    private static string GetAssetName(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return key.Contains("mask", StringComparison.Ordinal) || key.Contains("outline", StringComparison.Ordinal)
            ? key
            : KorvoNetworkHubButtonConfiguration.ExpandIconName(key);
    }

    /// <summary>Only while the screen that has asked for it is still the one in front.</summary>
    private void ShowKorvoNetworkHubButtonFromCache()
    {
        if (m_LocationCache.Length > 0 && ViewLocation.Length > 0 && CurrentView?.Name == ViewLocation)
            ShowKorvoNetworkHubButton(m_LocationCache, m_PrefabPathCache, m_ParentObject);
    }

    /// <summary>The name of the animation whose turn it is; empty when the configuration leaves none.</summary>
    private string GetAnimationType(KorvoNetworkHubButtonConfiguration configuration)
    {
        var types = m_LocationEntry.ButtonTypes;
        if (s_AnimationIndex.Value >= types.Count)
            s_AnimationIndex.Value = 0;
        return types.ElementAtOrDefault(s_AnimationIndex.Value++) switch
        {
            nameof(eAnimationType.Simple) when configuration.SimpleAnimations.Count > 0 => GetRandomSimpleAnimation(configuration.SimpleAnimations),
            nameof(eAnimationType.Complex) when configuration.ComplexAnimations.Count > 0 => GetComplexAnimation(configuration.ComplexAnimations),
            _ => "",
        };
    }

    private static string GetRandomSimpleAnimation(List<ButtonType> animations)
    {
        if (animations.TrueForAll(animation => animation.IsUsed))
            animations.ForEach(animation => animation.IsUsed = false);
        var left = animations.FindAll(animation => !animation.IsUsed);

        // not the game's dice: what is seen must not change what happens
        var chosen = left[Random.Shared.Next(left.Count)];
        chosen.IsUsed = true;
        return chosen.Name;
    }

    private string GetComplexAnimation(List<ButtonType> animations)
    {
        m_ComplexAnimationIndex = (m_ComplexAnimationIndex + 1) % animations.Count;
        return animations[m_ComplexAnimationIndex].Name;
    }

    private bool TryCreateKorvoNetworkHubButton()
    {
        if (Resources.Load<Template>(m_ButtonPrefabPath) is not { } template
            || template.Root.GetInChildren<KorvoNetworkHubButton>(includeInactive: true) is null)
            return false;
        m_KorvoNetworkHubButtonObject = template.Instantiate(m_ParentObject.Exists() ? m_ParentObject : Owner);
        var button = m_KorvoNetworkHubButton = m_KorvoNetworkHubButtonObject.GetInChildren<KorvoNetworkHubButton>(includeInactive: true)!;
        button.Service.onHubButtonStatusChanged = m_OnHubButtonStatusChanged;
        button.InitializeButton(m_LocationEntry, m_LocationCache);
        KorvoNetworkHubButtonWidth = button.ButtonCollider?.Bounds.Size.X ?? 0f;
        return true;
    }

    private void DestroyKorvoNetworkHubButton()
    {
        var button = m_KorvoNetworkHubButtonObject;
        (m_KorvoNetworkHubButtonObject, m_KorvoNetworkHubButton) = (null, null);
        if (!button.Exists())
            return;
        button.Destroy();

        // a full collection: screens remove the button far more often than there is one
        Resources.UnloadUnused();
    }
}
