/*
 * Drops the one axis the plane lacks: (1, 2, 3) on XZ gives (1, 3), and an undefined plane gives
 * zero.
 */
namespace KorvoStudios.Math;

public enum PlaneType { XY = 0, YZ = 1, XZ = 2 }

public static class Plane
{
    public static Vector2 ToVector2(Vector3 vertice, PlaneType planeType) => planeType switch
    {
        PlaneType.XY => new(vertice.X, vertice.Y),
        PlaneType.YZ => new(vertice.Y, vertice.Z),
        PlaneType.XZ => new(vertice.X, vertice.Z),
        _ => Vector2.Zero,
    };
}
