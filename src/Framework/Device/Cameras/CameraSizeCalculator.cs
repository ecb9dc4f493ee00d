/*
 * Fits cameras to the screen within two limits of width by height. CalculateAspect reads the
 * limits from the content and stores aspect, viewport and perhaps an orthographic size;
 * ApplyAspect copies these to a camera, so it has to come second, and again for each camera after
 * the screen changes.
 */
namespace Framework;

/// <summary>The screen shapes that the cameras keep within; outside of them bars appear.</summary>
public sealed class CameraAspect : SettingsAsset
{
    public const float DEFAULT_CAMERA_WIDTH = 768f;

    public bool m_ChangeOrthographicSize = true;

    /// <summary>A screen size whose width by height is one limit.</summary>
    public Vector2 m_ScreenSizeTallest = Vector2.One;
    public Vector2 m_ScreenSizeWidest = Vector2.One;
    public eDimension m_FitTo = eDimension.WIDTH;
    public float m_FixedCameraWidth = DEFAULT_CAMERA_WIDTH;

    public enum eDimension
    {
        WIDTH,
        HEIGHT,
    }

    public eDimension FitTo => m_FitTo;

    public float FixedCameraWidth => m_FixedCameraWidth;

    public bool ChangeOrthographicSize => m_ChangeOrthographicSize;

    /// <summary>
    /// Sorted here, so it doesn't matter which of the two sizes is the wider one. Left at 1 by 1,
    /// both limits are 1.
    /// </summary>
    public (float Minimum, float Maximum) Get()
    {
        float a = m_ScreenSizeTallest.X / m_ScreenSizeTallest.Y, b = m_ScreenSizeWidest.X / m_ScreenSizeWidest.Y;
        return (Math.Min(a, b), Math.Max(a, b));
    }
}

/// <summary>Gives cameras the one aspect that suits the screen. Without limits in the content it leaves them alone.</summary>
public sealed class CameraSizeCalculator
{
    public const string CAMERA_ASPECT_PATH = "Prefabs/Cameras/CameraAspect";

    private CameraAspect? m_AspectLimits;
    private float? m_OrthographicSize;
    private float m_AspectRatio;
    private Rect m_ViewPort;

    public void CalculateAspect()
    {
        m_AspectLimits ??= Resources.Load<CameraAspect>(CAMERA_ASPECT_PATH);
        // The overload only sets a size and never clears it; without this, one from an earlier
        // screen shape would still be applied.
        m_OrthographicSize = null;
        if (m_AspectLimits != null)
            CalculateAspect(m_AspectLimits, new Vector2(Screen.Width, Screen.Height));
    }

    public void ApplyAspect(Camera camera)
    {
        if (m_AspectLimits == null)
            return;
        if (m_OrthographicSize is { } size)
            camera.OrthographicSize = size;
        camera.Aspect = m_AspectRatio;
        camera.Viewport = m_ViewPort;
    }

    internal (float AspectRatio, Rect ViewPort, float? OrthographicSize) CalculateAspect(CameraAspect limits, Vector2 screen)
    {
        float shape = screen.X / screen.Y;
        var (minimum, maximum) = limits.Get();
        bool isFitByHeight;
        // Within the limits both modes fill the screen, but only WIDTH then goes on to the branch
        // that may set an orthographic size.
        if (limits.FitTo == CameraAspect.eDimension.WIDTH)
        {
            isFitByHeight = shape <= maximum;
            m_AspectRatio = isFitByHeight ? Math.Max(shape, minimum) : maximum;
        }
        else
        {
            isFitByHeight = shape < minimum;
            m_AspectRatio = isFitByHeight ? minimum : Math.Min(shape, maximum);
        }

        if (isFitByHeight)
        {
            // With WIDTH and limits 4:3 and 16:9, a 1000 by 1000 screen gets aspect 1.333 and
            // height 0.75, with bars of 0.125 above and below; a fixed width of 768 gives size
            // 288.
            float height = screen.X / m_AspectRatio / screen.Y;
            m_ViewPort = new Rect(0f, (1f - height) * 0.5f, 1f, height);
            if (limits.ChangeOrthographicSize)
                m_OrthographicSize = limits.FixedCameraWidth / m_AspectRatio * 0.5f;
        }
        else
        {
            float width = m_AspectRatio * screen.Y / screen.X;
            m_ViewPort = new Rect((1f - width) * 0.5f, 0f, width, 1f);
        }
        return (m_AspectRatio, m_ViewPort, m_OrthographicSize);
    }
}
