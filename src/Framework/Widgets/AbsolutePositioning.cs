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

    protected override void OnStart() => UpdateObjectPosition();

    public void UpdateObjectPosition()
    {
        var camera = CameraManager.Instance.MainCamera;
        var place = GetAbsolutePosition(GetObjectExtentsInScreenCoordinates());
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

    /// <summary>The screen pixel where the middle of an object of that size goes.</summary>
    internal Vector2 GetAbsolutePosition(Vector2 extents)
    {
        float x = absolutePosition switch
        {
            ScreenPositionEnum.TopLeft or ScreenPositionEnum.BottomLeft => extents.X + xDistanceFromBorder,
            ScreenPositionEnum.TopRight or ScreenPositionEnum.BottomRight => Screen.Width - xDistanceFromBorder - extents.X,
            _ => Screen.Width / 2f,
        };
        if (absolutePosition is ScreenPositionEnum.TopLeft or ScreenPositionEnum.TopRight or ScreenPositionEnum.TopCenter)
            return new(x, Screen.Height - yDistanceFromBorder - extents.Y);
        float limit = useTrayAsBottomLimit && TrayTop is { } tray ? CameraManager.Instance.MainCamera.WorldToScreen(tray.Position).Y : 0f;
        return new(x, extents.Y + yDistanceFromBorder + limit);
    }
}
