using System.Globalization;
using KorvoStudios.KorvoUI.Extensions;

namespace Game;

public sealed class KitLayoutTests : IDisposable
{
    private readonly KitStage m_Stage = new();

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    // children of 100 x 30 in a group of 250 x 100, as left,top,width
    [InlineData(3, "UpperLeft", "", "0,0,100 110,0,100 0,35,100")]
    [InlineData(3, "UpperRight", "", "40,0,100 150,0,100 150,35,100")]
    [InlineData(3, "LowerLeft", "", "0,35,100 0,70,100 110,70,100")]
    [InlineData(3, "MiddleCenter", "", "20,17.5,100 130,17.5,100 75,52.5,100")]
    [InlineData(2, "UpperCenter", "expand", "0,0,100 150,0,100")]
    [InlineData(2, "UpperCenter", "widen", "0,0,120 130,0,120")]
    public void Flowing_children_wrap_into_rows(int count, string alignment, string option, string places)
    {
        var group = m_Stage.Canvas.AddArea("Flow", Rectangle.At(0f, 0f, 250f, 100f)).Add(new FlowLayoutGroup
        {
            Spacing = new(10f, 5f), ChildAlignment = Enum.Parse<TextAnchor>(alignment),
            ExpandsHorizontalSpacing = option == "expand", ChildForceExpandWidth = option == "widen",
        });
        for (int i = 0; i < count; i++)
            group.Owner.AddArea("Child", Rectangle.At(0f, 0f, 1f, 1f)).Add(new LayoutElement { PreferredWidth = 100f, PreferredHeight = 30f });
        m_Stage.Step();
        Assert.Equal(places, string.Join(' ', PlacesIn(group.Rectangle)));
    }

    [Theory]
    [InlineData(1, 1, 2, 2, 735f, 245f, 551.25f)]
    [InlineData(0, 1, 1, 2, 0f, 1000f, 183.75f)]
    [InlineData(0, 1, 0, 0, 0f, 0f, 551.25f)]
    [InlineData(0, 1, 0, 2, 0f, 0f, 551.25f)]
    [InlineData(1, 2, 0, 0, 1000f, 0f, 183.75f)]
    public void Two_columns_share_the_width(int left, int leftCount, int right, int rightCount, float leftWidth, float rightWidth, float height)
    {
        var parent = m_Stage.Canvas.AddArea("Parent", Rectangle.At(0f, 0f, 1000f, 600f));
        var group = new SplitLayoutGroup
        {
            m_ParentRectTransform = parent.Get<Rectangle>(), Spacing = 20f, m_DefaultInverseRatio = 0.75f,
            m_LeftTransform = parent.AddArea("Left", Rectangle.At(0f, 0f, 10f, 10f)).Get<Rectangle>(),
            m_RightTransform = parent.AddArea("Right", Rectangle.At(0f, 0f, 10f, 10f)).Get<Rectangle>(),
        };
        AddTo(group.m_LeftChildren, group.m_LeftTransform!, left, leftCount);
        AddTo(group.m_RightChildren, group.m_RightTransform!, right, rightCount);
        parent.Add(group);
        m_Stage.Step();
        Assert.Equal((leftWidth, rightWidth), (group.m_LeftTransform!.Width, group.m_RightTransform!.Width));
        Assert.Equal(height, group.m_LeftTransform.Height, 0.01f);
        Assert.Equal(new Vector2(-500f + leftWidth / 2f, 300f - height / 2f), new Vector2(group.m_LeftTransform.Transform.Position.X, group.m_LeftTransform.Transform.Position.Y));

        static void AddTo(List<Rectangle> children, Rectangle column, int active, int count)
        {
            for (int i = 0; i < count; i++)
            {
                children.Add(column.Owner.AddArea("Child", Rectangle.At(0f, 0f, 1f, 1f)).Get<Rectangle>()!);
                children[^1].Owner.IsActive = i < active;
            }
        }
    }

    [Fact]
    public void A_section_opens_as_far_as_its_content_reaches_and_closes_again()
    {
        var list = m_Stage.Canvas.AddScrollList("List", Rectangle.At(0f, 0f, 680f, 900f)).Content!.Owner;
        var section = new KUIExpandableSection();
        var content = list.AddSection("Section", "badge-help", section).Content;
        content.AddArea("Text", Rectangle.At(0f, 0f, 100f, 100f)).Add(new LayoutElement { PreferredHeight = 344f });
        var heard = new List<string>();
        var expandable = section.m_Expandable!;
        expandable.OpenStarted += () => heard.Add("opening");
        expandable.Opened += () => heard.Add("opened");
        m_Stage.Step(3);
        expandable.Closed += () => heard.Add("closed");
        Assert.True(expandable is { IsClosed: true, IsOpen: false, Rectangle.Height: 0f } && !content.IsActive);

        float top = section.m_Toggle!.Transform.Position.Y;
        m_Stage.Tap(0f, top);
        m_Stage.Run(0.1);
        Assert.InRange(expandable.Rectangle.Height, 100f, 390f);
        Assert.Equal(top, section.m_Toggle.Transform.Position.Y);
        m_Stage.Run(0.3);
        Assert.True(expandable is { IsOpen: true, IsClosed: false, Rectangle.Height: 400f });
        Assert.Equal(KitParts.ROW_HEIGHT + 400f, list.Get<Rectangle>()!.Height);

        m_Stage.Tap(0f, top);
        m_Stage.Run(0.4);
        Assert.True(expandable.IsClosed && !content.IsActive);
        Assert.Equal("opening opened closed", string.Join(' ', heard));
    }

    [Fact]
    public void A_finished_layout_can_be_frozen()
    {
        var column = m_Stage.Canvas.AddArea("Column", Rectangle.At(0f, 0f, 100f, 100f)).Add(new ColumnLayout());
        var child = column.Owner.AddArea("Child", Rectangle.At(0f, 0f, 10f, 10f)).Add(new LayoutElement { PreferredHeight = 30f });
        column.Owner.Add<LayoutFinalizer>();
        m_Stage.Step();
        child.PreferredHeight = 50f;
        m_Stage.Step();
        Assert.Equal((false, true, 30f), (column.Enabled, child.Enabled, child.Rectangle.Height));
    }

    [Fact]
    public void Arrow_keys_lead_from_button_to_button()
    {
        var group = m_Stage.Canvas.Add<NavigationGroup>();
        var buttons = new[] { (0f, 0f), (100f, 0f), (200f, 0f), (100f, 100f), (100f, -300f) }
            .Select(place => m_Stage.Canvas.AddHitArea($"{place}", Rectangle.At(place.Item1, place.Item2, 80f, 40f)).Owner.Add(new KUIButton())).ToArray();
        buttons[4].Owner.IsActive = false;
        group.UpdateNavigationLinks();
        Assert.Equal((buttons[1], null, buttons[3], null), (buttons[0].Navigation.Right, buttons[0].Navigation.Left, buttons[1].Navigation.Up, buttons[1].Navigation.Down));
        Assert.Null(buttons[0].FindNearestSelectable(buttons, (SelectableExtensions.eDirection)4));

        buttons[0].Select();
        Keys.Press(Key.Right);
        m_Stage.Step();
        Assert.Same(buttons[1].Owner, m_Stage.Events.SelectedObject);
    }

    [Fact]
    public void A_style_is_derived_from_its_base_colours()
    {
        var style = new KUIStyleResource();
        style.GenerateColorSchemeFromPrimaryColor();
        Assert.Equal((Color.Black, 0.9f, Color.Black, Color.Black), (style.TextColor, style.ButtonColors.Pressed.R, style.BackgroundColor, style.GrayscaleColors.OutlineColor));
        Assert.Equal(Color.FromBytes(245, 235, 225, 40).ToString(), Color.FromBytes(10, 20, 30, 40).Invert(includeAlpha: false).ToString());
        Assert.Equal(style.TextColor, GraphicColorStyler.GetColor(style, (GraphicColorStyler.eColorType)9));
    }

    private static IEnumerable<string> PlacesIn(Rectangle group)
    {
        foreach (var child in group.Transform.Children)
        {
            var area = child.Owner.Get<Rectangle>()!;
            var place = child.LocalPosition;
            yield return string.Create(CultureInfo.InvariantCulture,
                $"{place.X + area.Area.Left - group.Area.Left:0.#},{group.Area.Top - place.Y - area.Area.Top:0.#},{area.Width:0.#}");
        }
    }
}
