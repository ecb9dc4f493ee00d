using System.Globalization;

namespace Korvo.NativeUtilities.NativePopup;

/// <summary>Hears which button of a popup was pressed, by its index.</summary>
public interface INativePopupListener
{
    void OnNativePopupCancel(string index);

    void OnNativePopupOtherButton(string index);
}

/// <summary>
/// A popup of the system whose buttons do something. Put it on an object of its own, fill it in and show it; the object goes
/// when a button is pressed.
/// </summary>
public sealed class NativePopupProxy : Component, INativePopupListener
{
    private readonly SortedDictionary<int, Button> m_ButtonsByIndex = [];

    public bool IsCancellable { get; set; }

    public string Message { get; set; } = "";

    public string Title { get; set; } = "";

    /// <summary>Count from 0 without gaps. Button 0 cancels; without it nothing is shown.</summary>
    public void SetButton(int index, string text, Action? action)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ArgumentNullException.ThrowIfNull(text);
        m_ButtonsByIndex[index] = new(text, action + Owner.Destroy);
    }

    public void Show()
    {
        if (m_ButtonsByIndex.TryGetValue(0, out var cancel))
            Utils.ShowNativePopup(Title, Message, cancel.Text, m_ButtonsByIndex.Values.Skip(1).Select(button => button.Text), Owner, IsCancellable);
    }

    public void OnNativePopupCancel(string index) => OnButtonPressed(index);

    public void OnNativePopupOtherButton(string index) => OnButtonPressed(index);

    private void OnButtonPressed(string index)
    {
        if (int.TryParse(index, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) && m_ButtonsByIndex.TryGetValue(number, out var button))
            button.Action();
    }

    private sealed record Button(string Text, Action Action);
}
