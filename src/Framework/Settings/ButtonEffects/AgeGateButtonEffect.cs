using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.ButtonEffects;

/// <summary>Does its work only after the gate has been passed.</summary>
public class AgeGateButtonEffect : KUIButtonEffect, ISettingsConfigurable
{
    [Authored] public string m_AgeGateFlowAction = AgeGateBuilder.DEFAULT_FLOW_ACTION;
    [Authored] public AgeGate.eChallengeType m_ChallengeType;
    [Authored] public bool m_ShowLeavingAgeGate = true;
    [Authored] public bool m_UseAgeGate = true;

    protected SettingsConfiguration? m_Configuration;

    public virtual SettingsConfiguration? Configuration
    {
        set
        {
            if (value is not null)
                (m_Configuration, m_AgeGateFlowAction) = (value, value.AgeGateFlowAction);
        }
    }

    /// <summary>What a release of its button does; also for a button that isn't of the kit.</summary>
    public virtual void Activate()
    {
        if (!ArePreconditionsSatisfied())
            return;
        if (!m_UseAgeGate)
        {
            OnAgeGateSuccess();
            return;
        }

        // always the usual gate: the other actions lead to questions that a child may answer
        var gate = new AgeGateBuilder { ChallengeType = m_ChallengeType, ShowLeavingAgeGate = m_ShowLeavingAgeGate };
        gate.Cancelled += OnAgeGateCancellation;
        gate.Failed += OnAgeGateFailure;
        gate.Succeeded += OnAgeGateSuccess;
        gate.ShowAgeGate();
    }

    protected override void OnButtonReleased(IKUIButton button)
    {
        base.OnButtonReleased(button);
        Activate();
    }

    protected override void OnConfigurationUpdated(KorvoUIConfiguration? configuration)
    {
        if (configuration?.ButtonEffectsSettings.GetValueOrDefault(m_ConfigID) is not { } settings)
            return;
        if (settings.FlowAction.Length > 0)
            m_AgeGateFlowAction = settings.FlowAction;
        settings.UseAgeGate(ref m_UseAgeGate);
    }

    protected virtual bool ArePreconditionsSatisfied() => true;

    protected virtual void OnAgeGateCancellation() { }

    protected virtual void OnAgeGateFailure() { }

    protected virtual void OnAgeGateSuccess() { }

    /// <summary>Tells the player when it isn't.</summary>
    protected static bool EnsureOnline() => NetworkReachabilityDialog.EvaluateConnectivity(null, null);
}

public sealed class RateThisAppButtonEffect : AgeGateButtonEffect
{
    protected override bool ArePreconditionsSatisfied() => EnsureOnline();

    protected override void OnAgeGateSuccess() => RateThisAppManager.Instance.HandleRateItPressed();
}

/// <summary>Has nothing to open. A row for the maker's other apps takes an <see cref="OpenUrlButtonEffect"/>.</summary>
public sealed class MoreAppsButtonEffect : AgeGateButtonEffect
{
    protected override bool ArePreconditionsSatisfied() => EnsureOnline();

    protected override void OnAgeGateSuccess() => Dekorvo.LogWarning(SettingsConfiguration.DEBUG_TAG, "MOREAPPS is undefined.");
}
