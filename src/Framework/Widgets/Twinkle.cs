namespace Framework;

/// <summary>Swells and shrinks without end, as a sparkle does.</summary>
public sealed class Twinkle : Component
{
    private const float SECONDS = 1.4f;
    private const float SMALLEST = 0.4f;

    /// <summary>So that neighbours don't twinkle together.</summary>
    [Authored] public float m_Delay;

    protected override void OnUpdate()
    {
        float part = 0.5f - 0.5f * MathF.Cos(MathF.Tau * (Time.Now + m_Delay) / SECONDS);
        float scale = SMALLEST + (1f - SMALLEST) * part;
        Transform.LocalScale = new(scale, scale, 1f);
    }
}
