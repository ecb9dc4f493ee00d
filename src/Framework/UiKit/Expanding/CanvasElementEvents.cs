namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Tells when the layout of its object is done: after it was enabled, and after each forced rebuild.</summary>
public sealed class CanvasElementEvents : InterfacePart, ICanvasElement
{
    public event Action? Rebuilt;
    public event Action? LayoutCompleted;
    public event Action? GraphicUpdateCompleted;

    protected override void OnEnable() => InterfaceLayout.Register(this);

    protected override void OnDisable() => InterfaceLayout.Unregister(this);

    public void Rebuild() => Rebuilt?.Invoke();

    public void LayoutComplete() => LayoutCompleted?.Invoke();

    public void GraphicUpdateComplete() => GraphicUpdateCompleted?.Invoke();

    /// <summary>Lays the object out now; the events follow in this frame's pass.</summary>
    public void ForceRebuild()
    {
        InterfaceLayout.Rebuild(Rectangle);
        if (IsRunning)
            InterfaceLayout.Register(this);
    }
}
