namespace Framework;

/// <summary>Fits whole scenes to the screen by one object of theirs.</summary>
public static class SceneAdjuster
{
    private const float SCALING_STEP = 0.0001f;

    public enum ePositions
    {
        BottomLeft,
    }

    public enum eScalingDirections
    {
        UP,
        DOWN,
    }

    public static Renderer? GetReferenceRenderer(string referenceObjectName) => SceneObject.Find(referenceObjectName)?.Get<Renderer>();

    public static void UpdateObjectsWithAbsolutePositioning(SceneObject sceneObject)
    {
        foreach (var positioning in sceneObject.GetAllInChildren<AbsolutePositioning>())
            positioning.UpdateObjectPosition();
    }

    /// <summary>Moves an object so that the reference stands on the screen's lower edge.</summary>
    public static void TranslateObjectToFitScreen(SceneObject sceneObject, SceneObject objectToTranslate, string referenceObjectName)
    {
        if (GetReferenceRenderer(referenceObjectName) is not { } reference || Camera.Main is not { } camera)
            return;
        StandOnLowerEdge(objectToTranslate.Transform, reference.Bounds, camera);
        UpdateObjectsWithAbsolutePositioning(sceneObject);
    }

    public static void ScaleSceneToFitScreenFromReferenceObject(SceneObject sceneObject, string referenceObjectName, ePositions referencePosition = ePositions.BottomLeft)
    {
        if (GetReferenceRenderer(referenceObjectName) is { } reference)
            ScaleSceneToFitScreen(sceneObject, reference, SCALING_STEP, LeftEdge(reference) < 0f ? eScalingDirections.DOWN : eScalingDirections.UP);
    }

    /// <summary>Scales the scene in steps until the reference's left edge meets the screen's.</summary>
    public static void ScaleSceneToFitScreen(SceneObject sceneObject, Renderer reference, float scalingStep, eScalingDirections scaling)
    {
        if (!reference.Transform.IsChildOf(sceneObject.Transform))
            return;
        float direction = scaling == eScalingDirections.DOWN ? -1f : 1f, step = Math.Abs(scalingStep) * direction;
        float edge = LeftEdge(reference), last;
        do
        {
            last = edge;
            var scale = sceneObject.Transform.LocalScale;
            sceneObject.Transform.LocalScale = new(scale.X + step, scale.Y + step, 1f);
            edge = LeftEdge(reference);
        }
        // an edge on the far side of the scene's middle moves away from the screen's: it would never arrive
        while (last * direction > 1f && edge * direction < last * direction);
    }

    internal static void StandOnLowerEdge(Transform moved, Bounds reference, Camera camera)
        => moved.Position = camera.ScreenToWorld(camera.WorldToScreen(moved.Position) - new Vector3(0f, camera.WorldToScreen(reference.Min).Y, 0f));

    private static float LeftEdge(Renderer reference) => Camera.Main?.WorldToScreen(reference.Bounds.Min).X ?? 0f;
}
