namespace Vantor;

/// <summary>An upright box in space; the smallest one around a drawn or touchable thing.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Size)
{
    public Vector3 Extents => Size / 2f;
    public Vector3 Min => Center - Size / 2f;
    public Vector3 Max => Center + Size / 2f;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) / 2f, max - min);

    /// <summary>The smallest box around both.</summary>
    public Bounds Include(Bounds other) => FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public Bounds Include(Vector3 point) => FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    /// <summary>From an object's own space; the box stays upright.</summary>
    internal Bounds ToWorld(in Matrix4x4 localToWorld)
    {
        var m = localToWorld;
        return new(Vector3.Transform(Center, m), new(
            Math.Abs(m.M11 * Size.X) + Math.Abs(m.M21 * Size.Y) + Math.Abs(m.M31 * Size.Z),
            Math.Abs(m.M12 * Size.X) + Math.Abs(m.M22 * Size.Y) + Math.Abs(m.M32 * Size.Z),
            Math.Abs(m.M13 * Size.X) + Math.Abs(m.M23 * Size.Y) + Math.Abs(m.M33 * Size.Z)));
    }
}
