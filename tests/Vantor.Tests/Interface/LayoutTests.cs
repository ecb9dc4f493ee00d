/*
 * Checks that layout groups, anchored rectangles and content fitters give objects the right places
 * and sizes, and that changes spread through the tree in time. The table test builds its group and
 * children from short words with GroupOf and AddChild, steps one frame and compares the places.
 * The other tests change parts by hand and look at the sizes after a step, or at once where none
 * is needed. Failing and Listener hook into the layout pass to show how it deals with errors and
 * whom it tells when.
 */
using System.Globalization;

namespace Vantor;

public sealed class LayoutTests : IDisposable
{
    private readonly TestEngine m_Game = new();

    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// In the padded row 250 - 5 - 25 - 10 - 150 leaves 60 units, 30 for each flexible child. In
    /// the shrinking row 240 units are there for 300 wanted and 150 needed, so each child gets its
    /// minimum plus 0.6 of the rest: 160 and 80. In the first grid three cells take 3 * 70 + 2 * 10
    /// = 230 of 250, so the fourth starts a new row.
    /// </summary>
    [Theory]
    // children: preferred width x height, "+" flexible, "-" can shrink to half; places: left,top,width,height in a group of 250 x 100
    [InlineData("row", "100x30 50x20", "0,0,100,30 110,0,50,20")]
    [InlineData("row LowerRight", "100x30 50x20", "90,70,100,30 200,80,50,20")]
    [InlineData("row padded", "100x30+ 50x20+", "5,5,130,30 145,5,80,20")]
    [InlineData("row", "200x30- 100x20-", "0,0,160,30 170,0,80,20")]
    [InlineData("row fills", "100x30 50x20", "0,0,145,100 155,0,95,100")]
    [InlineData("row keeps", "100x30 50x20", "0,0,40,40 50,0,40,40")]
    [InlineData("column MiddleCenter", "100x30 50x20", "75,20,100,30 100,60,50,20")]
    [InlineData("column", "300x30- 50x20+", "0,0,250,30 0,40,250,20")]
    [InlineData("grid", "1x1 1x1 1x1 1x1", "0,0,70,30 80,0,70,30 160,0,70,30 0,40,70,30")]
    [InlineData("grid2 UpperRight", "1x1 1x1 1x1", "100,0,70,30 180,0,70,30 100,40,70,30")]
    public void Children_get_their_places(string group, string children, string places)
    {
        var canvas = MakeCanvas();
        var area = new SceneObject("Group", canvas).Add(Rectangle.At(30f, 20f, 250f, 100f));
        area.Owner.Add(GroupOf(group));
        foreach (string child in children.Split(' '))
            AddChild(area.Owner, child);
        // neither takes part
        new SceneObject("Off", area.Owner) { IsActive = false }.Add(new LayoutElement { PreferredWidth = 500f });
        new SceneObject("Ignored", area.Owner).Add(new LayoutElement { PreferredWidth = 500f, IsIgnored = true });

        m_Game.Step();
        var found = area.Transform.Children.GetEnumerator();
        // The two objects that take no part were added last, so the walk over the expected places
        // ends before it gets to them.
        foreach (string place in places.Split(' '))
        {
            found.MoveNext();
            var child = found.Current.Owner.Get<Rectangle>()!;
            var corner = child.Transform.LocalPosition + new Vector3(child.Area.Left, child.Area.Top, 0f);
            // Local positions count from the middle of the group with y upwards; adding half of
            // 250 and subtracting from half of 100 turns them into left and top.
            string actual = FormattableString.Invariant($"{corner.X + 125f:0.#},{50f - corner.Y:0.#},{child.Width:0.#},{child.Height:0.#}");
            Assert.Equal(place, actual);
        }
    }

    [Fact]
    public void An_area_follows_its_parent_and_whoever_moves_its_object()
    {
        var parent = new SceneObject("Parent").Add(Rectangle.At(100f, 0f, 200f, 100f));
        var border = new SceneObject("Border", parent.Owner).Add(Rectangle.Fill(left: 10f, top: 5f));
        var corner = new SceneObject("Corner", parent.Owner).Add(new Rectangle { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Position = new(-20f, -20f), Size = new(30f, 10f) });
        parent.Size = new(300f, 200f);
        Assert.Equal(new Vector2(290f, 195f), border.Size);
        // The parent's upper right corner is now at (100 + 150, 100), and the offset of -20 each
        // way leads to (230, 80).
        Assert.Equal(new Vector3(230f, 80f, 0f), corner.Transform.Position);

        corner.Transform.Position += new Vector3(-5f, 0f, 3f);
        // Moving the object writes back into the rectangle's offset from its anchor; the depth is
        // no part of it.
        Assert.Equal(new Vector2(-25f, -20f), corner.Position);
        // Without keepWorld the offset is kept and the object moves along with the new parent.
        corner.Transform.SetParent(border.Transform, keepWorld: false);
        Assert.Equal(new Vector2(-25f, -20f), corner.Position);

        var copy = parent.Owner.Duplicate<Rectangle>();
        copy.Width = 100f;
        Assert.Equal(90f, copy.Owner.Transform.GetChild(0).Owner.Get<Rectangle>()!.Width);
        Span<Vector3> corners = stackalloc Vector3[4];
        copy.GetWorldCorners(corners);
        // The order is lower left, upper left, upper right, lower right. The copy kept its middle
        // at x 100 and its height of 200.
        Assert.Equal([new(50f, -100f, 0f), new(50f, 100f, 0f), new(150f, 100f, 0f), new(150f, -100f, 0f)], corners.ToArray());
    }

    [Fact]
    public void A_change_deep_down_reaches_the_top_in_the_same_frame()
    {
        var list = new SceneObject("List", MakeCanvas()).Add(new ColumnLayout());
        list.Owner.Add(new ContentFitter { FitsHeight = true });
        var row = new SceneObject("Row", list.Owner).Add(new ColumnLayout { Padding = new(10f) });
        var element = new SceneObject("Element", row.Owner).Add(new LayoutElement { PreferredHeight = 50f });
        var told = new Listener();
        InterfaceLayout.Register(told);
        m_Game.Step();
        // The row adds its padding of 10 above and below to the 50 of the element.
        Assert.Equal(70f, list.Rectangle.Height);
        element.PreferredHeight = 80f;
        m_Game.Step();
        Assert.Equal(100f, list.Rectangle.Height);
        // The listener is registered once and told once, although two frames have passed; whoever
        // wants to hear more has to register again.
        Assert.Equal("rebuilt laid drawn ", told.Heard);

        element.PreferredHeight = 20f;
        // Rebuild works at once, without a step: 20 + 2 * 10 = 40.
        InterfaceLayout.Rebuild(list.Rectangle);
        Assert.Equal(40f, list.Rectangle.Height);
    }

    [Fact]
    public void Parts_that_come_or_go_change_the_places()
    {
        var list = new SceneObject("List", MakeCanvas()).Add(Rectangle.At(0f, 0f, 100f, 100f)).Owner;
        var child = new SceneObject("Child", list).Add(Rectangle.At(0f, 0f, 20f, 20f));
        var sizes = new[] { 60f, 50f, 40f }.Select(height => child.Owner.Add(new LayoutElement { PreferredHeight = height })).ToList();
        m_Game.Step();
        // Without a group above it the child keeps its own height, whatever its layout elements
        // ask for.
        Assert.Equal(20f, child.Height);
        list.Add<ColumnLayout>();
        m_Game.Step();
        // Of several elements on one object the largest wish counts, so taking away 60 and then 50
        // leaves 40.
        Assert.Equal(60f, child.Height);
        sizes[0].Enabled = false;
        m_Game.Step();
        Assert.Equal(50f, child.Height);
        sizes[1].DestroyNow();
        m_Game.Step();
        Assert.Equal(40f, child.Height);
        var fitter = list.Add<ContentFitter>();
        m_Game.Step();
        // A fitter with nothing switched on leaves the size alone.
        Assert.Equal(100f, list.Get<Rectangle>()!.Height);
        fitter.FitsHeight = true;
        m_Game.Step();
        Assert.Equal(40f, list.Get<Rectangle>()!.Height);
    }

    [Fact]
    public void A_part_that_fails_does_not_stop_the_others()
    {
        var canvas = MakeCanvas();
        // The failing part comes before the list and throws during the layout, yet the list must
        // be right after both frames.
        new SceneObject("Failing", canvas).Add<Failing>();
        var list = new SceneObject("List", canvas).Add(new ColumnLayout());
        list.Owner.Add(new ContentFitter { FitsHeight = true });
        var element = new SceneObject("Element", list.Owner).Add(new LayoutElement { PreferredHeight = 50f });
        m_Game.Step();
        Assert.Equal(50f, list.Rectangle.Height);
        element.PreferredHeight = 80f;
        m_Game.Step();
        Assert.Equal(80f, list.Rectangle.Height);
        Assert.Contains("'Failing'", m_Game.Lines[0], StringComparison.Ordinal);
    }

    private static SceneObject MakeCanvas() => new SceneObject("Canvas").Add<Canvas>().Owner;

    /// <summary>
    /// The first word picks the kind of group, others switch options, and the last may name an
    /// alignment. A last word that is no TextAnchor, such as "padded", fails to parse and leaves
    /// the default.
    /// </summary>
    private static LayoutGroup GroupOf(string words)
    {
        LayoutGroup group = words.Split(' ')[0] switch
        {
            "grid" => new GridLayout { CellSize = new(70f, 30f), Spacing = new(10f) },
            "grid2" => new GridLayout { CellSize = new(70f, 30f), Spacing = new(10f), Constraint = GridConstraint.FixedColumnCount },
            "column" => new ColumnLayout { Spacing = 10f },
            _ => new RowLayout { Spacing = 10f },
        };
        if (group is LineLayout line)
        {
            line.FillsWidth = line.FillsHeight = words.Contains("fills");
            line.SetsWidth = line.SetsHeight = !words.Contains("keeps");
        }
        if (words.Contains("padded"))
            group.Padding = new(5f, 25f, 5f, 5f);
        if (Enum.TryParse(words.Split(' ')[^1], out TextAnchor anchor))
            group.ChildAlignment = anchor;
        return group;
    }

    /// <summary>
    /// "200x30-" gives a preferred width of 200 and a minimum of 100; without the minus the minimum
    /// equals the preferred width, so the child cannot shrink. The starting size of 40 x 40 is what
    /// a group that "keeps" sizes must leave.
    /// </summary>
    private static void AddChild(SceneObject group, string text)
    {
        var size = text.TrimEnd('+', '-').Split('x').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        var child = new SceneObject("Child", group).Add(Rectangle.At(0f, 0f, 40f, 40f)).Owner;
        child.Add(new LayoutElement
        {
            MinWidth = text.EndsWith('-') ? size[0] / 2f : size[0], PreferredWidth = size[0], PreferredHeight = size[1], FlexibleWidth = text.EndsWith('+') ? 1f : -1f,
        });
    }

    private sealed class Failing : InterfacePart, ILayoutController
    {
        public void SetLayoutHorizontal() => throw new InvalidOperationException("no idea");
    }

    private sealed class Listener : ICanvasElement
    {
        public string Heard = "";

        public void Rebuild() => Heard += "rebuilt ";

        public void LayoutComplete() => Heard += "laid ";

        public void GraphicUpdateComplete() => Heard += "drawn ";
    }
}
