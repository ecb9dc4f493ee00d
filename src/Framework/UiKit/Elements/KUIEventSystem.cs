/*
 * Converts a drag threshold from inches once at the start, and sets the current selection for
 * callers. Without a canvas camera the threshold stays as it was.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Measures in inches how far a finger may move and still tap.</summary>
public sealed class KUIEventSystem : EventSystem
{
    [Authored] public Canvas? m_Canvas;
    [Authored] public float m_ThresholdInches = 0.5f;

    protected override void OnStart() => SetPhysicalDragThreshold(m_Canvas, m_ThresholdInches);

    /// <summary>
    /// At 1920 pixels and 480 dots per inch the screen is 4 inches high, so size 960 and 0.5 inches
    /// give 120.
    /// </summary>
    public static int InchesToPixels(float orthographicSize, float inches)
        => (int)(orthographicSize * (inches / (Screen.Height / Screen.DotsPerInch)));

    /// <summary>None clears the selection.</summary>
    public static void SetSelected(SceneObject? selected)
    {
        if (Current is { } events)
            events.SelectedObject = selected;
    }

    public void SetPhysicalDragThreshold(Canvas? canvas, float inches)
    {
        if (canvas?.Camera is { } camera)
            PixelDragThreshold = InchesToPixels(camera.OrthographicSize, inches);
    }
}
