/*
 * Weighs the control points by the Bernstein polynomials; the Vector2 overloads lift their points
 * to z = 0, run the Vector3 ones and drop z again.
 */
namespace KorvoStudios.Math;

/// <summary>Points of a curve from p0 (t = 0) to the last point (t = 1); beyond those it goes on.</summary>
public static class Bezier
{
    public static Vector3 Cubic(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        float u = 1f - t;
        // The weights add up to 1 for any t, so at 0.5 they are 1/8, 3/8, 3/8 and 1/8.
        return u * u * u * p0 + 3f * u * u * t * p1 + 3f * u * t * t * p2 + t * t * t * p3;
    }

    public static Vector3 Quadratic(float t, Vector3 p0, Vector3 p1, Vector3 p2)
    {
        float u = 1f - t;
        return u * u * p0 + 2f * u * t * p1 + t * t * p2;
    }

    public static Vector2 Cubic(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3)
        => Plane.ToVector2(Cubic(t, new Vector3(p0, 0f), new(p1, 0f), new(p2, 0f), new(p3, 0f)), PlaneType.XY);

    public static Vector2 Quadratic(float t, Vector2 p0, Vector2 p1, Vector2 p2)
        => Plane.ToVector2(Quadratic(t, new Vector3(p0, 0f), new(p1, 0f), new(p2, 0f)), PlaneType.XY);
}
