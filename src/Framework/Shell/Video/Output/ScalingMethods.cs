/*
 * Works out a picture's size from its own size and that of the room. GetMethod picks the function
 * for an aspect setting, and VideoTarget.Resize applies it.
 */
namespace KorvoStudios.Videos.Utilities;

/// <summary>The size that a picture takes in a room of another shape.</summary>
public static class ScalingMethods
{
    public delegate Vector2 ScalingMethod(Vector2 source, Vector2 target);

    /// <summary>
    /// An unlisted value gives null, on which VideoTarget.Resize leaves the size alone.
    /// </summary>
    public static ScalingMethod? GetMethod(FilmAspect aspectRatio) => aspectRatio switch
    {
        FilmAspect.NoScaling => NoScaling,
        FilmAspect.FitVertically => FitVertically,
        FilmAspect.FitHorizontally => FitHorizontally,
        FilmAspect.FitInside => FitInside,
        FilmAspect.FitOutside => FitOutside,
        FilmAspect.Stretch => Stretch,
        _ => null,
    };

    public static Vector2 NoScaling(Vector2 source, Vector2 target) => source;

    /// <summary>
    /// Takes the full height and derives the width: 1920 by 1080 in a room 540 high becomes 960 by
    /// 540. The source's height must not be zero.
    /// </summary>
    public static Vector2 FitVertically(Vector2 source, Vector2 target) => target with { X = source.X * target.Y / source.Y };

    public static Vector2 FitHorizontally(Vector2 source, Vector2 target) => target with { Y = source.Y * target.X / source.X };

    /// <summary>
    /// The relatively wider source is bound by the width: 1920 by 1080 in 1000 by 1000 gives 1000
    /// by 562.5.
    /// </summary>
    public static Vector2 FitInside(Vector2 source, Vector2 target)
        => source.X / source.Y > target.X / target.Y ? FitHorizontally(source, target) : FitVertically(source, target);

    public static Vector2 FitOutside(Vector2 source, Vector2 target)
    {
        var (ofTarget, ofSource) = (GetAspectRatio(target), GetAspectRatio(source));
        // Covers the room and lets the excess stand over. For 1920 by 1080, a room of 900 by 900
        // gives 1600 by 900, and one of 2000 by 1000 gives 2000 by 1125.
        return target.Y * (ofTarget < ofSource ? new Vector2(ofSource, 1f) : new Vector2(ofTarget, ofTarget / ofSource));
    }

    public static Vector2 Stretch(Vector2 source, Vector2 target) => target;

    /// <summary>0 when a side is.</summary>
    public static float GetAspectRatio(Vector2 size) => size.X == 0f || size.Y == 0f ? 0f : size.X / size.Y;
}
