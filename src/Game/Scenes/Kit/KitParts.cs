namespace Game;

/// <summary>
/// What the screens for grown-ups are put together from. Places are areas: <see cref="Rectangle.At"/> the middle of the parent, or
/// <see cref="Rectangle.Fill"/>. Pictures are named by their path below "Art/UI/".
/// </summary>
public static partial class KitParts
{
    public const string ICON = "Icon";

    public static readonly Color White = Color.Parse("#fffdfa");
    public static readonly Color Berry = Color.Parse("#d63f78");
    public static readonly Color ContourColor = Color.Parse("#41232f");

    /// <summary>
    /// A screen with its view and canvas; everything goes onto the canvas that is answered. What lies behind gets no touches.
    /// Call <see cref="ScreenParts.ShowOnInterface"/> on the root when all is there.
    /// </summary>
    public static SceneObject MakeKitScreen(KUIView view)
    {
        (view.m_Canvas, view.m_EventSystem) = ScreenParts.MakeScreen(view).AddKitCanvas();
        return view.m_Canvas.Owner;
    }

    /// <summary>The same for a screen whose view is no kit view.</summary>
    public static (KUICanvas Canvas, KUIEventSystem Events) AddKitCanvas(this SceneObject screen)
    {
        var canvas = screen.AddArea("Canvas", Rectangle.At(0f, 0f, Screen.Width, Screen.Height));
        var kitCanvas = canvas.Add<KUICanvas>();
        canvas.Add<CanvasGroup>();
        canvas.Add<BoxCollider>();
        canvas.Add(new KUITouchBlocker { m_Priority = TouchHandler.HIGHEST_PRIORITY });
        canvas.AddArea("Selection", Rectangle.At(0f, 0f, 0f, 0f)).Add(new SelectionFrame { Sprite = InterfaceArt.Find("Kit/selection") });
        return (kitCanvas, new SceneObject("EventSystem", screen).Add(new KUIEventSystem { m_Canvas = canvas.Add<Canvas>() }));
    }

    public static SceneObject AddArea(this SceneObject parent, string name, Rectangle place) => new SceneObject(name, parent).Add(place).Owner;

    /// <summary>An area that keeps its place from a point of its parent: 0 to 1 across, y up.</summary>
    public static Rectangle Pinned(float anchorX, float anchorY, float x, float y, float width, float height)
        => new() { AnchorMin = new(anchorX, anchorY), AnchorMax = new(anchorX, anchorY), Position = new(x, y), Size = new(width, height) };

    /// <summary>Touches go through it.</summary>
    public static KUIImage AddImage(this SceneObject parent, string picture, Rectangle place)
        => parent.AddArea(picture, place).Add(new KUIImage { Sprite = InterfaceArt.Find(picture), IsHitTarget = false });

    /// <summary>Takes touches and shows nothing.</summary>
    public static KUIImage AddHitArea(this SceneObject parent, string name, Rectangle place)
        => parent.AddArea(name, place).Add(new KUIImage { Color = Color.Clear });

    /// <summary>Dark words that shrink to fit.</summary>
    public static KUIText AddLabel(this SceneObject parent, string name, Rectangle place, int size, TextAnchor alignment = TextAnchor.MiddleCenter)
        => parent.AddArea(name, place).Add(new KUIText
        {
            IsHitTarget = false,
            Color = ScreenParts.TextColor,
            FontData = new()
            {
                Size = size, FontStyle = FontStyle.Bold, Alignment = alignment, LineSpacing = 1.15f,
                BestFit = true, MinSize = Math.Min(size, 14), MaxSize = size,
            },
        });

    /// <summary>White words with a dark rim, for bright ground.</summary>
    public static KUIText AddTitle(this SceneObject parent, string name, Rectangle place, int size)
    {
        var title = parent.AddLabel(name, place, size);
        (title.Color, title.Contour) = (White, new(ContourColor));
        return title;
    }

    /// <summary>A button with the pictures "…-up" and "…-down"; icon and words lie on its <see cref="KitButtonFace.m_Content"/>.</summary>
    public static KUIButton AddKitButton(this SceneObject parent, string name, string picture, Rectangle place)
        => parent.AddKitButton(name, picture, place, new KUIButton());

    /// <inheritdoc cref="AddKitButton(SceneObject, string, string, Rectangle)"/>
    public static T AddKitButton<T>(this SceneObject parent, string name, string picture, Rectangle place, T button) where T : KUIButton
    {
        var home = parent.AddArea(name, place);
        var image = home.Add(new KUIImage { Sprite = InterfaceArt.Find(picture + "-up") });
        var content = home.AddArea("Content", Rectangle.Fill());
        button.m_DefaultStyleMask = KUIStyleResource.eStyleMask.Default;
        // what follows a button looks for it when it is made
        home.Add(button);
        home.Add(new KitButtonFace { m_Image = image, m_Up = image.Sprite, m_Down = InterfaceArt.Find(picture + "-down"), m_Content = content.Transform });
        home.Add(MakeSounds());
        return button;
    }

    /// <summary>What lies on a button of the kind above, and goes down with it.</summary>
    public static SceneObject Face(this KUIButton button) => button.Get<KitButtonFace>()!.m_Content!.Owner;

    /// <summary>A button with words in white and an icon before them.</summary>
    public static KUIButton AddAnswerButton(this SceneObject parent, string name, string picture, string icon, Rectangle place)
    {
        var button = parent.AddKitButton(name, picture, place);
        button.Owner.Add(new LayoutElement { PreferredWidth = place.Width, PreferredHeight = place.Height });
        button.m_Text = button.Face().AddCaption(icon, 4f, 136f, 40);
        button.Owner.Add(new ButtonStyler { m_Button = button });
        return button;
    }

    /// <summary>Words in white with an icon before them: together they stand in the middle of the parent.</summary>
    public static KUIText AddCaption(this SceneObject parent, string icon, float y, float width, int size)
    {
        var words = parent.AddTitle("Text", Rectangle.At(CaptionIcon.WORDS_X, y, width, 60f), size);
        words.Owner.AddArea(ICON, Rectangle.At(0f, 0f, 54f, 54f)).Add(new CaptionIcon { Sprite = InterfaceArt.Find(icon), IsHitTarget = false });
        return words;
    }

    /// <summary>Another picture and icon for an answer. Without an icon the words stand in the middle.</summary>
    public static void SetAnswerLook(this KUIButton button, string picture, string? icon)
    {
        button.Get<KitButtonFace>()!.SetPicture(picture);
        var image = button.GetAllInChildren<KUIImage>(includeInactive: true).First(image => image.Name == ICON);
        image.Owner.IsActive = icon is not null;
        if (icon is not null)
            image.Sprite = InterfaceArt.Find(icon);
        var words = button.Text!.Rectangle;
        (words.Position, words.Width) = icon is null ? (new Vector2(0f, 4f), 190f) : (new Vector2(CaptionIcon.WORDS_X, 4f), 136f);
    }

    /// <summary>On: green, the knob at the right.</summary>
    public static KUIToggleSwitch AddSwitch(this SceneObject parent, string name, Rectangle place)
    {
        var home = parent.AddHitArea(name, place).Owner;
        home.AddImage("Kit/toggle-off", Rectangle.At(0f, 0f, 116f, 60f));
        var track = home.AddImage("Kit/toggle-on", Rectangle.At(0f, 0f, 116f, 60f));
        var off = home.AddArea("Off", Rectangle.At(-28f, 0f, 0f, 0f)).Get<Rectangle>();
        var on = home.AddArea("On", Rectangle.At(28f, 0f, 0f, 0f)).Get<Rectangle>();
        var knob = home.AddImage("Kit/knob", Rectangle.At(-28f, 0f, 62f, 62f));
        var toggle = home.Add(new KUIToggleSwitch
        {
            m_Background = track, m_OffPositionAnchor = off, m_OnPositionAnchor = on, m_StateIndicator = knob.Rectangle, m_AnimationDuration = 0.15f,
            m_BackgroundColorInactive = Color.White.WithAlpha(0f),
        });
        home.Add(MakeSounds());
        return toggle;
    }

    public static KUISlider AddSlider(this SceneObject parent, string name, Rectangle place)
    {
        var home = parent.AddHitArea(name, place).Owner;
        var track = home.AddImage("Kit/slider-track", new() { AnchorMin = new(0f, 0.5f), AnchorMax = new(1f, 0.5f), OffsetMin = new(0f, -18f), OffsetMax = new(0f, 18f) });
        var way = home.AddArea("Way", Rectangle.Fill(left: 31f, right: 31f));
        var fill = way.AddImage("Kit/slider-fill", new() { AnchorMin = new(0f, 0.5f), AnchorMax = new(1f, 0.5f), OffsetMin = new(-31f, -18f), OffsetMax = new(0f, 18f) });
        var handle = way.AddImage("Kit/knob", Rectangle.At(0f, 0f, 62f, 62f));
        return home.Add(new KUISlider { m_Background = track, m_Fill = fill, m_Handle = handle, Fill = fill.Rectangle, Handle = handle.Rectangle });
    }

    /// <summary>A view whose content is a column that grows with its children, with a bar beside it.</summary>
    public static KUIScrollRect AddScrollList(this SceneObject parent, string name, Rectangle place, float spacing = 4f)
    {
        var view = parent.AddHitArea(name, place).Owner;
        view.Add<KUIRectMask2D>();
        var content = view.AddArea("List", new() { Pivot = new(0.5f, 1f), AnchorMin = new(0f, 1f), AnchorMax = Vector2.One, OffsetMin = new(0f, -100f), OffsetMax = default });
        content.Add(new ColumnLayout { Spacing = spacing, ChildAlignment = TextAnchor.UpperCenter });
        content.Add(new ContentFitter { FitsHeight = true });
        return view.Add(new KUIScrollRect { Content = content.Get<Rectangle>() });
    }

    /// <summary>Stands beside the list that it belongs to.</summary>
    public static ScrollBar AddScrollBar(this SceneObject parent, KUIScrollRect list, Rectangle place)
    {
        var bar = parent.AddHitArea("ScrollBar", place).Owner;
        bar.AddImage("Kit/scroll-track", Rectangle.Fill());
        var thumb = bar.AddImage("Kit/scroll-thumb", Rectangle.Fill());
        list.VerticalBar = bar.Add(new ScrollBar { Handle = thumb.Rectangle });
        return list.VerticalBar;
    }

    /// <summary>Fills its parent with a text that scrolls, with pictures between its lines and a bar at the right.</summary>
    public static KUITextContent AddLongText(this SceneObject parent)
    {
        var list = parent.AddScrollList("View", Rectangle.Fill(right: 30f));
        parent.AddScrollBar(list, new() { AnchorMin = new(1f, 0f), AnchorMax = Vector2.One, OffsetMin = new(-20f, 0f), OffsetMax = default });
        return list.Content!.Owner.AddLines(pools: parent);
    }

    /// <summary>Lets a column show a long text.</summary>
    /// <param name="pools">Keeps the lines that are not in use.</param>
    public static KUITextContent AddLines(this SceneObject column, SceneObject pools)
    {
        // each line as wide as the column, or short ones would stand in its middle
        column.Get<ColumnLayout>()!.FillsWidth = true;
        return column.Add(new KUITextContent
        {
            m_TextPool = pools.Add(new KUITextPool { m_Color = ScreenParts.TextColor }),
            m_ImagePool = pools.Add<KUIImagePool>(),
            m_FontData = new() { Size = 24, LineSpacing = 1.15f },
            m_TextAlignment = TextAnchor.UpperLeft,
        });
    }

    public static SoundButtonEffect MakeSounds() => new()
    {
        PressedSoundEffect = AudioManager.LoadClip("Audio/SFX/button_down"),
        ReleasedSoundEffect = AudioManager.LoadClip("Audio/SFX/button_fire"),
    };
}
