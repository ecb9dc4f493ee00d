/*
 * Pairs shader names with drawing effects in Register, which must run before a lookup by name such
 * as DynamicColorRamp's Shader.Find.
 */
using KorvoStudios.Cameras.DebugTools.GrayscaleContrast;

namespace Framework;

/// <summary>The named ways of drawing that the game asks for.</summary>
public static class Shaders
{
    public const string CLIP_HEIGHT = "Korvo Studios/Clip Height";

    /// <summary>
    /// With this one, ClipBetween's _PositionTop holds the left edge and _PositionBottom the right.
    /// </summary>
    public const string CLIP_WIDTH = "Korvo Studios/Clip Width";

    // scenes name these for what fades and for texts; here both are cut like anything else
    public const string CLIP_HEIGHT_ALPHA = "Korvo Studios/Clip Height Alpha";
    public const string CLIP_WIDTH_ALPHA = "Korvo Studios/Clip Width Alpha";
    public const string CLIP_HEIGHT_TEXT = "Korvo Studios/Clipped Height 3D Text Shader";
    public const string CLIP_WIDTH_TEXT = "Korvo Studios/Clipped Width 3D Text Shader";

    public const string SHINE = "Korvo Studios/Shine";

    /// <summary>
    /// DynamicColorRamp makes its material from this when the renderer has none.
    /// </summary>
    public const string COLOR_RAMP = "Korvo Studios/Color Ramp";

    public static void Register()
    {
        Shader.Register(GrayscaleContrastEffect.VALUE_CONTRAST_SHADER, Effects.ValueContrast);
        // A further clip name must join one of these two lists, or no effect is registered for it.
        foreach (string name in new[] { CLIP_HEIGHT, CLIP_HEIGHT_ALPHA, CLIP_HEIGHT_TEXT })
            Shader.Register(name, Effects.ClipHeight);
        foreach (string name in new[] { CLIP_WIDTH, CLIP_WIDTH_ALPHA, CLIP_WIDTH_TEXT })
            Shader.Register(name, Effects.ClipWidth);
        Shader.Register(SHINE, Effects.Shine);
        Shader.Register(COLOR_RAMP, Effects.Ramp);
        Shader.Register(NativeMoviePlayerSkipButton.SHADER, Effects.None);
    }
}
