namespace Game;

/// <summary>The ball rolls away and back, the tail wags, and the kitten ducks when the ball comes home. All fades in and out.</summary>
public sealed class LoadingKitten : LoadingAnimation
{
    private const float ROLL_SECONDS = 1.8f;
    private const float ROLL_DISTANCE = 110f;
    private const float ROLL_ANGLE = 122f;
    private const float FADE_SECONDS = 0.2f;
    private const float CYCLE_SECONDS = 0.5f;

    [Authored] public Transform? m_Ball;
    [Authored] public Transform? m_BallShadow;
    [Authored] public Transform? m_Tail;
    [Authored] public Transform? m_Kitten;

    private readonly List<SpriteRenderer> m_Pictures = [];
    private readonly List<TextMesh> m_Texts = [];
    private Vector3 m_BallHome;
    private Vector3 m_BallShadowHome;
    private float m_Time;
    private float m_Alpha = 1f;
    private float m_WantedAlpha = 1f;

    protected override void OnCreate()
    {
        Owner.GetAllInChildren(m_Pictures, includeInactive: true);
        Owner.GetAllInChildren(m_Texts, includeInactive: true);
        m_BallHome = m_Ball!.LocalPosition;
        m_BallShadowHome = m_BallShadow!.LocalPosition;
    }

    protected override void OnUpdate()
    {
        m_Time += Time.Delta;
        float away = 0.5f - 0.5f * MathF.Cos(MathF.Tau * m_Time / ROLL_SECONDS);
        m_Ball!.LocalPosition = m_BallHome + new Vector3(ROLL_DISTANCE * away, 0f, 0f);
        m_Ball.LocalEulerAngles = new(0f, 0f, -ROLL_ANGLE * away);
        m_BallShadow!.LocalPosition = m_BallShadowHome + new Vector3(ROLL_DISTANCE * away, 0f, 0f);
        m_Tail!.LocalEulerAngles = new(0f, 0f, 10f * MathF.Sin(MathF.Tau * m_Time / 0.9f));
        m_Kitten!.LocalScale = new(1f, 1f - 0.03f * Math.Max(1f - 5f * away, 0f), 1f);

        if (m_Alpha != m_WantedAlpha)
            Fade(m_Alpha + Math.Clamp(m_WantedAlpha - m_Alpha, -Time.Delta / FADE_SECONDS, Time.Delta / FADE_SECONDS));
    }

    public override float Play(string movement)
    {
        if (movement == "Start")
        {
            m_Time = 0f;
            Fade(0f);
            m_WantedAlpha = 1f;
            return FADE_SECONDS;
        }
        if (movement == "End")
        {
            m_WantedAlpha = 0f;
            return FADE_SECONDS;
        }
        return movement == "Cycle" ? CYCLE_SECONDS : 0f;
    }

    private void Fade(float alpha)
    {
        m_Alpha = alpha;
        foreach (var picture in m_Pictures)
            picture.Color = picture.Color.WithAlpha(alpha);
        foreach (var text in m_Texts)
            text.Color = text.Color.WithAlpha(alpha);
    }
}
