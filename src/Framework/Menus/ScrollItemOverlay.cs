/*
 * Puts at most one overlay object over the picture of the parent object and takes it away once the
 * reward is earned. OnStart and UpdateOverlay clear the old one, then ask ScrollItemAssetManager,
 * which leads to Lock or Unlock. Whatever is to be shown goes through SetOverlay, which loads a
 * prefab, hangs its copy under this object and then moves this object to the edge of the picture.
 * m_OverlayObject holds what is shown at the moment.
 */
namespace Framework;

/// <summary>Shows a lock, a star or a bar over a menu entry that has to be earned first.</summary>
public sealed class ScrollItemOverlay : Component
{
    private const string PREFABS_PATH = "Prefabs/MirelleLanvey/";
    private const string PROGRESS_BAR_PREFAB_NAME = "ProgressBar";
    private const string LOCK_PREFAB_NAME = "LockOverlay";
    private const string STAR_PREFAB_NAME = "StarOverlay";
    /// <summary>
    /// Applied to a lock and a star as well, not just to a bar.
    /// </summary>
    private const float PROGRESS_BAR_SCALE = 0.5f;

    /// <summary>Nearer than the picture by this.</summary>
    private const float DEPTH_IN_FRONT = 5f;

    [Authored] public RewardUnlockItems rewardItems;

    /// <summary>What shows that the entry is locked. None: a lock.</summary>
    [Authored] public OverlayType m_SpecialOverlayType;

    private OverlayObject m_OverlayObject;

    public enum OverlayType
    {
        NONE,
        LOCK,
        STAR,
        PROGRESS_BAR,
    }

    public enum RewardUnlockItems
    {
        none,

        /// <summary>Earned by writing to the makers.</summary>
        mirelleButterfly,

        /// <summary>Earned by rating the game.</summary>
        mirelleHoody,
    }

    public readonly record struct OverlayObject(SceneObject? m_Object, OverlayType m_OverlayType, bool m_IsDownloading);

    protected override void OnStart() => UpdateOverlay();

    /// <summary>Asks again whether the entry is earned.</summary>
    public void UpdateOverlay()
    {
        // CheckRewardItems leaves the overlay alone when rewardItems is none, so the old one has
        // to go here.
        ClearOverlay();
        CheckRewardItems();
    }

    public void CheckRewardItems()
    {
        if (rewardItems == RewardUnlockItems.none)
            return;
        if (ScrollItemAssetManager.IsEarned(rewardItems))
            Unlock();
        else
            Lock();
    }

    public void Lock() => SetOverlay(m_SpecialOverlayType == OverlayType.NONE ? OverlayType.LOCK : m_SpecialOverlayType);

    public void Unlock() => ClearOverlay();

    public void ShowProgressBar() => SetOverlay(OverlayType.PROGRESS_BAR);

    public void ClearOverlay()
    {
        m_OverlayObject.m_Object?.DestroyNow();
        // The default has no object and the type NONE, so a second call finds nothing to destroy.
        m_OverlayObject = default;
    }

    public void SetOverlay(OverlayType type)
    {
        // Comes before the name is looked up: NONE, or a prefab that can't be loaded, leaves the
        // entry without an overlay.
        ClearOverlay();
        string name = type switch
        {
            OverlayType.PROGRESS_BAR => PROGRESS_BAR_PREFAB_NAME,
            OverlayType.STAR => STAR_PREFAB_NAME,
            OverlayType.LOCK => LOCK_PREFAB_NAME,
            _ => "",
        };
        if (name.Length == 0)
            return;
        if (Resources.Load<Template>(PREFABS_PATH + name) is not { } template)
        {
            Dekorvo.LogWarning($"There is no overlay '{PREFABS_PATH}{name}': '{Name}' shows none.");
            return;
        }
        m_OverlayObject = new(template.Instantiate(), type, false);
        // This must come first, since the next call reads the position and bounds that the overlay
        // has once it is attached and scaled.
        SetOverlayOverlayPositionAndScale();
        SetOverlayContainerPositionAndScale();
    }

    public void SetOverlayOverlayPositionAndScale()
    {
        if (m_OverlayObject.m_Object is not { } overlay)
            return;
        overlay.Transform.Position = Vector3.Zero;
        overlay.Transform.SetParent(Transform);
        overlay.Transform.LocalPosition = Vector3.Zero;
        // Multiplies the scale already there: 1 becomes 0.5, and a second call on the same object
        // would make it 0.25. Call it once for each new copy.
        overlay.Transform.LocalScale *= PROGRESS_BAR_SCALE;
    }

    /// <summary>A lock or a star sits on the lower right corner of the picture, a bar on its lower edge.</summary>
    public void SetOverlayContainerPositionAndScale()
    {
        if (m_OverlayObject.m_Object is not { } overlay || Owner.Parent?.Get<Renderer>() is not { } picture)
            return;
        var bounds = picture.Bounds;
        // A picture from -50 to 50 in X, from -40 to 40 in Y and beginning at Z 0 gives (50, -40,
        // -5). A lock with an X extent of 10 then moves to X 40.
        var corner = new Vector3(bounds.Max.X, bounds.Min.Y, bounds.Min.Z - DEPTH_IN_FRONT);
        if (m_OverlayObject.m_OverlayType == OverlayType.LOCK || m_SpecialOverlayType == OverlayType.STAR)
            corner.X -= overlay.GetInChildren<Renderer>()?.Bounds.Extents.X ?? 0f;
        else
        {
            // A bar keeps the X it has and goes down by the extent of its progress renderer, or by
            // nothing if it has none.
            corner.X = overlay.Transform.Position.X;
            corner.Y -= overlay.GetInChildren<ProgressBar>()?.m_ProgressRenderer?.Bounds.Extents.Y ?? 0f;
        }
        Transform.Position = corner;
    }
}
