using System.Collections;

namespace Game;

/// <summary>A card of the gallery's grid: the names of what it shows, the real thing, and a line with what its observers last heard.</summary>
/// <param name="columns">Of six.</param>
/// <param name="rows">Of four.</param>
internal sealed class Cell(string title, Action<Cell> fill, int columns = 2, int rows = 1) : Observer
{
    private const int COLUMNS = 6, ROWS = 4;

    private static readonly Vector2 s_Unit = new(125f, 227f), s_UpperLeft = new(-375f, 408f);

    private BoundedText? m_Line;
    private int m_SaidInFrame = -1;

    /// <summary>Once, when everything on the page has been made and is running.</summary>
    public event Action? Shown;

    /// <summary>In every frame.</summary>
    public event Action? Stepped;

    public static KorvoSpriteAtlasData Atlas => KorvoSpriteAtlasData.Load(InterfaceArt.FOLDER + "Gallery");

    public string Line => m_Line!.CurrentText;

    private Vector2 Size => s_Unit * new Vector2(columns, rows);

    protected override void OnStart()
    {
        Shown?.Invoke();
        StartRoutine(Step());
    }

    /// <summary>Each takes the first place in reading order that is free.</summary>
    public static void LayOut(SceneObject page, Cell[] cells)
    {
        var free = Enumerable.Range(0, COLUMNS * ROWS).ToList();
        foreach (var cell in cells)
            cell.Build(page, free);
    }

    public static SoundClip? Sound(string name) => AudioManager.LoadClip("Audio/SFX/" + name);

    public void Say(string words)
    {
        m_SaidInFrame = Time.FrameCount;
        Show(words);
    }

    public T Listen<T>(T subject) where T : ISubject
    {
        subject.RegisterObserver(this);
        return subject;
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        // a tap on a button in a view ends the view's touch too, and the button's words tell more
        if (m_SaidInFrame != Time.FrameCount)
            Show(args is float value ? FormattableString.Invariant($"{value:0.##}") : $"{args}");
    }

    /// <summary>A picture of the gallery's own atlas.</summary>
    public T AddSprite<T>(string name, string picture, float x, float y, float scale, T sprite) where T : KorvoSprite
    {
        var home = Owner.AddGroup(name, x, y);
        home.Transform.LocalScale = new(scale, scale, 1f);
        sprite.SwitchCollectionAndSprite(Atlas, picture);
        return home.Add(sprite);
    }

    public UIButton AddButton(string name, string picture, float x, float y, UIButtonResponse fired, float width = 72f)
    {
        var button = Owner.AddButton(name, picture, x, y, width, new UIButton());
        button.ButtonFiredResponse += fired;
        return button;
    }

    /// <summary>With a step button at each end.</summary>
    public UISlider AddSlider(string name, float x, float y, float length, UISlider slider)
    {
        var home = Owner.AddGroup(name, x, y);
        var end = (slider.m_IsHorizontal ? Vector2.UnitX : Vector2.UnitY) * length / 2f;
        float turn = slider.m_IsHorizontal ? 0f : 90f;
        home.AddPicture("Kit/slider-track", turn: turn).Size = new(length + 24f, 24f);
        home.Add(new BoxCollider { Size = new(2f * end + new Vector2(44f), 0f) });
        (slider.m_MinBound, slider.m_MaxBound) = (home.AddGroup("Min", -end.X, -end.Y).Transform, home.AddGroup("Max", end.X, end.Y).Transform);
        (slider.m_MinButton, slider.m_MaxButton, slider.m_ValueVelocity) = (AddStep("Less", -1f), AddStep("More", 1f), 6f);
        slider.m_Slider = home.AddPicture("Kit/knob", width: 46f).Transform;
        return home.Add(slider);

        UIButton AddStep(string word, float way)
        {
            var place = way * (end + Vector2.Normalize(end) * 50f);
            var button = home.AddButton(name + word, "Buttons/back", place.X, place.Y, 52f, new UIButton());
            button.Transform.LocalEulerAngles = new(0f, 0f, turn);
            button.m_Sprite!.Transform.LocalScale *= new Vector3(-way, 1f, 1f);
            return button;
        }
    }

    /// <summary>For parts of the kit. Unlike a kit screen's, it lets other touches through.</summary>
    public SceneObject AddCanvas()
    {
        var canvas = Owner.AddArea("Canvas", Rectangle.At(0f, 0f, Size.X, Size.Y));
        canvas.Add<KUICanvas>();
        canvas.Add<Canvas>();
        return canvas;
    }

    private void Show(string words)
    {
        if (words != Line)
            m_Line!.UpdateText(words);
    }

    private IEnumerator Step()
    {
        while (Stepped is not null)
        {
            yield return null;
            Stepped();
        }
    }

    private void Build(SceneObject page, List<int> free)
    {
        int first = free.First(place => place % COLUMNS + columns <= COLUMNS && PlacesFrom(place).All(free.Contains));
        free.RemoveAll(PlacesFrom(first).Contains);
        var middle = s_UpperLeft + (s_Unit * new Vector2(first % COLUMNS, first / COLUMNS) + Size / 2f) * new Vector2(1f, -1f);
        var home = page.AddGroup(title.Split([' ', ',', ':'])[0] + "Cell", middle.X, middle.Y);
        home.Add(this);
        home.AddGroup("Card", z: 20f).AddPicture("Kit/row").Size = Size;
        home.AddText("Name", 0f, Size.Y / 2f - 26f, Size.X - 30f, 26f, 18, ScreenParts.TextColor, new BoundedText()).UpdateText(title);
        m_Line = home.AddText("Line", 0f, 28f - Size.Y / 2f, Size.X - 30f, 24f, 17, KitParts.Berry, new BoundedText());
        fill(this);
    }

    private IEnumerable<int> PlacesFrom(int first) => Enumerable.Range(0, columns * rows).Select(i => first + i % columns + i / columns * COLUMNS);
}
