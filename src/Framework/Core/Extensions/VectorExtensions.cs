using System.Globalization;

namespace KorvoStudios.Extensions;

public static class VectorExtensions
{
    private const float SHORTEST_DIRECTION = 0.00001f;

    public static Vector3 Mul(this Vector3 self, Vector3 other) => self * other;
    public static Vector2 Mul(this Vector2 self, Vector2 other) => self * other;
    public static Vector3 Div(this Vector3 self, Vector3 other) => self / other;
    public static Vector2 Div(this Vector2 self, Vector2 other) => self / other;

    /// <summary>Of length 1; zero for a vector that is too short to have a direction.</summary>
    public static Vector3 Normalized(this Vector3 self) => self.Length() is > SHORTEST_DIRECTION and var length ? self / length : Vector3.Zero;

    /// <inheritdoc cref="Normalized(Vector3)"/>
    public static Vector2 Normalized(this Vector2 self) => self.Length() is > SHORTEST_DIRECTION and var length ? self / length : Vector2.Zero;

    /// <summary>At most a right angle apart; zero goes every way.</summary>
    public static bool IsSameDirection(this Vector3 self, Vector3 other) => Vector3.Dot(self.Normalized(), other.Normalized()) >= 0f;

    /// <inheritdoc cref="IsSameDirection(Vector3, Vector3)"/>
    public static bool IsSameDirection(this Vector2 self, Vector2 other) => Vector2.Dot(self.Normalized(), other.Normalized()) >= 0f;

    public static bool IsNaN(this Vector2 self) => float.IsNaN(self.X) || float.IsNaN(self.Y);
    public static bool IsNaN(this Vector3 self) => float.IsNaN(self.X) || float.IsNaN(self.Y) || float.IsNaN(self.Z);
    public static bool IsInfinity(this Vector2 self) => float.IsInfinity(self.X) || float.IsInfinity(self.Y);
    public static bool IsInfinity(this Vector3 self) => float.IsInfinity(self.X) || float.IsInfinity(self.Y) || float.IsInfinity(self.Z);

    public static string ToInvariantString(this Vector2 self) => string.Create(CultureInfo.InvariantCulture, $"({self.X}, {self.Y})");
    public static string ToInvariantString(this Vector3 self) => string.Create(CultureInfo.InvariantCulture, $"({self.X}, {self.Y}, {self.Z})");

    /// <summary>Reads "(1.5, -2, 3)", and of more numbers the first three. Zero, with a warning, for any other text.</summary>
    /// <param name="self">Only chooses the kind of the result.</param>
    public static Vector3 Parse(this Vector3 self, string vectorString)
    {
        if (WithoutParentheses(vectorString).Split(',') is [var x, var y, var z, ..] && Read(x, out self.X) && Read(y, out self.Y) && Read(z, out self.Z))
            return self;
        Dekorvo.LogWarning("Cannot parse vectorString: " + vectorString);
        return Vector3.Zero;

        static bool Read(string text, out float number) => float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out number);
    }

    /// <summary>Reads "(4, 5)". Zero, with a warning, for any other text.</summary>
    /// <param name="self">Only chooses the kind of the result.</param>
    public static IntVector2 Parse(this IntVector2 self, string vectorString)
    {
        string numbers = WithoutParentheses(vectorString);
        if (numbers.Split(',') is [var first, var second] && int.TryParse(first, out int x) && int.TryParse(second, out int y))
            return new(x, y);
        Dekorvo.LogWarning("Cannot parse vectorString: " + numbers);
        return default;
    }

    private static string WithoutParentheses(string text) => text.Replace("(", "").Replace(")", "");
}

public static class QuaternionExtensions
{
    /// <summary>Whether it can be a rotation: it has numbers, and not only zeros.</summary>
    public static bool IsValid(this Quaternion quaternion)
        => !float.IsNaN(quaternion.X + quaternion.Y + quaternion.Z + quaternion.W) && quaternion != Quaternion.Zero;
}
