namespace Framework;

/// <summary>
/// Covers the picture while screens are changed. This one comes and goes at once; others take their time by overriding
/// the sequences and calling <see cref="OnShown"/> and <see cref="OnHidden"/> at the end.
/// </summary>
public class LoadingScreen : Component
{
    [Authored] protected bool m_DestroyOnHidden;
    [Authored] protected bool m_DeactivateAfterLoading = true;

    /// <summary>Of the change that it covers.</summary>
    protected Dictionary<string, object?>? m_FlowParameters;

    private Action? m_ShowDelegate;
    private Action? m_HideDelegate;

    public bool DestroyOnHidden
    {
        get => m_DestroyOnHidden;
        init => m_DestroyOnHidden = value;
    }

    /// <summary>On its way in or out.</summary>
    public virtual bool IsBusy { get; set; }

    protected override void OnDestroy() => m_ShowDelegate = m_HideDelegate = null;

    public virtual void Show(Action? onShown, Dictionary<string, object?>? flowParameters)
    {
        m_FlowParameters = flowParameters;
        m_ShowDelegate += onShown;
        Owner.IsActive = true;
        IsBusy = true;
        StartShowSequence();
    }

    public virtual void Hide(Action? onHidden)
    {
        m_HideDelegate += onHidden;
        IsBusy = true;
        StartHideSequence();
    }

    protected virtual void StartShowSequence() => OnShowSequenceStarted();

    protected virtual void OnShowSequenceStarted() => OnShown();

    protected virtual void StartHideSequence() => OnHidingSequenceStarted();

    protected virtual void OnHidingSequenceStarted() => OnHidden();

    protected virtual void OnShown()
    {
        IsBusy = false;
        CallOnce(ref m_ShowDelegate);
    }

    protected virtual void OnHidden()
    {
        CallOnce(ref m_HideDelegate);
        IsBusy = false;
        if (m_DeactivateAfterLoading)
            Owner.IsActive = false;
        if (m_DestroyOnHidden)
            DestroyLoadingScreen();
    }

    protected virtual void DestroyLoadingScreen() => Owner.Destroy();

    private static void CallOnce(ref Action? callbacks)
    {
        var called = callbacks;
        callbacks = null;
        called?.Invoke();
    }
}
