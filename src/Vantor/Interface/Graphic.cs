namespace Vantor;

/// <summary>Something to be seen on a canvas.</summary>
public abstract class Graphic : InterfacePart
{
    private Color m_Tint = Color.White;
    private Color m_FadeFrom;
    private Color m_FadeTo;
    private float m_FadeSeconds;
    private float m_FadeElapsed;
    private bool m_IsFading;
    private bool m_IsFadeUnscaled;

    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Off: touches go through it.</summary>
    [Authored] public bool IsHitTarget { get; set; } = true;

    [Authored] public Material? Material { get; set; }

    /// <summary>Multiplies the colour; states of controls show by it.</summary>
    public Color Tint => m_Tint;

    /// <summary>Fades the tint to another one; a fade that runs already ends where it is. 0 seconds: at once.</summary>
    /// <param name="withAlpha">Off: the tint keeps its alpha.</param>
    public void CrossFade(Color tint, float seconds, bool isUnscaled = true, bool withAlpha = true)
    {
        if (!withAlpha)
            tint = tint.WithAlpha(m_Tint.A);
        m_IsFading = seconds > 0f && tint != m_Tint && IsAttached && IsRunning;
        (m_FadeFrom, m_FadeTo, m_FadeSeconds, m_FadeElapsed, m_IsFadeUnscaled) = (m_Tint, tint, seconds, 0f, isUnscaled);
        if (!m_IsFading)
            m_Tint = tint;
    }

    // nobody sees the rest of it, and what is shown again later should not begin in between
    protected internal override void OnDisable() => EndFade();

    internal void StepFade()
    {
        if (!m_IsFading)
            return;
        m_FadeElapsed += m_IsFadeUnscaled ? Time.UnscaledDelta : Time.Delta;
        if (m_FadeElapsed >= m_FadeSeconds)
            EndFade();
        else
            m_Tint = Color.Lerp(m_FadeFrom, m_FadeTo, m_FadeElapsed / m_FadeSeconds);
    }

    /// <param name="tint">Of the canvas groups above.</param>
    internal abstract void Draw(in DrawContext context, Color tint);

    private void EndFade()
    {
        if (m_IsFading)
            m_Tint = m_FadeTo;
        m_IsFading = false;
    }
}
