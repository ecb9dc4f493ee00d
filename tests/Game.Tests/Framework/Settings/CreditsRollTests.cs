namespace Game;

/// <summary>A roll 400 high whose lines move by 200 a second.</summary>
public sealed class CreditsRollTests : IDisposable
{
    private const string FIVE = """
        <credits>
          <section><text type="sectionTitle">Title</text><text type="heading">Heading</text><text type="image">0</text><text type="image">1</text></section>
          <text>outside of all sections</text>
          <section><text type="image">-1</text><text>Name</text><text type="copyright">Copyright</text></section>
        </credits>
        """;

    private readonly TouchStage m_Stage = new();
    private int m_Ends;

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    [InlineData(FIVE, 100, "Title Heading picture Name Copyright", 2)]
    [InlineData(FIVE, 2, "Title Heading picture Name Copyright", 2)]
    [InlineData("<credits><text>One</text><text>Two</text></credits>", 100, "One Two", 0)]
    [InlineData("<credits/>", 100, "", 0)]
    public void Every_line_passes_once_and_then_the_roll_ends(string file, int window, string expected, int warnings)
    {
        var roll = Start(file, window);
        var seen = new List<Renderer>();
        for (int frame = 0; frame < 400; frame++)
        {
            var lines = roll.GetAllInChildren<Renderer>();
            Assert.InRange(lines.Count, 0, window);
            Assert.Equal(lines.Count == 0 && frame > 0 ? 1 : 0, m_Ends);
            Assert.Equal(lines.OrderByDescending(line => line.Transform.Position.Y), lines);
            Assert.All(lines.Zip(lines.Skip(1)), pair =>
                Assert.True(pair.First.Transform.Position.Y - pair.Second.Transform.Position.Y > pair.First.Get<BoxCollider>()!.Size.Y - 0.1f));
            Assert.All(lines, line => Assert.Equal((Effects.ClipHeight, 180f, -180f), (line.Material.Shader.Effects, line.Material.GetFloat("_PositionTop"), line.Material.GetFloat("_PositionBottom"))));
            seen.AddRange(lines.Except(seen).ToList());
            m_Stage.Play(".");
        }
        Assert.Equal((expected, 1), (string.Join(' ', seen.Select(line => (line as TextMesh)?.Text ?? "picture")), m_Ends));
        Assert.Equal(warnings, m_Stage.Lines.Count(line => line.StartsWith("Warning", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_loop_begins_again_below_until_it_is_flushed()
    {
        var roll = Start(FIVE, 100);
        roll.m_IsLooping = true;
        for (int frame = 0; frame < 1000 && m_Ends < 2; frame++)
            m_Stage.Play(".");
        Assert.Equal((2, -200f), (m_Ends, Height(roll)));
        roll.FlushCredits();
        m_Stage.Play(". . .");
        Assert.Equal((2, 0), (m_Ends, roll.Transform.ChildCount));
    }

    // a frame is a 64th of a second
    [Theory]
    [InlineData("0>(0,-22)", -2f, -20f)]
    [InlineData("0>(0,-80)", -60f, -110f)]
    [InlineData("0>(0,-20.5)", -0.5f, 0f)]
    public void A_finger_holds_and_drags_the_roll_and_a_fling_glides_on(string move, float dragged, float glided)
    {
        var roll = Start(FIVE, 100);
        m_Stage.Play("0+(0,0)");
        float held = Height(roll);
        m_Stage.Play($"0>(0,-8) . 0>(0,-20) {move}");
        Assert.Equal(held + dragged, Height(roll), 0.01f);

        float lowest = Height(roll);
        m_Stage.Play("0-");
        for (int frame = 0; frame < 64; frame++)
        {
            lowest = Math.Min(lowest, Height(roll));
            m_Stage.Play(".");
        }
        Assert.Equal(held + dragged + glided, lowest, 1.5f);
        Assert.True(Height(roll) > lowest + 30f);
    }

    [Fact]
    public void A_step_without_time_keeps_the_speed()
    {
        var roll = Start(FIVE, 100);
        m_Stage.Play("0+(0,0) 0>(0,-20) 0>(0,-20.5)");
        float held = Height(roll);
        roll.OnTouchMoved(new() { position = new(384f, 512f - 21.5f) });
        roll.OnTouchEnded(new());
        m_Stage.Play(".");
        Assert.True(Height(roll) > held);
    }

    private static float Height(Credits roll) => roll.Transform.GetChild(0).Position.Y;

    private Credits Start(string file, int window)
    {
        TestContent.Add("XML/Credits/EN/Roll", file);
        var clipping = new Shader("Clip", Effects.ClipHeight);
        var roll = TouchStage.Thing("Roll", 0f, 0f, size: 400f).Add(new Credits
        {
            m_FileName = "Roll", m_NumLinesToScroll = window, m_IsAutoScroll = true, m_ScrollSpeed = 200f,
            m_SectionNameTextSize = 2f, m_HeadingTextSize = 1.5f, m_NameTextSize = 1f, m_CopyrightTextSize = 0.5f,
            m_CreditsTextLineObj = new("Line", () => new SceneObject().Add(new TextMesh { FontSize = 30 }).Owner),
            m_ImageObjects = [new("Picture", () => new SceneObject().Add(new SpriteRenderer { Sprite = new(new Texture(40, 40)) }).Owner)],
            m_TopLimitTransform = Mark(200f), m_TopClipLimitTransform = Mark(180f), m_BottomLimitTransform = Mark(-200f), m_BottomClipLimitTransform = Mark(-180f),
            m_ClippingTextMeshShader = clipping, m_ClippingImageShader = clipping,
        });
        m_Stage.Play(".");
        roll.StartCredits(() => m_Ends++);
        return roll;

        static Transform Mark(float height) => new SceneObject { Transform = { Position = new(0f, height, 0f) } }.Transform;
    }
}
