namespace KorvoStudios.KorvoUI.Styles;

/// <summary>Three colours for pictures drawn in greys: of the middle grey, of white and of black.</summary>
public readonly record struct GrayscaleColorBlock(Color BaseColor, Color HighlightColor, Color OutlineColor)
{
    public static readonly GrayscaleColorBlock DefaultColorBlock = new(Color.White, Color.White, Color.White);
}
