/*
 * Turns presses of touch buttons into the digit strings a gate listens for. The keypad observes
 * its buttons while it is enabled; a notification reaches OnNotify, which passes fired buttons to
 * OnButtonReleased and so to the ButtonReleased callback. SetButtons and OnDisable both go through
 * LeaveButtons, so the registrations follow the current array.
 */
using System.Globalization;

namespace KorvoStudios.AgeGates.Legacy.UI;

/// <summary>Touch buttons as the keys of a gate. It has digits only.</summary>
public sealed class LegacyAgeGateKeypad : SubjectObserver, IAgeGateKeypad
{
    [Authored] private UIButton[] m_Buttons = [];

    private bool m_IsInteractable = true;

    public Action<string, string>? ButtonReleased { get; set; }
    public Action? OKButtonReleased { get; set; }
    public Action? ResetInputButtonReleased { get; set; }
    public Action? BackspacePressed { get; set; }
    public bool EnableResetInputButton { get; set; }
    public bool EnableOkButton { get; set; }

    public UIButton[] Buttons
    {
        get => m_Buttons;
        set => SetButtons(value);
    }

    public bool IsInteractable
    {
        get => m_IsInteractable;
        set => SetInteractable(value);
    }

    protected override void OnEnable() => m_Buttons.RegisterWithAll(this);

    protected override void OnDisable() => LeaveButtons();

    /// <summary>In place of those before. They are heard while the keypad is switched on.</summary>
    public void SetButtons(UIButton[] buttons)
    {
        // The old buttons are left before the array is replaced, as afterwards the keypad has no
        // reference through which to unregister.
        LeaveButtons();
        m_Buttons = buttons;
        // Before the keypad runs, as in an object initializer, registering is left to OnEnable.
        if (IsRunning)
            m_Buttons.RegisterWithAll(this);
    }

    public void SetInteractable(bool isInteractable)
    {
        m_IsInteractable = isInteractable;
        foreach (var button in m_Buttons.Where(button => button.Exists()))
            button.SetEnabled(isInteractable);
    }

    public void PressButton(int index)
    {
        // An index outside the array gives null and nothing happens, as when the button refuses
        // the press.
        if (m_Buttons.ElementAtOrDefault(index) is not { } button || !button.OnButtonDown())
            return;
        button.OnButtonUp();
        button.OnButtonFire();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (subject is UIButton button && button.IsFired(subject, args))
            OnButtonReleased(button);
    }

    /// <summary>
    /// The identifier is the digit: a button with identifier 7 sends "7" and an empty displayed
    /// value.
    /// </summary>
    public void OnButtonReleased(UIButton button) => ButtonReleased?.Invoke(button.m_UIButtonID.ToString(CultureInfo.InvariantCulture), "");

    private void LeaveButtons()
    {
        foreach (var button in m_Buttons.Where(button => button.Exists()))
            button.UnregisterObserver(this);
    }
}
