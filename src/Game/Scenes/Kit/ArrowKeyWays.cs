namespace Game;

/// <summary>Starts the <see cref="NavigationLayout"/> on its object when the screen opens: only then is it known which controls show.</summary>
public sealed class ArrowKeyWays : ViewComponent
{
    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        var layout = Owner.GetOrAdd<CanvasElementEvents>();
        Get<NavigationLayout>()?.Initialize(layout);
        layout.ForceRebuild();
    }
}
