/*
 * Shows components that work on sprites' materials, texture tiling and atlases. Cells pairs each
 * title with a fill method, and the two tiling cells share AddTiles for the quad and Tell for the
 * line that reports its tiling. Boxes drives two boxes and a number from one slider through the
 * cell's step. Builder calculates the data of an atlas builder back from an atlas that exists
 * already, and prints it beside the page.
 */
namespace Game;

internal static class MaterialsPage
{
    /// <summary>
    /// Three cells of two places, two of three and two of six add up to the grid's 24.
    /// </summary>
    public static Cell[] Cells() =>
    [
        new("LocalizedSprite", Language),
        new("MaterialColorSetter", Colour),
        new("ClippingShaderManager", Clipping),
        new("AutoTileUV", cell => Tell(cell, AddTiles(cell.Owner, "Tiles", new(288f, 96f)).Owner.Add(new AutoTileUV { m_AutoTileVertically = true })), columns: 3),
        new("KeepTilingRatio", cell => Tell(cell, AddTiles(cell.Owner, "Tiles", new(288f, 96f)).Owner.Add(new KeepTilingRatio { m_TilingPerUnit = new(1f / 48f) })), columns: 3),
        new("ScalableBox, DataInfoTextView", Boxes, columns: 3, rows: 2),
        new("KorvoSpriteAtlasBuilder", Builder, columns: 3, rows: 2),
    ];

    /// <summary>
    /// The limits hang on the cell and not on the thing clipped, so they stay where they are when
    /// the thing moves or scales.
    /// </summary>
    public static ClippingShaderManager AddClipping(Cell cell, SceneObject thing, float top, float bottom) => thing.Add(new ClippingShaderManager
    {
        m_ClippingImageShader = Shader.Find(Shaders.CLIP_HEIGHT),
        m_ClippingShaderTopTransform = cell.Owner.AddGroup("Top", y: top).Transform,
        m_ClippingShaderBottomTransform = cell.Owner.AddGroup("Bottom", y: bottom).Transform,
    });

    private static MeshRenderer AddTiles(SceneObject parent, string name, Vector2 size, float x = 0f)
        => parent.AddGroup(name, x).Add(new MeshRenderer { Mesh = Mesh.Quad(size.X, size.Y), SharedMaterial = Resources.Load<Material>(InterfaceArt.FOLDER + "gallery-tile") });

    /// <summary>
    /// The pattern with var matches in every case and only gives the scale a name, so the empty
    /// string is never used.
    /// </summary>
    private static void Tell(Cell cell, Component tiling)
        => cell.Stepped += () => cell.Say(tiling.Get<Renderer>()!.Material.TextureScale is var tiles ? $"{tiles.X:0} × {tiles.Y:0} tiles" : "");

    private static void Language(Cell cell)
    {
        var word = cell.AddSprite("Word", "hello_EN", -38f, 0f, 0.75f, new KorvoSprite()).Owner.Add(new LocalizedSprite { m_SpriteBaseName = "hello_", m_FallbackLanguage = "EN" });
        cell.AddButton("Language", "Buttons/restart", 72f, 0f, () =>
        {
            var service = CoreServices.Get<ILocalizationService>()!;
            // Goes from de to fr to en and back to de. A missing or different locale starts at de.
            service.Locale = Locale.Parse(service.Locale?.ID switch { "de" => "fr", "fr" => "en", _ => "de" });
            word.Localize();
            // Names the sprite really in use next to the locale, so a fall back to EN can be seen.
            cell.Say($"{service.Locale?.ID}: {word.Get<KorvoSprite>()!.CurrentSprite}");
        });
    }

    private static void Colour(Cell cell)
    {
        var setter = cell.AddSprite("Colour", "off", -40f, 0f, 1.3f, new KorvoSprite()).Owner.Add(new MaterialColorSetter { m_ColorToUse = Color.Parse("#ffce47") });
        cell.AddButton("Paint", "Buttons/restart", 68f, 0f, () =>
        {
            // Passes the channels round: #ffce47 becomes #47ffce, then #ce47ff, and the third tap
            // brings the first colour back. The field alone isn't enough, SetColor applies it.
            setter.m_ColorToUse = new(setter.m_ColorToUse.B, setter.m_ColorToUse.R, setter.m_ColorToUse.G, 1f);
            setter.SetColor();
        });
    }

    private static void Clipping(Cell cell)
    {
        var clips = cell.Owner.Add(new KorvoSpriteAnimationData { AnimationClips = [MotionPage.Count(default)] });
        // The band between the limits is 72 high, around the middle of the sprite.
        AddClipping(cell, cell.AddSprite("Clipped", "1", 0f, 0f, 1.5f, new KorvoAnimatedSprite { AnimationData = clips, PlayAutomaticallyOnStart = true }).Owner, 36f, -36f);
        cell.Say("through every change of face");
    }

    private static void Boxes(Cell cell)
    {
        ScalableBox[] boxes = [AddBox(cell, 120f, stretches: true), AddBox(cell, 50f, stretches: false)];
        var number = cell.Owner.AddGroup("Number", y: -30f);
        var view = number.Add(new Units { m_TextMesh = number.Add(new TextMesh { Color = ScreenParts.TextColor, FontStyle = FontStyle.Bold, Anchor = TextAnchor.MiddleCenter }) });
        var slider = cell.Listen(cell.AddSlider("Size", 0f, -120f, 190f, new() { m_MaxValue = 240f }));
        // Starts at -1 so that the first step fills the number and both boxes even if the slider
        // stands at 0.
        float shown = -1f;
        cell.Stepped += () =>
        {
            if (shown == slider.CurrentValue)
                return;
            // Keeps the value and shows it in one go. The number is cut to a whole one while the
            // boxes get the fraction: 99.7 reads as 99, and the boxes are 99.7.
            view.UpdateView((int)(shown = slider.CurrentValue));
            Array.ForEach(boxes, box => box.UpdateBoxSize(shown));
        };
    }

    // the middle and the right piece have their left edges on their objects
    private static ScalableBox AddBox(Cell cell, float y, bool stretches)
    {
        var home = cell.Owner.AddGroup(stretches ? "Stretched" : "Tiled", -135f, y);
        // The width is that of the middle piece before any scaling; the piece's offset and the
        // anchor below both follow from it.
        var (middle, right, width) = (home.AddGroup("Middle"), home.AddGroup("End"), stretches ? 20f : 42f);
        // Half the width as offset puts the left edge on the object, so it grows to the right
        // only: 20 wide at 10 spans 0 to 20. The cast gives both branches one type.
        _ = stretches ? middle.AddPicture("Gallery/box-middle", width / 2f) : (Renderer)AddTiles(middle, "Tile", new(width), width / 2f);
        right.AddPicture("Gallery/box-right", 9f);
        return home.Add(new ScalableBox
        {
            m_LeftPiece = home.AddPicture("Gallery/box-left", -9f).Owner, m_MiddlePiece = middle, m_RightPiece = right,
            m_ExpendAnchor = middle.AddGroup("Anchor", width).Transform, m_StretchTexture = stretches,
        });
    }

    // what a tool would have kept of the atlas that the content's build has made
    private static void Builder(Cell cell)
    {
        var (atlas, built) = (Cell.Atlas, Resources.Load<SpriteAtlas>(InterfaceArt.FOLDER + "Gallery")!.Sprites);
        // Takes the first sprite's texture for the whole page, so the atlas needs at least one
        // sprite, and all of them must lie on that page for the wastage to be right.
        var (page, builder) = (built[0].Texture, cell.Owner.Add(new KorvoSpriteAtlasBuilder { AtlasData = atlas, m_AtlasTextures = [built[0].Texture] }));
        // The share of the page that no sprite covers, in percent: 600,000 covered pixels on a
        // page of 1000 by 1000 give 40.
        float wastage = 100f - 100f * built.Sum(sprite => sprite.Area.Width * sprite.Area.Height) / (page.Width * page.Height);
        builder.Resolutions = [.. atlas.Resolutions.Select(r => new AtlasBuilderResolution { Scale = r.Scale, Atlases = { new(wastage, (int)r.Scale * page.Width, (int)r.Scale * page.Height) } })];
        var names = builder.TextureInfoContainer;
        // Added in reverse, so the sort below has something to do; the names are listed in the
        // order it leaves.
        foreach (string name in atlas.Sprites.Reverse())
            names.Add($"Gallery/{name}.svg");
        names.SortByName();
        builder.OnBeforeSerialize();

        // The smaller of the two factors fits the page into 320 by 160 with its proportions kept:
        // 512 by 512 gets 0.3125 and is 160 square.
        cell.Owner.AddGroup("Page", y: 95f).Add(new SpriteRenderer { Sprite = new(page), Size = page.Size * Math.Min(320f / page.Width, 160f / page.Height) });
        // Three names to a row; seven would give rows of three, three and one.
        string text = string.Join(",\n", Enumerable.Range(0, names.Count).Select(i => names[i].Name).Chunk(3).Select(row => string.Join(", ", row)));
        text += "\n" + string.Concat(builder.Resolutions.Select(resolution => $"\n{resolution}: {resolution.Atlases[0]}"));
        cell.Owner.AddGroup("Names", -165f, 0f).Add(new TextMesh { Text = text, FontSize = 17, Color = ScreenParts.TextColor });
        cell.Say($"{builder.NumberOfAtlases} page, {builder.Settings.ShaderType}");
    }

    private sealed class Units : DataInfoTextView
    {
        protected override string FormatData(int data) => base.FormatData(data) + " units";
    }
}
