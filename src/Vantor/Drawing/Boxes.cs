namespace Vantor;

/// <summary>Boxes of an object's own space, as they stand in the world.</summary>
internal static class Boxes
{
    public static Bounds ToWorld(this in Rect shape, in Matrix4x4 localToWorld)
        => new Bounds(new(shape.Center, 0f), new(shape.Size, 0f)).ToWorld(localToWorld);

    public static Bounds ToWorld(this in Bounds box, in Matrix4x4 localToWorld)
    {
        var (m, size) = (localToWorld, box.Size);
        return new(Vector3.Transform(box.Center, m), new(
            Math.Abs(m.M11 * size.X) + Math.Abs(m.M21 * size.Y) + Math.Abs(m.M31 * size.Z),
            Math.Abs(m.M12 * size.X) + Math.Abs(m.M22 * size.Y) + Math.Abs(m.M32 * size.Z),
            Math.Abs(m.M13 * size.X) + Math.Abs(m.M23 * size.Y) + Math.Abs(m.M33 * size.Z)));
    }
}
