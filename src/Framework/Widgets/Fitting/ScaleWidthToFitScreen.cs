namespace Framework;

/// <summary>Scales its object so that a part of it is as wide as the screen.</summary>
public sealed class ScaleWidthToFitScreen : Component
{
    [Authored] public SceneObject? referenceObject;
    [Authored] public ReferenceType referenceType;

    /// <summary>Also moves it up or down until that part stands on the screen's lower edge.</summary>
    [Authored] public bool alignBottomLeftCornerWithScreen;
    [Authored] public bool OnlyAllowUpScale;

    public enum ReferenceType { renderer, boxCollider }

    private Bounds? ReferenceBounds => referenceType switch
    {
        ReferenceType.renderer => referenceObject?.Get<Renderer>()?.Bounds,
        ReferenceType.boxCollider => referenceObject?.Get<BoxCollider>()?.Bounds,
        _ => null,
    };

    protected override void OnCreate() => FitTo(ScreenFacts.Real);

    protected override void OnDestroy() => referenceObject = null;

    public void FitTo(ScreenFacts screen)
    {
        if (ReferenceBounds is not { } bounds || Camera.Main is not { } camera)
            return;
        float scale = screen.Width / Math.Abs(camera.WorldToScreen(bounds.Max).X - camera.WorldToScreen(bounds.Min).X);
        if (float.IsFinite(scale) && (!OnlyAllowUpScale || scale > 1f))
            Transform.LocalScale = new(scale, scale, 1f);
        if (alignBottomLeftCornerWithScreen)
            SceneAdjuster.StandOnLowerEdge(Transform, ReferenceBounds.Value, camera);
    }
}
