/*
 * Turns the view of the orthographic interface camera into a width and a height, and tests points
 * against them. The getters go through Size, which measures while the stored value is negative and
 * reuses it afterwards, so a changed camera or aspect shows only after a call to UpdateDimensions.
 * Points are compared as if the middle of the screen were the origin.
 */
namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>The screen in units of the interface camera, measured at the first look.</summary>
public static class ScreenUtility
{
    /// <summary>
    /// Negative stands for not measured, as no real screen has such a size.
    /// </summary>
    private static readonly EngineLocal<Vector2> s_Size = new(() => new(-1f));

    public static float ScreenWidth => Size.X;
    public static float ScreenHeight => Size.Y;
    public static float HalfScreenWidth => ScreenWidth * 0.5f;
    public static float HalfScreenHeight => ScreenHeight * 0.5f;

    private static Vector2 Size
    {
        get
        {
            CheckUpdateDimensions();
            return s_Size.Value;
        }
    }

    /// <param name="edgeBuffer">Widens the screen on all sides; negative: narrows it.</param>
    public static bool IsPointOnScreen(Vector3 point, float edgeBuffer)
        => MathF.Abs(point.X) <= HalfScreenWidth + edgeBuffer && MathF.Abs(point.Y) <= HalfScreenHeight + edgeBuffer;

    public static void CheckUpdateDimensions()
    {
        if (s_Size.Value is { X: < 0f } or { Y: < 0f })
            UpdateDimensions();
    }

    public static void UpdateDimensions()
    {
        var camera = CameraManager.Instance.GUICamera ?? throw new InvalidOperationException("The screen can't be measured without the GUI camera.");
        // The orthographic size is half the height: size 5 and aspect 1.5 give 15 by 10.
        s_Size.Value = new Vector2(camera.Aspect, 1f) * camera.OrthographicSize * 2f;
    }
}
