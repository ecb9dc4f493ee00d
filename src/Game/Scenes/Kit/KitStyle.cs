namespace Game;

/// <summary>The colours of the screens for grown-ups. Most pictures bring their own, so their tints are white.</summary>
public static class KitStyle
{
    private static readonly Color s_Pale = Color.White.WithAlpha(0.45f);

    public static void Register()
    {
        Resources.Add(KUIView.DEFAULT_STYLE_RESOURCE_PATH, Make);
        Resources.Add("UI/KUIStyle", () => new KUIStyle { Style = Resources.Load<KUIStyleResource>(KUIView.DEFAULT_STYLE_RESOURCE_PATH) });
        Resources.Add("UI/Styles/SettingsStyle", MakeForSettings);
    }

    /// <summary>Their title stands on a ribbon, and the words of their buttons on white rows.</summary>
    private static KUIStyleResource MakeForSettings()
    {
        var style = Make();
        (style.PrimaryColor, style.ButtonTextColors) = (KitParts.White, style.ToggleButtonTextColors);
        return style;
    }

    private static KUIStyleResource Make() => new()
    {
        PrimaryColor = Color.Parse("#9a69d4"),
        NeutralColor = KitParts.White,
        DisabledColor = Color.Parse("#b7abc4"),
        TextColor = ScreenParts.TextColor,
        BackgroundColor = Color.Parse("#d3bcf3"),
        ButtonColors = Plain(Color.White, s_Pale),
        ButtonTextColors = Plain(KitParts.White, s_Pale),
        ToggleButtonColors = Plain(Color.White, s_Pale) with { Pressed = Color.Parse("#ffe98f") },
        ToggleButtonTextColors = Plain(ScreenParts.TextColor, ScreenParts.TextColor.WithAlpha(0.45f)),
        // the green track lies over the grey one
        ToggleSwitchColors = Plain(Color.White, Color.White.WithAlpha(0f)),
        GrayscaleColors = new(Color.Parse("#9a69d4"), KitParts.White, KitParts.ContourColor),
        GrayscaleShader = new Shader("Grayscale", Effects.Greyscale),
    };

    private static ColorBlock Plain(Color color, Color disabled) => new(color, color, color, disabled, 1f, 0.1f);
}
