/*
 * Turns taps on the keys and digits typed on a keyboard into the same callback, so a listener
 * needs no second path for typed numbers. A typed digit is matched by ButtonNumber and tapped
 * through simulated pointer events; the key's Released event then leads through OnButtonReleased
 * to ButtonReleased. Backspace and Enter invoke their callbacks directly, with no key in between.
 * The Released handlers are attached only between OnEnable and OnDisable.
 */
using System.Globalization;

namespace KorvoStudios.AgeGates.UI;

/// <summary>The keys of all challenges in one list, the digits first and in their order.</summary>
public sealed class AgeGateKeypad : Component, IAgeGateKeypad
{
    [Authored] public List<KUIButton> m_Buttons = [];

    /// <summary>From 0 to 9.</summary>
    [Authored] public List<KUIText> m_ButtonDigitTexts = [];

    [Authored] public KUIButton? m_ResetInputButton;
    [Authored] public KUIButton? m_OKButton;

    private View? m_View;
    private bool m_IsInteractable = true;

    public Action<string, string>? ButtonReleased { get; set; }
    public Action? OKButtonReleased { get; set; }
    public Action? ResetInputButtonReleased { get; set; }
    public Action? BackspacePressed { get; set; }

    public IReadOnlyList<KUIButton> Buttons => m_Buttons;

    public IReadOnlyList<KUIText> ButtonDigitTexts => m_ButtonDigitTexts;

    public bool IsInteractable
    {
        get => m_IsInteractable;
        set => SetInteractable(value);
    }

    public bool EnableResetInputButton
    {
        get;
        set
        {
            field = value;
            m_ResetInputButton?.Owner.IsActive = value;
        }
    }

    /// <summary>
    /// Also decides whether Enter counts in OnUpdate. It reads false until it is first set,
    /// whatever the scene shows.
    /// </summary>
    public bool EnableOkButton
    {
        get;
        set
        {
            field = value;
            m_OKButton?.Owner.IsActive = value;
        }
    }

    protected override void OnCreate() => m_View = GetInParents<View>();

    protected override void OnEnable()
    {
        // OnDisable walks the same list, so a key taken out of it in between would keep its
        // handler.
        foreach (var button in m_Buttons)
            button.Released += OnButtonReleased;
        m_OKButton?.Released += OnOKButtonReleased;
        m_ResetInputButton?.Released += OnResetInputButtonReleased;
    }

    // a keyboard's digits, and what belongs to them
    protected override void OnUpdate()
    {
        // A missing view fails this pattern too, so without one no typed key counts.
        if (m_View is not { State: View.eStateId.OPENED })
            return;
        for (int press = 0; press < Keys.Presses.Count; press++)
        {
            switch (Keys.Presses[press])
            {
                case Key.Backspace:
                    BackspacePressed?.Invoke();
                    break;
                // the key that the arrow keys have chosen is pressed already
                case Key.Enter when EnableOkButton && EventSystem.Current?.SelectedObject is null:
                    OKButtonReleased?.Invoke();
                    break;
                // The digit keys follow one another, so Digit7 minus Digit0 gives 7.
                case >= Key.Digit0 and <= Key.Digit9 and var digit:
                    PressDigit(digit - Key.Digit0);
                    break;
            }
        }
    }

    protected override void OnDisable()
    {
        foreach (var button in m_Buttons)
            button.Released -= OnButtonReleased;
        m_OKButton?.Released -= OnOKButtonReleased;
        m_ResetInputButton?.Released -= OnResetInputButtonReleased;
    }

    public void SetInteractable(bool isInteractable)
    {
        m_IsInteractable = isInteractable;
        foreach (var button in m_Buttons.Append(m_OKButton).Append(m_ResetInputButton))
        {
            if (button.Exists())
                button.Interactable = isInteractable;
        }
    }

    /// <summary>Taps a key as a finger would.</summary>
    public void PressButton(int index)
    {
        // An index below 0 or past the end gives null, and nothing is tapped.
        if (m_Buttons.ElementAtOrDefault(index) is not { } button)
            return;
        var pointer = new PointerEvent();
        button.Select();
        button.OnPointerEnter(pointer);
        button.OnPointerDown(pointer);
        button.OnPointerUp(pointer);
        button.OnPointerExit(pointer);
    }

    /// <summary>
    /// A key numbered 7 and labelled "VII" reports ("7", "VII"). A plain button labelled "apple"
    /// has no number, so it reports ("apple", ""). A button without a text counts as labelled "".
    /// </summary>
    public void OnButtonReleased(IKUIButton button)
    {
        string text = (button as KUIButton)?.Text?.Value ?? "";
        if (button is AgeGateKeypadButton key)
            ButtonReleased?.Invoke(key.ButtonNumber.ToString(CultureInfo.InvariantCulture), text);
        else
            ButtonReleased?.Invoke(text, "");
    }

    private void PressDigit(int digit)
    {
        // The list holds the keys of all challenges, so a position need not equal its digit. If
        // the running key for 7 is at index 12, typing 7 calls PressButton(12); keys that are not
        // running are passed over.
        for (int i = 0; i < m_Buttons.Count; i++)
        {
            if (m_Buttons[i] is AgeGateKeypadButton { IsRunning: true } key && key.ButtonNumber == digit)
                PressButton(i);
        }
    }

    private void OnOKButtonReleased(IKUIButton button) => OKButtonReleased?.Invoke();

    private void OnResetInputButtonReleased(IKUIButton button) => ResetInputButtonReleased?.Invoke();
}

/// <summary>Stands for a digit, however the player's language writes that.</summary>
public sealed class AgeGateKeypadButton : KUIButton
{
    /// <summary>
    /// Compared with the typed digit, so a keyboard reaches only the numbers 0 to 9.
    /// </summary>
    [Authored] public int m_ButtonNumber;

    public int ButtonNumber => m_ButtonNumber;
}
