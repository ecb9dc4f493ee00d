using KorvoStudios.AgeGates.Legacy.UI;

namespace KorvoStudios.AgeGates.Legacy.Views;

/// <summary>A gate on a screen of touch buttons and text meshes. It puts controller and frame together when it is made.</summary>
public abstract class AgeGateView : AgeGates.AgeGateView
{
    [Authored] public UIButton? m_CloseButton;
    [Authored] public UIButton? m_FullScreenCloseButton;
    [Authored] public SceneObject? m_LeavingNote;
    [Authored] public int m_NbFailsAllowed = 1;

    protected override void OnCreate()
    {
        m_AgeGate = Owner.Add<AgeGate>();
        m_AgeGate.SetChallengeType(GetChallengeType());
        m_AgeGate.MaxRetryCount = m_NbFailsAllowed;
        Owner.Add(new LegacyAgeGateViewUI { CloseButton = m_CloseButton, FullScreenCloseButton = m_FullScreenCloseButton, LeavingAppDisclaimerText = m_LeavingNote });
        ConfigureChallenge();
        base.OnCreate();
    }

    protected override void OnEnable() => m_AgeGate?.ResultReceived += OnAgeGateResultReceived;

    protected override void OnDisable() => m_AgeGate?.ResultReceived -= OnAgeGateResultReceived;

    /// <summary>Until the controller starts: then the configuration chooses, and after it the request.</summary>
    protected abstract AgeGate.eChallengeType GetChallengeType();

    protected virtual void ConfigureChallenge() { }

    protected virtual void OnCancelled() { }

    /// <inheritdoc cref="OnSuccess"/>
    protected virtual void OnFailed() { }

    /// <summary>Before the result's action is fired.</summary>
    protected virtual void OnSuccess() { }

    private void OnAgeGateResultReceived(AgeGate.eResult result)
    {
        if (result == AgeGate.eResult.SUCCESS)
            OnSuccess();
        else if (result == AgeGate.eResult.FAILED)
            OnFailed();
        else
            OnCancelled();
    }
}
