namespace Framework;

public sealed partial class InterpolationAnimation
{
    public enum EaseInOutType
    {
        Linear = 0,

        /// <summary>Starts and ends softly.</summary>
        Quad = 1,

        /// <summary>Starts softly.</summary>
        Expo = 2,

        /// <summary>Starts very softly.</summary>
        Cubique = 3,

        /// <summary>Ends softly.</summary>
        QuadEaseOut = 4,
    }

    /// <summary>How far a thing has come along its way, 0 to 1, when its time runs from start to end.</summary>
    public static float GetInterpolationRatio(float startValue, float endValue, float currentValue, EaseInOutType type)
    {
        float length = Math.Max(endValue, startValue) - startValue;
        float t = length > 0f ? Math.Clamp((currentValue - startValue) / length, 0f, 1f) : 1f;
        float ratio = type switch
        {
            EaseInOutType.Quad => 0.5f - 0.5f * MathF.Cos(MathF.PI * t),
            EaseInOutType.Expo => t * t,
            EaseInOutType.Cubique => t * t * t,
            EaseInOutType.QuadEaseOut => 2f * t - t * t,
            _ => t,
        };
        return Math.Clamp(ratio, 0f, 1f);
    }

    public static float GetInterpolationFloat(float oldValue, float newValue, float ratio)
        => oldValue + (newValue - oldValue) * Math.Clamp(ratio, 0f, 1f);

    public static Vector3 GetInterpolationVector3(Vector3 oldValue, Vector3 newValue, float ratio)
        => Vector3.Lerp(oldValue, newValue, Math.Clamp(ratio, 0f, 1f));

    /// <summary>Brings an angle that is off by less than one turn into 0 to 360.</summary>
    public static float GetUniversalAngle(float currentAngle)
        => currentAngle < 0f ? currentAngle + 360f : currentAngle > 360f ? currentAngle - 360f : currentAngle;

    public static Vector3 GetUniversalAngles(Vector3 currentAngle)
        => new(GetUniversalAngle(currentAngle.X), GetUniversalAngle(currentAngle.Y), GetUniversalAngle(currentAngle.Z));

    /// <summary>The same direction as the current angle, written so that the way to the other one is short.</summary>
    public static float GetUniversalAngle(float currentAngle, float otherAngle)
    {
        float angle = GetUniversalAngle(currentAngle);
        if (MathF.Abs(angle - otherAngle) <= 180f || angle == 180f)
            return angle;
        return angle > 180f ? angle - 360f : angle + 360f;
    }

    public static Vector3 GetUniversalAngles(Vector3 currentAngle, Vector3 otherAngle)
        => new(GetUniversalAngle(currentAngle.X, otherAngle.X), GetUniversalAngle(currentAngle.Y, otherAngle.Y),
            GetUniversalAngle(currentAngle.Z, otherAngle.Z));
}
