/*
 * Scales an object by a single ratio, got by comparing the screen with a default size, and shifts
 * it along one axis according to its anchor. Both components work out their ratio in FitTo and
 * hand it to the shared Apply: the first one's ratio is at least 1, the second one's at most 1.
 * Apply changes the present place and scale, so a second fit comes on top of the first.
 */
namespace Framework;

/// <summary>Enlarges its object by as much as the screen's proportions differ from those that it was made for.</summary>
public sealed class ScaleToResolution : Component
{
    [Authored] public Vector2 m_DefaultSize = new(1024f, 768f);
    [Authored] public AnchorPos m_Anchor;
    [Authored] public ScaleType m_ScaleType;

    /// <summary>None: the GUI camera.</summary>
    [Authored] public Camera? m_CameraToUse;

    /// <summary>
    /// A result: each fit overwrites it.
    /// </summary>
    public float m_ScaleRatio = 1f;

    public enum AnchorPos { NONE, LEFT, RIGHT, BOTTOM, TOP }

    public enum ScaleType { ALL, WIDTH_ONLY, HEIGHT_ONLY }

    protected override void OnCreate() => FitTo(ScreenFacts.Real);

    /// <summary>From where the object stands now.</summary>
    public void FitTo(ScreenFacts screen)
    {
        var parts = m_DefaultSize / screen.Size;
        // Size cancels out and only proportions remain. For 1024 x 768 on 1920 x 1080 the parts
        // are 0.533 and 0.711, and the ratio is 1.333.
        m_ScaleRatio = Math.Max(parts.X, parts.Y) / Math.Min(parts.X, parts.Y);
        m_CameraToUse ??= CameraManager.Instance.GUICamera;
        Apply(Transform, m_ScaleRatio, m_CameraToUse, m_Anchor, m_ScaleType);
    }

    internal static void Apply(Transform transform, float ratio, Camera? camera, AnchorPos anchor, ScaleType scaleType)
    {
        // The orthographic size is half the height of the view. At size 5 and ratio 1.333, LEFT
        // moves the object 1.67 to the right; a ratio below 1 turns the direction round.
        transform.LocalPosition += (camera?.OrthographicSize ?? 1f) * (ratio - 1f) * anchor switch
        {
            AnchorPos.LEFT => Vector3.UnitX,
            AnchorPos.RIGHT => -Vector3.UnitX,
            AnchorPos.BOTTOM => Vector3.UnitY,
            AnchorPos.TOP => -Vector3.UnitY,
            _ => Vector3.Zero,
        };
        transform.LocalScale *= new Vector3(scaleType == ScaleType.HEIGHT_ONLY ? 1f : ratio, scaleType == ScaleType.WIDTH_ONLY ? 1f : ratio, 1f);
    }
}

/// <summary>Shrinks its object by as much as the screen's proportions differ from those that it was made for.</summary>
public sealed class ScaleToResolutionAutoCamera : Component
{
    [Authored] public Vector2 m_DefaultSize = new(1024f, 768f);
    [Authored] public eAnchorPos m_Anchor;
    [Authored] public eScaleType m_ScaleType;
    [Authored] public eCameraTypes m_CameraType;

    public Camera? m_CameraToUse;
    public float m_ScaleRatio = 1f;

    /// <summary>
    /// Cast by number to ScaleToResolution.AnchorPos, so both must keep the same order; the same
    /// goes for eScaleType and ScaleType.
    /// </summary>
    public enum eAnchorPos { NONE, LEFT, RIGHT, BOTTOM, TOP }

    public enum eScaleType { ALL, WIDTH_ONLY, HEIGHT_ONLY }

    public enum eCameraTypes { MAIN_CAMERA, GUI_CAMERA }

    protected override void OnCreate() => FitTo(ScreenFacts.Real);

    protected override void OnDestroy() => Cleanup();

    /// <summary>From where the object stands now.</summary>
    public void FitTo(ScreenFacts screen)
    {
        // Smaller over larger on each axis, so no part exceeds 1. The sizes from the example above
        // give 0.533 / 0.711 = 0.75.
        var parts = Vector2.Min(m_DefaultSize, screen.Size) / Vector2.Max(m_DefaultSize, screen.Size);
        m_ScaleRatio = Math.Min(parts.X, parts.Y) / Math.Max(parts.X, parts.Y);
        m_CameraToUse = m_CameraType == eCameraTypes.GUI_CAMERA ? CameraManager.Instance.GUICamera : CameraManager.Instance.MainCamera;
        ScaleToResolution.Apply(Transform, m_ScaleRatio, m_CameraToUse, (ScaleToResolution.AnchorPos)m_Anchor, (ScaleToResolution.ScaleType)m_ScaleType);
        // Apply leaves z alone, so a uniform scale needs this third factor.
        if (m_ScaleType == eScaleType.ALL)
            Transform.LocalScale *= new Vector3(1f, 1f, m_ScaleRatio);
    }

    public void Cleanup() => m_CameraToUse = null;
}
