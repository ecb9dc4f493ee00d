namespace Framework;

/// <summary>Keeps its object a fixed number of pixels from an edge or a corner of the screen.</summary>
public sealed class AbsolutePositioning : Component
{
    private static readonly EngineLocal<Transform?> s_TrayTop = new();

    [Authored] public ScreenPositionEnum absolutePosition;
    [Authored] public float xDistanceFromBorder;
    [Authored] public float yDistanceFromBorder;

    /// <summary>The lower positions measure from the top of the item tray, where there is one.</summary>
    [Authored] public bool useTrayAsBottomLimit;

    private ScreenPosition? m_ScreenPosition;

    public enum ScreenPositionEnum
    {
        TopLeft,
        TopRight,
        BottomLeft,
        BottomRight,
        BottomCenter,
        TopCenter,
    }

    /// <summary>Marks the upper edge of the item tray on the screen that has one.</summary>
    public static Transform? TrayTop
    {
        get => s_TrayTop.Value is { } top && top.Owner.Exists() ? top : null;
        set => s_TrayTop.Value = value;
    }

    protected override void OnCreate() => InitScreenPosition();

    protected override void OnStart() => UpdateObjectPosition();

    public void InitScreenPosition() => m_ScreenPosition ??= absolutePosition switch
    {
        ScreenPositionEnum.TopLeft => new TopLeft(this),
        ScreenPositionEnum.TopRight => new TopRight(this),
        ScreenPositionEnum.TopCenter => new TopCenter(this),
        ScreenPositionEnum.BottomLeft => new BottomLeft(this),
        ScreenPositionEnum.BottomRight => new BottomRight(this),
        ScreenPositionEnum.BottomCenter => new BottomCenter(this),
        _ => null,
    };

    /// <summary>The pixel of such a screen where the middle of an object of that half size goes; none without a position.</summary>
    public Vector2? GetPlaceOn(ScreenFacts screen, Vector2 extents) => m_ScreenPosition?.GetAbsolutePosition(extents, screen);

    public void UpdateObjectPosition()
    {
        if (m_ScreenPosition?.GetAbsolutePosition(GetObjectExtentsInScreenCoordinates()) is not { } place)
            return;
        var camera = CameraManager.Instance.MainCamera;
        Transform.Position = camera.ScreenToWorld(new(place, camera.WorldToScreen(Transform.Position).Z));
    }

    /// <summary>Half the object's size in pixels; nothing for one that shows nothing.</summary>
    public Vector2 GetObjectExtentsInScreenCoordinates()
    {
        if (Get<Renderer>() is not { } shown)
            return Vector2.Zero;
        var camera = CameraManager.Instance.MainCamera;
        var size = camera.WorldToScreen(shown.Bounds.Max) - camera.WorldToScreen(shown.Bounds.Min);
        return Vector2.Abs(new(size.X, size.Y)) / 2f;
    }
}
