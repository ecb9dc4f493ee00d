namespace Vantor;

public enum ClearMode
{
    /// <summary>The whole viewport takes <see cref="Camera.ClearColor"/> first.</summary>
    SolidColor,

    /// <summary>Draws over what earlier cameras drew.</summary>
    DepthOnly,
}

/// <summary>
/// Looks along z at what lies at its own depth or farther. Screen points are pixels from the lower left of the
/// 768 × 1024 screen (or of the target texture) with the distance from the camera as z; viewport points run from
/// 0 to 1 across the camera's own rectangle.
/// </summary>
public sealed class Camera : Component
{
    [Authored] private float m_Aspect;

    /// <summary>Half the height that is seen, in world units.</summary>
    [Authored] public float OrthographicSize { get; set; } = ScreenFit.HEIGHT / 2f;

    /// <summary>The part of the screen that it fills, 0 to 1.</summary>
    [Authored] public Rect Viewport { get; set; } = new(0f, 0f, 1f, 1f);

    /// <summary>Cameras with a lower order draw first.</summary>
    [Authored] public float Order { get; set; }

    /// <summary>One bit a layer; see <see cref="Layers.Mask"/>.</summary>
    [Authored] public int LayerMask { get; set; } = Layers.ALL;

    [Authored] public ClearMode ClearMode { get; set; }

    [Authored] public Color ClearColor { get; set; } = Color.Black;

    /// <summary>Draws into this texture, each frame before the screen is drawn. None: on the screen.</summary>
    [Authored] public Texture? TargetTexture { get; set; }

    /// <summary>Width by height of what is seen: that of <see cref="PixelRect"/> unless it was set.</summary>
    public float Aspect
    {
        get => m_Aspect > 0f ? m_Aspect : PixelRect.Width / PixelRect.Height;
        set => m_Aspect = value;
    }

    public Rect PixelRect
    {
        get
        {
            var size = TargetTexture?.Size ?? new(ScreenFit.WIDTH, ScreenFit.HEIGHT);
            return new(Viewport.X * size.X, Viewport.Y * size.Y, Viewport.Width * size.X, Viewport.Height * size.Y);
        }
    }

    /// <summary>The active camera whose object is tagged "MainCamera".</summary>
    public static Camera? Main => SceneObject.FindWithTag("MainCamera")?.Get<Camera>();

    public int PixelWidth => (int)MathF.Round(PixelRect.Width);
    public int PixelHeight => (int)MathF.Round(PixelRect.Height);

    internal List<CameraPlane> Planes { get; } = [];

    internal Matrix3x2 WorldToPixels
    {
        get
        {
            var pixels = PixelRect;
            var position = Transform.Position;
            var view = Matrix3x2.CreateTranslation(-position.X, -position.Y);
            if (Transform.EulerAngles.Z is not 0f and var turn)
                view *= Matrix3x2.CreateRotation(-float.DegreesToRadians(turn));
            return view * Matrix3x2.CreateScale(pixels.Width / (2f * OrthographicSize * Aspect), pixels.Height / (2f * OrthographicSize))
                * Matrix3x2.CreateTranslation(pixels.Center);
        }
    }

    /// <summary>Draws once, now, into <see cref="TargetTexture"/>; also while the camera is switched off.</summary>
    public void Render()
        => Painter.DrawOnce(this, TargetTexture ?? throw new InvalidOperationException($"Camera '{Name}' has no texture to draw into: set TargetTexture first."));

    /// <summary>
    /// What it sees now, on black; also while it is switched off. That takes no time: the pixels are made when they are needed,
    /// for <see cref="Texture.ToPngInBackground"/> on another thread. Only for an <see cref="AfterEffect"/> are they made at once.
    /// </summary>
    /// <param name="area">In the camera's pixels.</param>
    /// <param name="density">The picture's pixels for each of those.</param>
    public Texture Record(Rect area, int density) => new(Painter.Record(this, area, density));

    public Vector3 WorldToScreen(Vector3 world)
        => new(Vector2.Transform(new(world.X, world.Y), WorldToPixels), world.Z - Transform.Position.Z);

    public Vector3 ScreenToWorld(Vector3 screen)
    {
        Matrix3x2.Invert(WorldToPixels, out var pixelsToWorld);
        return new(Vector2.Transform(new(screen.X, screen.Y), pixelsToWorld), screen.Z + Transform.Position.Z);
    }

    public Vector3 ScreenToViewport(Vector3 screen)
    {
        var pixels = PixelRect;
        return new((screen.X - pixels.X) / pixels.Width, (screen.Y - pixels.Y) / pixels.Height, screen.Z);
    }

    public Vector3 ViewportToScreen(Vector3 viewport)
    {
        var pixels = PixelRect;
        return new(pixels.X + viewport.X * pixels.Width, pixels.Y + viewport.Y * pixels.Height, viewport.Z);
    }

    public Vector3 ViewportToWorld(Vector3 viewport) => ScreenToWorld(ViewportToScreen(viewport));
}
