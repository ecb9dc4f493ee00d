/*
 * Measures the renderer of one named object through the main camera, then shifts an object or
 * scales a whole scene until that renderer's lower or left bound meets the screen's edge. When no
 * renderer is found under the name, nothing changes. Scaling goes by repetition: the edge is
 * measured, the scene takes a small step, and the edge is measured again.
 */
namespace Game;

/// <summary>Fits whole scenes to the screen by one object of theirs.</summary>
public static class SceneAdjuster
{
    private const float SCALING_STEP = 0.0001f;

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
        float below = camera.WorldToScreen(reference.Bounds.Min).Y;
        // Only the screen's Y changes, depth stays: a lower bound at 30 takes the object 30 pixels
        // down, one at -20 lifts it by 20.
        objectToTranslate.Transform.Position = camera.ScreenToWorld(camera.WorldToScreen(objectToTranslate.Transform.Position) - new Vector3(0f, below, 0f));
        UpdateObjectsWithAbsolutePositioning(sceneObject);
    }

    public static void ScaleSceneToFitScreenFromReferenceObject(SceneObject sceneObject, string referenceObjectName)
    {
        // A left edge at -40 sticks out, so the scene shrinks; at 40 it leaves a gap, so the scene
        // grows.
        if (GetReferenceRenderer(referenceObjectName) is { } reference)
            ScaleSceneToFitScreen(sceneObject, reference, SCALING_STEP, LeftEdge(reference) < 0f ? eScalingDirections.DOWN : eScalingDirections.UP);
    }

    /// <summary>Scales the scene in steps until the reference's left edge meets the screen's.</summary>
    public static void ScaleSceneToFitScreen(SceneObject sceneObject, Renderer reference, float scalingStep, eScalingDirections scaling)
    {
        // what doesn't grow with the scene would never arrive
        if (!reference.Transform.IsChildOf(sceneObject.Transform))
            return;
        float step = Math.Abs(scalingStep) * (scaling == eScalingDirections.DOWN ? -1f : 1f), edge;
        // The edge is measured before each step, so even a scene that fits takes one step.
        do
        {
            edge = LeftEdge(reference);
            var scale = sceneObject.Transform.LocalScale;
            sceneObject.Transform.LocalScale = new(scale.X + step, scale.Y + step, 1f);
        }
        while (scaling == eScalingDirections.DOWN ? edge < -1f : edge > 1f);
    }

    /// <summary>
    /// Without a main camera it is 0, which ends the scaling after one step.
    /// </summary>
    private static float LeftEdge(Renderer reference) => Camera.Main?.WorldToScreen(reference.Bounds.Min).X ?? 0f;
}
