namespace Vantor;

public class Button : Control
{
    /// <summary>Pressed and released, or chosen by key.</summary>
    public event Action? Clicked;

    public override void OnPointerClick(PointerEvent pointer) => Click();

    public override void OnSubmit() => Click();

    private void Click()
    {
        if (IsInteractable())
            Clicked?.Invoke();
    }
}
