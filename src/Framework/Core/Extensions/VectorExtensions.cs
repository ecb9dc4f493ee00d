namespace KorvoStudios.Extensions;

public static class VectorExtensions
{
    public static Vector3 Mul(this Vector3 self, Vector3 other) => self * other;
    public static Vector2 Mul(this Vector2 self, Vector2 other) => self * other;
    public static Vector3 Div(this Vector3 self, Vector3 other) => self / other;
    public static Vector2 Div(this Vector2 self, Vector2 other) => self / other;
}
