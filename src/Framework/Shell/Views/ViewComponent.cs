namespace Framework;

/// <summary>A part of a screen that follows the screen's life without being a view. See <see cref="View"/> for the steps.</summary>
public abstract class ViewComponent : SubjectObserver
{
    /// <summary>Set by the view that has found this part on its object or below.</summary>
    public View? CurrentView { get; set; }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        CurrentView = null;
    }

    /// <summary>False keeps the action from happening.</summary>
    public virtual bool OnTriggerAction(string actionKey, Dictionary<string, object?>? parameters) => true;

    public virtual void CloseView(Dictionary<string, object?>? parameters) { }

    public virtual void GainFocus(Dictionary<string, object?>? parameters) { }

    public virtual void HandleAction(string actionKey, Dictionary<string, object?>? parameters) { }

    public virtual void LoseFocus(Dictionary<string, object?>? parameters) { }

    public virtual void OnFocusGain() { }

    public virtual void OnFocusLost() { }

    public virtual void OnViewClosed() { }

    public virtual void OnViewLoaded(Dictionary<string, object?>? parameters) { }

    public virtual void OnViewOpened() { }

    public virtual void OpenView(Dictionary<string, object?>? parameters) { }

    public virtual void OnViewLoading(Dictionary<string, object?>? parameters) { }

    public virtual void StartClosingSequence() { }

    public virtual void StartFocusGainingSequence() { }

    public virtual void StartFocusLosingSequence() { }

    public virtual void StartOpeningSequence() { }
}
