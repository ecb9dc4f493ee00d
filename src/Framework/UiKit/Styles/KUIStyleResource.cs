/*
 * Holds the colours that stylable controls read, and owns the grey material made from some of
 * them. Loading runs CreateMaterials, which copies GrayscaleColors into a new material, and
 * unloading destroys it. GenerateColorSchemeFromPrimaryColor and InitializeAppleTVColors are two
 * ways to fill the button, toggle and switch blocks, and both finish with SetBrandColors. Neither
 * touches the material, so the grey colours have to be settled before CreateMaterials runs.
 */
namespace KorvoStudios.KorvoUI.Styles;

/// <summary>
/// A colour scheme for kit screens. Label colours are tints over white. Set the base colours and derive the rest, or set all of
/// them.
/// </summary>
public sealed class KUIStyleResource : SettingsAsset
{
    /// <summary>
    /// Parts combine as bits: Background with Text is 5. Default has all bits but the sign set and
    /// so includes each named part.
    /// </summary>
    [Flags]
    public enum eStyleMask
    {
        None = 0,
        Background = 1,
        SoundEffects = 2,
        Text = 4,
        Default = int.MaxValue,
    }

    public enum eButtonStyle
    {
        DEFAULT,
        ALTERNATE,
    }

    public static class MaterialNames
    {
        public const string GRAYSCALE = "Grayscale";
        public const string GRAYSCALE_KORVO_SPRITE = "GrayscaleKorvoSprite";
    }

    /// <summary>The switches of the grey shader. Ours has all three on, always.</summary>
    public static class ShaderKeywords
    {
        public const string USE_GRAYSCALE_COLORING = "USE_GRAYSCALE_COLORING";
        public const string USE_VANTOR_UI = "USE_VANTOR_UI";
        public const string USE_VERTEX_COLORS = "USE_VERTEX_COLORS";
    }

    public static class Defaults
    {
        public static readonly Color BACKGROUND_COLOR = Color.Black;
        public static readonly Color DISABLED_COLOR = Color.FromBytes(127, 127, 127, 255);
        public static readonly Color NEUTRAL_COLOR = Color.White;
        public static readonly Color PRIMARY_COLOR = Color.Black;
        public static readonly ColorBlock BUTTON_COLORS = ColorBlock.Default;
        /// <summary>
        /// Has no initial value of its own and starts as the type's default, unlike the button
        /// colours. The two generating methods fill in its four state colours.
        /// </summary>
        public static readonly ColorBlock BUTTON_TEXT_COLORS;
        public static readonly ColorBlock TOGGLE_BUTTON_COLORS = ColorBlock.Default;
        public static readonly ColorBlock TOGGLE_BUTTON_TEXT_COLORS;
        public static readonly ColorBlock TOGGLE_SWITCH_COLORS = ColorBlock.Default;
    }

    /// <summary>
    /// These must equal the names that the shader declares, because SetColor passes over an unknown
    /// name without a word.
    /// </summary>
    public static class PropertyNames
    {
        public const string GRAYSCALE_BASE_COLOR = "_GrayscaleBaseColor";
        public const string GRAYSCALE_HIGHLIGHT_COLOR = "_GrayscaleHighlightColor";
        public const string GRAYSCALE_OUTLINE_COLOR = "_GrayscaleOutlineColor";
    }

    /// <summary>
    /// The primary, neutral and disabled colours are what the generating methods start from.
    /// TextColor stands among them but is overwritten by both.
    /// </summary>
    public Color PrimaryColor { get; set; } = Defaults.PRIMARY_COLOR;
    public Color NeutralColor { get; set; } = Defaults.NEUTRAL_COLOR;
    public Color DisabledColor { get; set; } = Defaults.DISABLED_COLOR;
    public Color TextColor { get; set; } = Defaults.PRIMARY_COLOR;

    /// <summary>0 to 2: how much darker the dark variants are.</summary>
    public float DarkeningFactor { get; set; } = 0.5f;

    public Color BackgroundColor { get; set; } = Defaults.BACKGROUND_COLOR;
    public ColorBlock ButtonColors { get; set; } = Defaults.BUTTON_COLORS;
    public ColorBlock ButtonTextColors { get; set; } = Defaults.BUTTON_TEXT_COLORS;
    public ColorBlock ToggleButtonColors { get; set; } = Defaults.TOGGLE_BUTTON_COLORS;
    public ColorBlock ToggleButtonTextColors { get; set; } = Defaults.TOGGLE_BUTTON_TEXT_COLORS;

    /// <summary>The normal colour is that of a switch that is on, the disabled one that of a switch that is off.</summary>
    public ColorBlock ToggleSwitchColors { get; set; } = Defaults.TOGGLE_SWITCH_COLORS;

    /// <summary>
    /// The generating methods read this colour and the inactive one and leave them as they are, so
    /// set both beforehand if the switches should look different.
    /// </summary>
    public Color ToggleSwitchActiveColor { get; set; } = Color.FromBytes(57, 185, 126, 255);
    public Color ToggleSwitchInactiveColor { get; set; } = Color.FromBytes(213, 217, 218, 255);
    public GrayscaleColorBlock GrayscaleColors { get; set; } = GrayscaleColorBlock.DefaultColorBlock;

    /// <summary>None: there is no <see cref="GrayscaleMaterial"/>.</summary>
    public Shader? GrayscaleShader { get; set; }

    /// <summary>
    /// KUIGrayscaleImage takes it when a style is set, so it has to exist by then; an image styled
    /// earlier keeps its former material.
    /// </summary>
    public Material? GrayscaleMaterial { get; private set; }

    /// <summary>
    /// One shared bit is enough: Default passes, while SoundEffects alone gives 2 &amp; 1 = 0 and
    /// doesn't.
    /// </summary>
    public static bool ShouldStyleBackground(eStyleMask mask) => (mask & eStyleMask.Background) != 0;

    public static bool ShouldStyleText(eStyleMask mask) => (mask & eStyleMask.Text) != 0;

    /// <summary>
    /// A missing material or property is passed over, so a shader that knows only some of the grey
    /// colours can still be used.
    /// </summary>
    public static void SetColor(Material? material, string name, Color color)
    {
        if (material is not null && material.HasProperty(name))
            material.SetColor(name, color);
    }

    protected override void OnLoad() => CreateMaterials();

    protected override void OnUnload() => DestroyMaterials();

    public void CreateMaterials()
    {
        if (GrayscaleShader is null)
            return;
        GrayscaleMaterial = new Material(GrayscaleShader) { Name = MaterialNames.GRAYSCALE };
        // The values are copied now; a later change of GrayscaleColors doesn't reach this
        // material.
        SetColor(GrayscaleMaterial, PropertyNames.GRAYSCALE_BASE_COLOR, GrayscaleColors.BaseColor);
        SetColor(GrayscaleMaterial, PropertyNames.GRAYSCALE_HIGHLIGHT_COLOR, GrayscaleColors.HighlightColor);
        SetColor(GrayscaleMaterial, PropertyNames.GRAYSCALE_OUTLINE_COLOR, GrayscaleColors.OutlineColor);
    }

    public void DestroyMaterials() => GrayscaleMaterial?.Destroy();

    /// <summary>Sets all other colours from the primary, the neutral and the disabled one.</summary>
    public void GenerateColorSchemeFromPrimaryColor()
    {
        // Set first, because the blocks below read the new text colour.
        TextColor = Inverted(NeutralColor);
        var light = PrimaryColor.Lighten(0.25f);
        // Highlighted equals normal, so the button's face changes only when pressed: a white
        // neutral goes a tenth of the way to black, to 0.9 in each channel.
        ButtonColors = With(ButtonColors, NeutralColor, NeutralColor, Color.Lerp(NeutralColor, Color.Black, 0.1f), DisabledColor);
        // A disabled label lies halfway between text and disabled colour: black and a grey of 127
        // give about 63.
        ButtonTextColors = With(ButtonTextColors, TextColor, light, PrimaryColor, Color.Lerp(TextColor, DisabledColor, 0.5f));
        // A pressed toggle goes halfway to the primary colour, much further than a plain button,
        // so white over a black primary turns middle grey.
        ToggleButtonColors = With(ToggleButtonColors, NeutralColor, NeutralColor, Color.Lerp(NeutralColor, PrimaryColor, 0.5f), DisabledColor);
        // Compared with plain buttons, the text and primary colours change places between normal
        // and pressed.
        ToggleButtonTextColors = With(ToggleButtonTextColors, PrimaryColor, light, TextColor, Color.Lerp(PrimaryColor, DisabledColor, 0.5f));
        // One dark shade serves both the highlighted and the pressed state.
        var darkActive = ToggleSwitchActiveColor.Darken(0.5f);
        ToggleSwitchColors = With(ToggleSwitchColors, ToggleSwitchActiveColor, darkActive, darkActive, ToggleSwitchInactiveColor);
        SetBrandColors();
    }

    /// <summary>As above, for screens that are steered by a remote control: what is chosen stands out more.</summary>
    public void InitializeAppleTVColors()
    {
        TextColor = Inverted(NeutralColor);
        // Highlighting takes a quarter of the darkening that pressing does: a factor of 0.5
        // darkens by 0.125 here and by 0.5 below.
        var chosen = PrimaryColor.Darken(DarkeningFactor * 0.25f);
        var pressed = PrimaryColor.Darken(DarkeningFactor);
        // Here the highlighted face leaves the neutral colour for a dark primary, whereas the
        // other scheme keeps it neutral.
        ButtonColors = With(ButtonColors, NeutralColor, chosen, pressed, DisabledColor);
        ButtonTextColors = With(ButtonTextColors, TextColor, PrimaryColor, NeutralColor, DisabledColor);
        ToggleButtonColors = With(ToggleButtonColors, NeutralColor, chosen, pressed, DisabledColor);
        // The normal label is black whatever the neutral colour is; it doesn't follow TextColor.
        ToggleButtonTextColors = With(ToggleButtonTextColors, Color.Black, NeutralColor, NeutralColor, DisabledColor);
        // The highlighted shade comes from the inactive colour and the pressed one from the active
        // colour, so the two states differ, unlike in the other scheme.
        ToggleSwitchColors = With(ToggleSwitchColors, ToggleSwitchActiveColor, ToggleSwitchInactiveColor.Darken(0.5f),
            ToggleSwitchActiveColor.Darken(0.5f), ToggleSwitchInactiveColor);
        SetBrandColors();
    }

    /// <summary>
    /// Grey pictures and the background both take the primary colour here. The outline uses
    /// DarkeningFactor, so that factor has an effect in both schemes.
    /// </summary>
    private void SetBrandColors()
    {
        GrayscaleColors = new(PrimaryColor, Color.White, PrimaryColor.Darken(DarkeningFactor));
        BackgroundColor = PrimaryColor;
    }

    /// <summary>
    /// Alpha is left out, or an opaque colour would come back transparent.
    /// </summary>
    private static Color Inverted(Color color) => KorvoUI.Extensions.ColorExtensions.Invert(color, includeAlpha: false);

    /// <summary>
    /// Replaces the four state colours in a copy and keeps whatever else the block holds, which is
    /// why callers pass the present block and assign the result back.
    /// </summary>
    private static ColorBlock With(ColorBlock block, Color normal, Color highlighted, Color pressed, Color disabled)
        => block with { Normal = normal, Highlighted = highlighted, Pressed = pressed, Disabled = disabled };
}
