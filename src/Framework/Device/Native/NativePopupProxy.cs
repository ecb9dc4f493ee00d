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

    protected override void OnDestroy() => m_ButtonsByIndex.Clear();

    /// <summary>Count from 0 without gaps. Button 0 cancels; without it nothing is shown.</summary>
    public void SetButton(int index, string text, Action? action) => m_ButtonsByIndex[index] = new(index, text, action + Owner.Destroy);

    public void Show()
    {
        if (m_ButtonsByIndex.TryGetValue(0, out var cancel))
            Utils.ShowNativePopup(Title, Message, cancel.Text, m_ButtonsByIndex.Values.Skip(1).Select(button => button.Text), Owner, IsCancellable);
    }

    public void OnNativePopupCancel(string index) => OnButtonPressed(index);

    public void OnNativePopupOtherButton(string index) => OnButtonPressed(index);

    public void OnButtonPressed(string index)
    {
        ArgumentNullException.ThrowIfNull(index);
        if (int.TryParse(index, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            OnButtonPressed(number);
    }

    public void OnButtonPressed(int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        m_ButtonsByIndex.GetValueOrDefault(index)?.Action?.Invoke();
    }

    public sealed class Button(int index, string text, Action? action)
    {
        public int Index { get; } = index >= 0 ? index : throw new ArgumentOutOfRangeException(nameof(index));

        public string Text { get; } = text ?? throw new ArgumentNullException(nameof(text));

        public Action? Action => action;
    }
}
