namespace Framework;

/// <summary>Sweeps a light over a picture every few seconds. Its material needs the shader <see cref="Shaders.SHINE"/>.</summary>
public sealed class UIShineEffect : Component
{
    private const float WAIT_SECONDS = 3f;
    private const float LAST_LOCATION = 1.5f;
    private const string LOCATION = "_ShineLocation";

    [Authored] public Renderer? m_Renderer;
    [Authored] public float m_ShiningTime = 0.5f;

    /// <summary>Where the light rests before the first sweep.</summary>
    [Authored] public float m_ShineLocation = 0.2f;
    [Authored] public float m_ShineWidth = 0.2f;

    private float m_Seconds;

    protected override void OnCreate()
    {
        m_Renderer?.OwnMaterial().SetFloat(LOCATION, m_ShineLocation);
        m_Renderer?.Material.SetFloat("_ShineWidth", m_ShineWidth);
    }

    protected override void OnUpdate()
    {
        m_Seconds += Time.Delta;
        if (m_Seconds <= WAIT_SECONDS)
            return;
        float part = Math.Min((m_Seconds - WAIT_SECONDS) / m_ShiningTime, 1f);
        m_Renderer?.Material.SetFloat(LOCATION, LAST_LOCATION * part);
        if (part >= 1f)
            m_Seconds = 0f;
    }
}
