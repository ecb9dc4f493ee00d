namespace Vantor;

/// <summary>Something to be seen on a canvas.</summary>
public abstract class Graphic : InterfacePart
{
    private Color m_Tint = Color.White;
    private Color m_FadeFrom;
    private float m_FadeStart;
    private float m_FadeSeconds;

    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Off: touches go through it.</summary>
    [Authored] public bool IsHitTarget { get; set; } = true;

    [Authored] public Material? Material { get; set; }

    /// <summary>Multiplies the colour; states of controls show by it.</summary>
    public Color Tint
    {
        get
        {
            if (m_FadeSeconds == 0f)
                return m_Tint;
            float part = (Time.UnscaledNow - m_FadeStart) / m_FadeSeconds;
            if (part < 1f)
                return Color.Lerp(m_FadeFrom, m_Tint, part);
            EndFade();
            return m_Tint;
        }
    }

    /// <summary>Fades the tint to another one in unscaled time; a fade that runs already ends where it is. 0 seconds: at once.</summary>
    public void CrossFade(Color tint, float seconds)
    {
        m_FadeFrom = Tint;
        m_Tint = tint;
        m_FadeStart = Time.UnscaledNow;
        m_FadeSeconds = IsAttached && IsRunning ? seconds : 0f;
    }

    // nobody sees the rest of it, and what is shown again later should not begin in between
    protected internal override void OnDisable() => EndFade();

    /// <param name="tint">Of the canvas groups above.</param>
    internal abstract void Draw(in DrawContext context, Color tint);

    private void EndFade() => m_FadeSeconds = 0f;
}
