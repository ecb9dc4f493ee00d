namespace Game;

/// <summary>The named ways of drawing that the game asks for.</summary>
public static class Shaders
{
    public const string CLIP_HEIGHT = "Korvo Studios/Clip Height";

    public static void Register() => Shader.Register(CLIP_HEIGHT, Effects.ClipHeight);
}
