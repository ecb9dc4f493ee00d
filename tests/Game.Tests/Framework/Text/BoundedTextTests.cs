/*
 * Checks that BoundedText fits the text of a mesh into the box of its collider by breaking lines
 * and by lowering the character size. Make builds a label with a mesh, a box and the text
 * component, the tests write a text, and the size and bounds of the mesh are then compared with
 * WIDTH and HEIGHT. The last test covers the calculator that measures widths.
 */
namespace Game;

public sealed class BoundedTextTests : IDisposable
{
    private const float WIDTH = 300f;
    private const float HEIGHT = 100f;

    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    /// <summary>
    /// Each row has the text, the expected number of lines and whether it must shrink. A single
    /// long word offers no place to break, so it stays on one line and only shrinks. The Chinese
    /// text has no spaces, and its zero-width spaces mark where it may break.
    /// </summary>
    public static TheoryData<string, int, bool> Texts => new()
    {
        { "Hello", 1, false },
        { "Do you want to stop playing and go to bed now?", 3, true },
        { "Donaudampfschifffahrtsgesellschaft", 1, true },
        { "Хочешь закончить игру?", 2, true },
        { "Превысокомногорассмотрительствующий", 1, true },
        { "هل تريد التوقف عن اللعب؟", 2, false },
        { "क्या आप खेलना बंद करना चाहते हैं?", 2, false },
        { "您想停止\u200B游戏吗？\u200B现在就\u200B去睡觉", 2, true },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void A_text_is_broken_and_shrunk_until_its_box_holds_it(string text, int lines, bool isSmaller)
    {
        var label = Make(isMultiline: true);
        label.UpdateText(text);

        var mesh = label.Get<TextMesh>()!;
        Assert.Equal(lines, mesh.Text.Split('\n').Length);
        Assert.Equal(isSmaller, mesh.CharacterSize < 1f);
        // The lower bound of 1 catches an empty mesh, which would fit into any box.
        Assert.InRange(mesh.Bounds.Size.X, 1f, WIDTH + 0.1f);
        Assert.InRange(mesh.Bounds.Size.Y, 1f, HEIGHT + 0.1f);
        // Breaking may swap spaces for line breaks, so the texts are compared without either, to
        // show that no letter was lost.
        Assert.Equal(Squeeze(text), Squeeze(mesh.Text));
    }

    [Fact]
    public void On_one_line_it_only_shrinks_and_never_below_its_smallest_size()
    {
        var label = Make(isMultiline: false);
        label.m_CharacterSizeMin = 0.5f;
        label.UpdateText("one\ntwo three four five six");
        var mesh = label.Get<TextMesh>()!;
        Assert.Equal("one two three four five six", mesh.Text);
        Assert.Equal(WIDTH, mesh.Bounds.Size.X, 0.1f);

        // Too long for the box even at half size: the minimum wins over fitting.
        label.UpdateText(new string('m', 100));
        Assert.Equal(0.5f, mesh.CharacterSize);
        // A short text must return to full size, so fitting may not start from the last shrunken
        // size.
        label.UpdateText("one");
        Assert.Equal(1f, mesh.CharacterSize);
    }

    [Fact]
    public void A_text_written_to_the_mesh_is_fitted_after_the_frame_also_on_a_turned_label()
    {
        var label = Make(isMultiline: false);
        // Bounds lie along the axes, so those of a turned text don't show its width. The label has
        // to be measured as if upright and keep its angle.
        label.Transform.EulerAngles = new(0f, 0f, 45f);
        m_Engine.Step();
        int refreshed = 0;
        label.OnTextRefreshed += () => refreshed++;
        var mesh = label.Get<TextMesh>()!;
        mesh.Text = "Donaudampfschifffahrtsgesellschaft";
        m_Engine.Step(2);

        // Fitting writes to the mesh itself, and that must not set off another round.
        Assert.Equal(1, refreshed);
        Assert.Equal(45f, label.Transform.EulerAngles.Z, 0.01f);
        // Turned back only so that the bounds show the true width again.
        label.Transform.EulerAngles = default;
        Assert.Equal(WIDTH, mesh.Bounds.Size.X, 0.1f);
    }

    [Fact]
    public void A_copy_of_a_shrunk_label_knows_its_full_size()
    {
        var label = Make(isMultiline: false);
        label.UpdateText("Donaudampfschifffahrtsgesellschaft");
        // The copy is made while the mesh is shrunk. Taking that size for the full one would keep
        // the copy small for good.
        var copy = label.Owner.Duplicate<BoundedText>();
        copy.UpdateText("a");
        Assert.Equal(1f, copy.Get<TextMesh>()!.CharacterSize);
    }

    [Theory]
    [InlineData("a\nabc", "abc")]
    [InlineData("<b>a</b>", "a")]
    [InlineData("", "")]
    public void The_calculator_measures_the_widest_line_without_tags(string text, string asWideAs)
    {
        var mesh = new SceneObject("Label").Add(new TextMesh { Text = "shown" });
        var calculator = new TextSizeCalculator(mesh);
        // A tag that never closes must neither throw nor disturb the measurements that follow.
        calculator.GetTextWidth("an unclosed <b");
        Assert.Equal(calculator.GetTextWidth(asWideAs), calculator.GetTextWidth(text), 0.01f);
        // The calculator measures with the mesh it was given, so it has to put back the text shown
        // there.
        Assert.Equal("shown", mesh.Text);
    }

    private static BoundedText Make(bool isMultiline)
    {
        var label = new SceneObject("Label");
        label.Add(new TextMesh { Anchor = TextAnchor.MiddleCenter });
        // The box goes on before BoundedText, which takes its limits from it.
        label.Add(new BoxCollider { Size = new(WIDTH, HEIGHT, 1f), Center = default });
        return label.Add(new BoundedText { m_IsMultiline = isMultiline, m_MultilineCharacterSizeStep = 0.05f });
    }

    private static string Squeeze(string text) => string.Concat(text.Where(c => !char.IsWhiteSpace(c) && c != '\u200B'));
}
