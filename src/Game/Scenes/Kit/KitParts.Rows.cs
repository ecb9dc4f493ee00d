namespace Game;

/// <summary>The rows of a list: a picture, words, and what can be done about them.</summary>
public static partial class KitParts
{
    public const float ROW_WIDTH = 660f;
    public const float ROW_HEIGHT = 96f;

    /// <summary>White, with a round picture at its left end.</summary>
    /// <param name="badge">Such as "badge-music".</param>
    public static (SceneObject Row, KUIText Label) AddRow(this SceneObject list, string name, string badge)
    {
        var row = list.AddArea(name, Rectangle.At(0f, 0f, ROW_WIDTH, ROW_HEIGHT));
        row.Add(new LayoutElement { PreferredWidth = ROW_WIDTH, PreferredHeight = ROW_HEIGHT });
        row.Add(new KUIImage { Sprite = InterfaceArt.Find("Kit/row") });
        row.AddImage("Kit/" + badge, Rectangle.At(-274f, 2f, 64f, 64f));
        return (row, row.AddLabel("Label", Rectangle.Fill(left: 108f, bottom: 14f, right: 140f, top: 10f), 33, TextAnchor.MiddleLeft));
    }

    public static (KUIToggleSwitch Switch, KUIText Label) AddSwitchRow(this SceneObject list, string name, string badge)
    {
        var (row, label) = list.AddRow(name, badge);
        return (row.AddSwitch("Switch", Rectangle.At(246f, 2f, 130f, 80f)), label);
    }

    /// <summary>A row that opens when it is tapped. What goes into it is added to the result, a column.</summary>
    public static (SceneObject Content, KUIText Label) AddSection(this SceneObject list, string name, string badge, KUIExpandableSection section)
    {
        var home = list.AddArea(name, Rectangle.At(0f, 0f, ROW_WIDTH, ROW_HEIGHT));
        home.Add(new ColumnLayout { ChildAlignment = TextAnchor.UpperCenter });
        var (row, label) = home.AddRow("Header", badge);
        section.m_Toggle = row.Add(new KUIToggleButton { m_Text = label, m_DefaultStyleMask = KUIStyleResource.eStyleMask.Background });
        row.Add(MakeSounds());
        var chevron = row.AddImage("Kit/expand", Rectangle.At(276f, 2f, 52f, 52f));
        section.m_StateIndicator = row.Add(new SpriteSwapper { m_Image = chevron, m_Sprites = [InterfaceArt.Find("Kit/expand"), InterfaceArt.Find("Kit/expand-open")] });

        var window = home.AddArea("Window", Rectangle.At(0f, 0f, ROW_WIDTH, 0f));
        window.Add<KUIRectMask2D>();
        window.Add<CanvasElementEvents>();
        var content = window.AddArea("Content", new() { Pivot = new(0.5f, 1f), AnchorMin = new(0f, 1f), AnchorMax = Vector2.One, OffsetMin = new(0f, -100f), OffsetMax = default });
        content.IsActive = false;
        content.Add(new KUIImage { Sprite = InterfaceArt.Find("Kit/row"), IsHitTarget = false });
        content.Add(new ColumnLayout { Padding = new(36f, 36f, 26f, 30f), Spacing = 10f, ChildAlignment = TextAnchor.UpperCenter });
        content.Add(new ContentFitter { FitsHeight = true });
        section.m_Expandable = window.Add(new KUIExpandableLayoutElement
        {
            // texts in it are measured before it opens, and need their width for that
            PreferredWidth = ROW_WIDTH, m_MatchContentHeight = true, m_ClosedWidth = ROW_WIDTH, m_OpenedWidth = ROW_WIDTH, m_ToggleObjects = [content],
        });
        content.Add(new SectionContent { m_Expandable = section.m_Expandable });
        home.Add(section);
        return (content, label);
    }

    /// <summary>Gives an area the look of one of several to choose from, without its words; the chosen one is yellow.</summary>
    public static KUIToggleButton MakeChoice(this SceneObject area, KUIToggleButton choice)
    {
        area.Add(new KUIImage { Sprite = InterfaceArt.Find("Kit/row") });
        choice.m_Text = area.AddLabel("Label", Rectangle.Fill(14f, 12f, 14f, 8f), 26);
        choice.m_DefaultStyleMask = KUIStyleResource.eStyleMask.Background;
        area.Add(choice);
        area.Add(MakeSounds());
        return choice;
    }

    /// <summary>Makes all of a row one button, with an arrow at its end that points onward.</summary>
    public static KUIButton MakeLink(this SceneObject row)
    {
        row.AddImage("Kit/picture-chevron", Pinned(1f, 0.5f, -54f, 2f, 56f, 56f)).Transform.LocalEulerAngles = new(0f, 0f, 90f);
        var button = row.Add<KUIButton>();
        row.Add(MakeSounds());
        return button;
    }
}
