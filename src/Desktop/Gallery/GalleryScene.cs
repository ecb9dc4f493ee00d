/*
 * Lays out a test screen in which each builder places one group of samples at fixed world
 * positions, around a middle at (0, 0) with y growing upwards. Build runs them one after another;
 * BuildShapes must come before BuildSlider, which scales the star that it returns. Place, Write
 * and Sprite do the common work of making an object, a label and a loaded picture. A smaller z is
 * nearer to the camera at -100, so the z values decide what lies over what. After Build,
 * components and click handlers keep the scene moving.
 */
namespace Game;

/// <summary>
/// Everything that the engine layer can show, on one screen: the first thing to look at when something looks wrong.
/// </summary>
internal sealed class GalleryScene : ISceneLayout
{
    public const string NAME = "Gallery";

    // the mirror doesn't see itself
    private const int MIRROR_LAYER = 1;

    public static readonly Color Ink = Color.Parse("#5b2a5e");

    private static readonly string[] s_Scripts =
    [
        "English: What a lovely hat!", "Tiếng Việt: Chiếc mũ thật xinh!", "Русский: Какая шляпка!", "Ελληνικά: Τι ωραίο καπέλο!",
        "العربية: يا لها من قبعة جميلة 123", "עברית: איזה כובע יפה 123", "हिन्दी: कितनी प्यारी टोपी है!",
        "ไทย: หมวกสวยจังเลย", "中文：多漂亮的帽子！", "日本語：すてきなぼうし！", "한국어: 모자가 정말 예뻐요!",
    ];

    public void Build()
    {
        BuildStage();
        BuildEffects(y: 440);
        var star = BuildShapes(y: 290);
        BuildSlider(star, x: 270, y: 60);
        BuildPlayground();
        BuildMirror(x: -280, y: 60);
        BuildTexts(top: -140);
        BuildConsole(x: 0, y: -480);
        NetworkPanel.Build(x: 240, y: -480);
    }

    /// <summary>A camera, and the background.</summary>
    public static void BuildStage()
    {
        new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>().Transform.Position = new(0, 0, -100);
        var (top, bottom) = (Color.Parse("#fff3e2"), Color.Parse("#ffc9de"));
        var mesh = Mesh.Quad(768, 1024);
        // One colour for each corner of the quad, the lower pair first; the blend between them
        // makes the background's gradient.
        mesh.Colors = [bottom, bottom, top, top];
        Place("Background", 0, 0, z: 50).Add(new MeshRenderer { Mesh = mesh });
    }

    /// <summary>One picture through every effect that a material has.</summary>
    private static void BuildEffects(float y)
    {
        (string Label, Effects Effects, Action<Material> Set)[] cells =
        [
            ("plain", Effects.None, _ => { }),
            ("tint", Effects.None, m => m.Color = Color.Parse("#ff9ad5")),
            ("fade", Effects.None, m => m.Color = Color.White.WithAlpha(0.4f)),
            ("grey", Effects.Greyscale, _ => { }),
            ("height", Effects.ClipHeight, m => { m.SetFloat("_PositionTop", y + 20); m.SetFloat("_PositionBottom", y - 30); }),
            ("width", Effects.ClipWidth, m => { m.SetFloat("_PositionLeft", 130); m.SetFloat("_PositionRight", 190); }),
            ("mask", Effects.Mask, m => m.SetTexture("_SrcTex", Heart())),
            ("shine", Effects.Shine, m => m.SetFloat("_ShineWidth", 0.2f)),
        ];
        for (int i = 0; i < cells.Length; i++)
        {
            // Cells stand from -330 to 328. The clipping effects take world positions, not places
            // within the picture: the width cell is the sixth, at -330 + 5 * 94 = 140, and its
            // limits of 130 and 190 are written for that spot. Putting a cell before it, or
            // changing the step, means changing those limits too.
            float x = -330 + i * 94;
            // Each cell has a material of its own, so what Set changes doesn't reach its
            // neighbours.
            var material = new Material(new Shader(cells[i].Label, cells[i].Effects));
            cells[i].Set(material);
            var picture = Place(cells[i].Label, x, y, z: 0);
            picture.Add(new SpriteRenderer { Sprite = Sprite("Buttons/home-up"), SharedMaterial = material });
            picture.Transform.LocalScale = new(0.8f);
            // Shining moves the light by setting _ShineLocation on every update; the cell itself
            // only sets the light's width.
            if (cells[i].Effects == Effects.Shine)
                picture.Add<Shining>();
            Write(cells[i].Label, x, y - 58, size: 18);
        }
    }

    /// <summary>Stretched, turned, made of triangles, animated, flying.</summary>
    private static Transform BuildShapes(float y)
    {
        Place("Stretched", -270, y, z: 1).Add(new SpriteRenderer { Sprite = Sprite("Kit/panel"), Size = new(190, 130) });
        Write("stretched", -270, y);

        var turned = Place("Turned", -100, y, z: 0);
        turned.Add(new SpriteRenderer { Sprite = Sprite("Kit/badge-music") });
        turned.Add<Turning>();

        var star = Place("Star", 20, y, z: 0);
        star.Add(new MeshRenderer { Mesh = Star(60) });

        // Two pictures at two per second: each stays for half a second, and the loop goes on
        // without end.
        var toggle = Place("Animated", 150, y, z: 0).Add(new AnimatedSprite
        {
            Clips = [new SpriteClip("switch", [new(Sprite("Kit/toggle-on")), new(Sprite("Kit/toggle-off"))], FramesPerSecond: 2f, IsLooping: true)],
        });
        toggle.Play("switch");

        Place("Sparkles", 290, y, z: 0).Add(new ParticleSystem { Sprites = [Sprite("Effects/sparkle-star")], Rate = 12f, Speed = 90f, Spin = 90f }).Play();
        return star.Transform;
    }

    /// <summary>A control of the interface toolkit, on a canvas of its own.</summary>
    private static void BuildSlider(Transform star, float x, float y)
    {
        // No other method of this class makes an event system, so the console's key shares this
        // one.
        new SceneObject("Events").Add<EventSystem>();
        var canvas = Place("Canvas", x, y, z: -2);
        canvas.Add(Rectangle.At(0, 0, 180, 60));
        canvas.Add<Canvas>();
        canvas.Add(new Image { Color = Color.White.WithAlpha(0.5f) });
        // The margins leave 180 - 30 - 30 = 120 for the handle's middle to travel. At either end
        // the handle, 50 wide, reaches 60 + 25 = 85 from the centre and so stays within the bar's
        // 90.
        var way = new SceneObject("Way", canvas).Add(Rectangle.Fill(left: 30, right: 30));
        var handle = new SceneObject("Handle", way.Owner).Add(Rectangle.At(0, 0, 50, 50));
        handle.Owner.Add(new Image { Sprite = Sprite("Kit/badge-music") });
        // The value begins at 1 to agree with the star's unscaled size. The handler is added only
        // after the value is set, so it first runs on a later change.
        canvas.Add(new Slider { Handle = handle, TargetGraphic = handle.Get<Image>(), Value = 1f }).Changed += size => star.LocalScale = new(size);
        Write("size of the star", x, y - 50, size: 18);
    }

    private static void BuildPlayground()
    {
        var kitten = Place("Kitten", 0, 50, z: -5);
        kitten.Add(new SpriteRenderer { Sprite = Sprite("Loading/kitten") });
        kitten.Transform.LocalScale = new(0.8f);
        // Chime rings only for a hit on a collider whose owner is its own object, so the kitten
        // needs this one.
        kitten.Add<BoxCollider>();
        kitten.Add<Pinchable>();
        kitten.Add<Chime>();
        // FingerMarks places its rings relative to the middle of the screen, so their parent has
        // to stay at (0, 0).
        Place("Fingers", 0, 0, z: -20).Add<FingerMarks>();
        Write("drag me, wheel: bigger, right button: turn", 0, -98, size: 18);
    }

    /// <summary>The kitten once more, through a second camera that draws into a texture.</summary>
    private static void BuildMirror(float x, float y)
    {
        var texture = new Texture(300, 300);
        // Stands right before the kitten, which BuildPlayground puts at (0, 50); if one moves, the
        // other must follow.
        var camera = new SceneObject("Mirror camera") { Transform = { Position = new(0, 50, -100) } };
        // The mask holds one bit for each layer: 1 is the bit of layer 0, so objects on
        // MIRROR_LAYER, whose bit is 2, are left out.
        camera.Add(new Camera { TargetTexture = texture, OrthographicSize = 140, ClearColor = Color.Parse("#bfe8ff"), LayerMask = 1 });

        var mirror = Place("Mirror", x, y, z: 1);
        mirror.Layer = MIRROR_LAYER;
        // At two pixels per unit, the 300 pixels of the texture appear 150 units wide.
        mirror.Add(new SpriteRenderer { Sprite = new Sprite(texture, pixelsPerUnit: 2f) });
        Write("camera", x, y - 92, size: 18);
    }

    private static void BuildTexts(float top)
    {
        // Two to a row: the whole-number division i / 2 gives the row, so 0 and 1 share the first.
        // The eleventh text, i = 10, stands alone on the left at top - 220, above the styled line
        // at top - 290.
        for (int i = 0; i < s_Scripts.Length; i++)
            Write(s_Scripts[i], i % 2 == 0 ? -185 : 185, top - i / 2 * 44, size: 24);
        Write("<b>bold</b>, <color=#e0218a>pink</color> and <size=40>large</size>", -150, top - 290, size: 28);
        Place("Contour", 210, top - 290, z: -1).Add(new TextMesh
        {
            Text = "with a contour", FontStyle = FontStyle.Bold, Contour = new(Ink), Anchor = TextAnchor.MiddleCenter,
        });
    }

    /// <summary>A key that shows and hides the console for messages about ads, with a few lines in it.</summary>
    private static void BuildConsole(float x, float y)
    {
        var console = AdConsolePanel.Build();
        // On this layer the mirror's camera passes over the console too.
        console.SetLayerOfTree(MIRROR_LAYER);
        console.IsActive = false;
        AdvertisementConsole.m_DrawConsole = true;
        // Goes through the enum itself, so a level added there gets its line without a change
        // here.
        foreach (var level in Enum.GetValues<AdvertisementConsole.eLevel>())
            AdvertisementConsole.LogMessage(level, $"This is how a line of the level {level} looks.");

        var key = Place("Console key", x, y, z: -2);
        key.Add(Rectangle.At(0, 0, 200, 48));
        key.Add<Canvas>();
        key.Add(new Image { Color = Color.White.WithAlpha(0.5f) });
        key.Add<Button>().Clicked += () => console.IsActive = !console.IsActive;
        console.Get<AdvertisementConsole>()!.m_ToggleButton = key.Add<Korvo.Advertisements.Debugging.ToggleAdvertisementConsoleButton>();
        // Write puts its text at z = -1, which is behind the key at -2, so the label is brought
        // forward to -3.
        Write("ad console", x, y).Transform.Position = new(x, y, -3);
    }

    private static Texture Heart()
    {
        const int SIZE = 128;
        var heart = new Texture(SIZE, SIZE);
        // Pixels run row by row: i % SIZE is the column and i / SIZE the row. Dividing by 50 and
        // shifting maps columns to about -1.28 to 1.26 and rows to -1.15 to 1.39, which holds the
        // whole heart with a clear border. Column 64 becomes x = 0, the axis of symmetry.
        heart.SetPixels([.. Enumerable.Range(0, SIZE * SIZE).Select(i => IsIn(i % SIZE / 50f - 1.28f, i / SIZE / 50f - 1.15f) ? Color.White : Color.Clear)]);
        return heart;

        static bool IsIn(float x, float y) => MathF.Pow(x * x + y * y - 1f, 3f) < x * x * y * y * y;
    }

    private static Mesh Star(float radius)
    {
        const int POINTS = 10;
        var mesh = new Mesh
        {
            Vertices = [Vector3.Zero, .. Enumerable.Range(0, POINTS).Select(i => Corner(i, i % 2 == 0 ? radius : radius * 0.45f))],
            Triangles = [.. Enumerable.Range(0, POINTS).SelectMany(i => new[] { 0, i + 1, (i + 1) % POINTS + 1 })],
        };
        // Needs one colour for each vertex in the same order, the middle first; a change to the
        // vertices has to be made here too.
        mesh.Colors = [Color.White, .. Enumerable.Range(0, POINTS).Select(i => Color.Lerp(Color.Parse("#ff5fa8"), Color.Parse("#5fc8ff"), i / (float)POINTS))];
        return mesh;

        static Vector3 Corner(int i, float radius)
        {
            // Sine goes to x and cosine to y, so corner 0 points straight up and the others follow
            // clockwise, 36 degrees apart.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / POINTS);
            return new(sin * radius, cos * radius, 0);
        }
    }

    public static TextMesh Write(string text, float x, float y, int size = 22)
        => Place(text, x, y, z: -1).Add(new TextMesh { Text = text, FontSize = size, Color = Ink, Anchor = TextAnchor.MiddleCenter });

    public static SceneObject Place(string name, float x, float y, float z)
        => new(name) { Transform = { Position = new(x, y, z) } };

    /// <summary>
    /// A missing picture stops the building of the scene at once and names its path, instead of
    /// leaving an empty spot.
    /// </summary>
    public static Sprite Sprite(string path)
        => Resources.Load<Sprite>($"Art/UI/{path}") ?? throw new FileNotFoundException($"The content has no picture 'Art/UI/{path}': build it anew.");
}
