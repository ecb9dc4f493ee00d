namespace Game;

/// <summary>
/// What is seen of a sticker, and the outline by which it is touched. It lies inside the object that is moved and saved, so that
/// its little motions leave no trace in a creation.
/// </summary>
[Requires(typeof(SpriteRenderer))]
[Requires(typeof(PolygonCollider))]
public sealed class StickerPicture : Component
{
    private const float SECONDS_OF_BOUNCE = 0.3f;

    /// <summary>For this last part of its time it is beyond its size.</summary>
    private const float OVERSHOOT = 0.65f;
    private const float SECONDS_OF_SHAKE = 0.45f;
    private const float SHAKE_DEGREES = 7f;

    private float m_FirstSize = 1f;
    private float m_BounceLeft;
    private float m_ShakeLeft;

    [Authored] public string Path { get; init; } = "";

    protected override void OnCreate()
    {
        var sprite = Get<SpriteRenderer>()!.Sprite = Resources.Load<Sprite>(Path);
        Get<PolygonCollider>()!.Points = sprite?.Outline ?? [];
        Enabled = false;
    }

    protected override void OnUpdate()
    {
        m_BounceLeft = Math.Max(m_BounceLeft - Time.Delta, 0f);
        m_ShakeLeft = Math.Max(m_ShakeLeft - Time.Delta, 0f);
        Show();
    }

    /// <summary>Springs from that size to its own.</summary>
    public void Bounce(float firstSize)
    {
        (m_FirstSize, m_BounceLeft) = (firstSize, SECONDS_OF_BOUNCE);
        Show();
    }

    /// <summary>As one shakes one's head.</summary>
    public void Shake()
    {
        m_ShakeLeft = SECONDS_OF_SHAKE;
        Show();
    }

    private void Show()
    {
        float bounce = m_BounceLeft / SECONDS_OF_BOUNCE, shake = m_ShakeLeft / SECONDS_OF_SHAKE;
        float size = 1f + (m_FirstSize - 1f) * bounce * bounce * (bounce - OVERSHOOT) / (1f - OVERSHOOT);
        Transform.LocalScale = new(size, size, 1f);
        Transform.LocalEulerAngles = new(0f, 0f, SHAKE_DEGREES * shake * MathF.Sin(3f * MathF.Tau * shake));
        Enabled = bounce > 0f || shake > 0f;
    }
}
