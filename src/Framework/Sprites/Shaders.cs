using KorvoStudios.Cameras.DebugTools.GrayscaleContrast;

namespace Framework;

/// <summary>The named ways of drawing that the game asks for.</summary>
public static class Shaders
{
    public const string CLIP_HEIGHT = "Korvo Studios/Clip Height";

    public const string CLIP_WIDTH = "Korvo Studios/Clip Width";

    public const string COLOR_RAMP = "Korvo Studios/Color Ramp";

    public static void Register()
    {
        Shader.Register(GrayscaleContrastEffect.VALUE_CONTRAST_SHADER, Effects.ValueContrast);
        Shader.Register(CLIP_HEIGHT, Effects.ClipHeight);
        Shader.Register(CLIP_WIDTH, Effects.ClipWidth);
        Shader.Register(COLOR_RAMP, Effects.Ramp);
        Shader.Register(NativeMoviePlayerSkipButton.SHADER, Effects.None);
    }
}
