/*
 * Begin starts a countdown of a quarter second, and OnUpdate turns what is left of it into half a
 * sine wave, up and back down.
 */
namespace Framework;

/// <summary>Lets its object make a little jump for joy.</summary>
public sealed class Hop : Component
{
    private const float SECONDS = 0.25f;
    private const float HEIGHT = 6f;

    private float m_SecondsLeft;
    private float m_Height;

    protected override void OnUpdate()
    {
        if (m_SecondsLeft <= 0f)
            return;
        m_SecondsLeft = Math.Max(m_SecondsLeft - Time.Delta, 0f);
        Rise(HEIGHT * MathF.Sin(MathF.PI * m_SecondsLeft / SECONDS));
    }

    public void Begin() => m_SecondsLeft = SECONDS;

    private void Rise(float height)
    {
        // Only the change since the last frame is added, so movement from elsewhere is kept.
        Transform.LocalPosition += new Vector3(0f, height - m_Height, 0f);
        m_Height = height;
    }
}
