/*
 * Connects a component to the events of the kit button on the same object, for subclasses to
 * override the handlers they need. OnCreate finds the button and subscribes to configuration
 * updates; OnEnable and OnDisable attach and detach the button handlers. Configuration updates
 * therefore arrive until OnDestroy, even while the effect is disabled. A subclass that overrides
 * OnCreate must call the base, or m_Button stays null and no handler is attached.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Does one thing when the kit button on its object is pressed, and can be told to do it differently from afar.</summary>
public class KUIButtonEffect : Component
{
    /// <summary>Under which the configuration holds settings for this button.</summary>
    [Authored] public string m_ConfigID = "";

    protected IKUIButton? m_Button;

    protected override void OnCreate()
    {
        m_Button = Get<IKUIButton>();
        KUIInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        // The event reports only later changes, so a configuration that is already loaded is
        // applied here.
        if (KUIInitializer.Configuration is { } configuration)
            OnConfigurationUpdated(configuration);
    }

    protected override void OnEnable() => RegisterDelegates(m_Button);

    protected override void OnDisable() => UnregisterDelegates(m_Button);

    protected override void OnDestroy() => KUIInitializer.ConfigurationUpdated -= OnConfigurationUpdated;

    /// <summary>
    /// Pair each call with UnregisterDelegates: of KUIButton's events only Released refuses a
    /// second copy of a listener.
    /// </summary>
    public void RegisterDelegates(IKUIButton? button)
    {
        if (button is null)
            return;
        button.Deselected += OnButtonDeselected;
        button.Pressed += OnButtonPressed;
        button.Released += OnButtonReleased;
        button.Selected += OnButtonSelected;
    }

    public void UnregisterDelegates(IKUIButton? button)
    {
        if (button is null)
            return;
        button.Deselected -= OnButtonDeselected;
        button.Pressed -= OnButtonPressed;
        button.Released -= OnButtonReleased;
        button.Selected -= OnButtonSelected;
    }

    protected virtual void OnButtonDeselected(IKUIButton button) { }

    protected virtual void OnButtonPressed(IKUIButton button) { }

    protected virtual void OnButtonReleased(IKUIButton button) { }

    protected virtual void OnButtonSelected(IKUIButton button) { }

    protected virtual void OnConfigurationUpdated(KorvoUIConfiguration? configuration) { }
}
