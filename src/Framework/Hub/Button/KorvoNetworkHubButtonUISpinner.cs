namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>The button seems to turn over, and has the next icon on its back.</summary>
public class KorvoNetworkHubButtonUISpinner : KorvoNetworkHubButtonUIEffect
{
    /// <summary>Its scale when it is seen from the edge.</summary>
    [Authored] public float m_SpinScaleThreshold = 0.15f;

    /// <summary>Of each movement, in seconds.</summary>
    [Authored] public float m_Duration = 0.1f;

    protected Vector3 m_OriginalScale;
    protected Vector3 m_TragetScale;
    protected bool m_IsSpinning;

    // not at its start: a button without icons is stopped before that, and would be left without any size
    protected override void OnCreate()
    {
        base.OnCreate();
        m_OriginalScale = Transform.LocalScale;
    }

    protected override void OnStart() => m_OriginalScale = Transform.LocalScale;

    public override void StartEffect()
    {
        ScaleTo(m_OriginalScale with { X = m_SpinScaleThreshold }, () =>
        {
            ChangeIcon();
            ScaleTo(m_OriginalScale);
        });
        m_IsSpinning = true;
    }

    public override void StopEffect(bool stopAnimation)
    {
        Transform.LocalScale = m_OriginalScale;
        m_IsSpinning = false;
    }

    /// <summary>Once a spin.</summary>
    public override bool CanSwitchIcon()
    {
        if (!m_IsSpinning || Transform.LocalScale.X > m_SpinScaleThreshold)
            return false;
        m_IsSpinning = false;
        return true;
    }

    protected void ScaleTo(Vector3 scale, Action? then = null)
    {
        KillTween();
        m_TragetScale = scale;
        m_CurrentTween = Tweens.Start(Transform.LocalScale, m_TragetScale, m_Duration, value => Transform.LocalScale = value, completed: then, owner: this);
        m_CurrentTween.UsesUnscaledTime = UseUnscaledTime;
    }
}

/// <summary>The button shrinks, and pops up again with the next icon.</summary>
public sealed class KorvoNetworkHubButtonUIPunchScale : KorvoNetworkHubButtonUISpinner
{
    /// <summary>By how much it overshoots.</summary>
    [Authored] public float m_MaxScaleUp = 0.3f;

    /// <summary>Not read: every movement takes the same time.</summary>
    [Authored] public float m_MaxScaleUpDuration = 0.2f;

    public override void StartEffect()
    {
        ScaleTo(new(m_SpinScaleThreshold), () =>
        {
            ScaleTo(m_OriginalScale + new Vector3(m_MaxScaleUp), () => ScaleTo(m_OriginalScale));
            ChangeIcon();
        });
        m_IsSpinning = true;
    }
}
