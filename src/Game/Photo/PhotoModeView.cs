namespace Game;

/// <summary>The screen on which the player decorates a photo.</summary>
public sealed class PhotoModeView : View
{
    private static readonly EngineEvent<Action> s_OnFocusGainEvent = new();

    /// <summary>What lay above it is gone.</summary>
    public static event Action OnFocusGainEvent
    {
        add => s_OnFocusGainEvent.Add(value);
        remove => s_OnFocusGainEvent.Remove(value);
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        s_OnFocusGainEvent.Handlers?.Invoke();
    }
}
