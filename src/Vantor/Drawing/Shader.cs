namespace Vantor;

/// <summary>What a material does to its picture. The values in brackets are the material's own, by name.</summary>
[Flags]
public enum Effects
{
    None = 0,

    /// <summary>Hides what lies above a world height (_PositionTop) or below another (_PositionBottom).</summary>
    ClipHeight = 1,

    /// <summary>Hides what lies left of (_PositionLeft, else _PositionTop) or right of (_PositionRight, else _PositionBottom).</summary>
    ClipWidth = 2,

    /// <summary>Cuts the picture by the alpha of another (_SrcTex or _MaskTex) and lays a third one on top (_OutlineTex).</summary>
    Mask = 4,

    /// <summary>Only light and dark are left; with three colours (_GrayscaleOutlineColor, _GrayscaleBaseColor, _GrayscaleHighlightColor) they run from the first to the last.</summary>
    Greyscale = 8,

    /// <summary>Only light and dark are left, half as far again from the middle grey.</summary>
    ValueContrast = 128,

    /// <summary>A slanted light over the picture: its place from left 0 to right 1 (_ShineLocation), its width (_ShineWidth); and an even brightening (_FlashAmount).</summary>
    Shine = 16,

    /// <summary>Each pixel takes the colour that stands for its brightness in another picture (_RampTex): dark at the left, light at the right.</summary>
    Ramp = 32,
}

/// <summary>A named way of drawing. The game says at its start which names it uses.</summary>
public sealed class Shader(string name, Effects effects)
{
    public static readonly Shader Plain = new("Plain", Effects.None);

    private static readonly EngineLocal<Dictionary<string, Shader>> s_Known = new(() => new() { [Plain.Name] = Plain });

    public string Name { get; } = name;
    public Effects Effects { get; } = effects;

    public static void Register(string name, Effects effects) => s_Known.Value[name] = new(name, effects);

    /// <summary>None when no shader of that name was registered.</summary>
    public static Shader? Find(string name) => s_Known.Value.GetValueOrDefault(name);

    /// <summary>Whether it has any of them. Asked for every picture, and <c>HasFlag</c> makes garbage until it has been optimised.</summary>
    public bool Has(Effects effects) => (Effects & effects) != 0;

    /// <summary>Whether a material value of that name changes anything.</summary>
    public bool Reads(string property) => property switch
    {
        Material.MAIN_TEXTURE or Material.COLOR => true,
        "_PositionTop" or "_PositionBottom" => Has(Effects.ClipHeight | Effects.ClipWidth),
        "_PositionLeft" or "_PositionRight" => Has(Effects.ClipWidth),
        "_SrcTex" or "_MaskTex" or "_OutlineTex" => Has(Effects.Mask),
        "_GrayscaleBaseColor" or "_GrayscaleHighlightColor" or "_GrayscaleOutlineColor" => Has(Effects.Greyscale),
        "_ShineLocation" or "_ShineWidth" or "_FlashAmount" => Has(Effects.Shine),
        "_RampTex" => Has(Effects.Ramp),
        _ => false,
    };
}
