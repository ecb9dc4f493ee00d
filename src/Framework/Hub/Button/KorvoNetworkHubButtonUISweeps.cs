using System.Collections;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>
/// Light that passes over the icon. The icon changes under it, once a sweep: in the first frame that has reached the moment,
/// however slow or fast the frames are.
/// </summary>
public abstract class KorvoNetworkHubButtonUISweep : KorvoNetworkHubButtonUIEffect
{
    [Authored] public Renderer? m_Renderer;
    [Authored] public float m_ShiningTime = 0.5f;

    protected float m_ShineLerp;

    private bool m_IsSwitchDue;

    /// <summary>From which value of the sweep on the icon may change.</summary>
    protected abstract float SwitchAt { get; }

    public override bool CanSwitchIcon() => m_IsSwitchDue && m_ShineLerp >= SwitchAt;

    public override void ChangeIcon()
    {
        if (!CanSwitchIcon())
            return;
        base.ChangeIcon();
        m_IsSwitchDue = false;
    }

    /// <summary>Shows that value of the sweep; 0 is no light.</summary>
    protected abstract void Light(Material material, float value);

    protected IEnumerator Sweep(Material material, float end)
    {
        bool isRealtime = UseUnscaledTime;
        m_IsSwitchDue = true;
        for (float time = 0f; time <= m_ShiningTime;)
        {
            time += isRealtime ? Time.UnscaledDelta : Time.Delta;
            Light(material, m_ShineLerp = time < m_ShiningTime ? end * time / m_ShiningTime : end);
            ChangeIcon();
            yield return null;
        }
        Light(material, m_ShineLerp = 0f);
    }
}

/// <summary>A band of light from left to right.</summary>
public sealed class KorvoNetworkHubButtonUIShine : KorvoNetworkHubButtonUISweep
{
    public const string SHINE_LOCATION = "_ShineLocation";
    public const float INITIAL_SHINE_LOCATION = 0f;
    public const float END_SHINE_LOCATION = 2f;

    /// <summary>Between these two the band crosses the icon's middle.</summary>
    public const float SHINE_LERP_START_THRESHOLD = 1.1f;
    public const float SHINE_LERP_END_THRESHOLD = 1.2f;

    // the engine has a band of this width in the middle at 0.8, and has it gone at 1.4
    private const float BAND_WIDTH = 0.28f;
    private const float TO_ENGINE = 0.7f;

    private bool m_IsShinning;
    private bool m_IsSweepDue;

    protected override float SwitchAt => SHINE_LERP_START_THRESHOLD;

    public override void StartEffect() => StartShine();

    protected override void Light(Material material, float value)
    {
        material.SetFloat("_ShineWidth", BAND_WIDTH);
        material.SetFloat(SHINE_LOCATION, value * TO_ENGINE);
    }

    private void StartShine()
    {
        // an icon that only passes by asks while the band is still on its way: unheard, it would stay for good
        m_IsSweepDue = true;
        if (!m_IsShinning && m_Renderer is not null)
            StartRoutine(Shine(m_Renderer.Material));
    }

    private IEnumerator Shine(Material material)
    {
        try
        {
            for (m_IsShinning = true; m_IsSweepDue;)
            {
                m_IsSweepDue = false;
                yield return Sweep(material, END_SHINE_LOCATION);
            }
        }
        finally
        {
            m_IsShinning = false;
        }
    }
}

/// <summary>The icon lights up amid sparkles.</summary>
public sealed class KorvoNetworkHubButtonUISparkle : KorvoNetworkHubButtonUISweep
{
    private const float BRIGHTEST = 0.7f;

    [Authored] public ParticleSystem? m_SparkleParticleSystem;

    protected override float SwitchAt => 0.6f;

    public override void StartEffect()
    {
        StopAllRoutines();
        if (m_Renderer is not null)
            StartRoutine(Sweep(m_Renderer.Material, BRIGHTEST));
    }

    protected override void Light(Material material, float value)
    {
        material.SetFloat("_FlashAmount", value);
        if (value == 0f)
            m_SparkleParticleSystem?.Stop();
        else if (m_SparkleParticleSystem is { IsEmitting: false })
            m_SparkleParticleSystem.Play();
    }
}
