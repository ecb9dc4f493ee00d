/*
 * Works out the screen pixel for the middle of an object that is to stand at an edge or corner.
 * Each subclass pairs a horizontal with a vertical helper of the base class, and the helpers read
 * the distances from the owning AbsolutePositioning at every call, so changes there count the next
 * time. Pixels are counted from the lower left corner.
 */
namespace Framework;

/// <summary>An edge or a corner of the screen. It answers the pixel where the middle of an object of some half size goes.</summary>
public abstract class ScreenPosition(AbsolutePositioning owner)
{
    protected readonly AbsolutePositioning m_AbsolutePositioning = owner;

    public Vector2 GetAbsolutePosition(Vector2 objectExtentsInScreenPixel) => GetAbsolutePosition(objectExtentsInScreenPixel, ScreenFacts.Real);

    /// <summary>
    /// The extents are half the object's size in pixels, since the answer is its middle and not its
    /// border.
    /// </summary>
    public abstract Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen);

    protected float Left(Vector2 extents) => extents.X + m_AbsolutePositioning.xDistanceFromBorder;

    /// <summary>
    /// Mirrors Left: with a width of 1000, a half size of 50 and a distance of 10, Left gives 60
    /// and this 940.
    /// </summary>
    protected float Right(Vector2 extents, ScreenFacts screen) => screen.Width - Left(extents);

    protected float Top(Vector2 extents, ScreenFacts screen) => screen.Height - m_AbsolutePositioning.yDistanceFromBorder - extents.Y;

    protected float Bottom(Vector2 extents)
    {
        // The tray raises the lower limit from pixel 0 to its own height as the main camera shows
        // it. Without a tray the limit stays 0.
        float limit = m_AbsolutePositioning.useTrayAsBottomLimit && AbsolutePositioning.TrayTop is { } tray
            ? CameraManager.Instance.MainCamera.WorldToScreen(tray.Position).Y
            : 0f;
        return extents.Y + m_AbsolutePositioning.yDistanceFromBorder + limit;
    }
}

public sealed class TopLeft(AbsolutePositioning owner) : ScreenPosition(owner)
{
    public override Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen) => new(Left(extents), Top(extents, screen));
}

public sealed class TopRight(AbsolutePositioning owner) : ScreenPosition(owner)
{
    public override Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen) => new(Right(extents, screen), Top(extents, screen));
}

public sealed class TopCenter(AbsolutePositioning owner) : ScreenPosition(owner)
{
    /// <summary>
    /// Centred, so neither the horizontal distance nor the object's width counts.
    /// </summary>
    public override Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen) => new(screen.Width / 2f, Top(extents, screen));
}

public sealed class BottomLeft(AbsolutePositioning owner) : ScreenPosition(owner)
{
    public override Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen) => new(Left(extents), Bottom(extents));
}

public sealed class BottomRight(AbsolutePositioning owner) : ScreenPosition(owner)
{
    public override Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen) => new(Right(extents, screen), Bottom(extents));
}

public sealed class BottomCenter(AbsolutePositioning owner) : ScreenPosition(owner)
{
    public override Vector2 GetAbsolutePosition(Vector2 extents, ScreenFacts screen) => new(screen.Width / 2f, Bottom(extents));
}
