namespace Game;

/// <summary>A question or a message, with the kitten behind it.</summary>
public sealed class DialogScene : ISceneLayout
{
    public void Build()
    {
        var view = new DialogPromptView();
        Make(view);
        view.Owner.ShowOnInterface();
    }

    /// <summary>The screen of any dialog. Answers its panel, a column to which more can be added.</summary>
    internal static SceneObject Make(DialogPromptView view)
    {
        var canvas = KitParts.MakeKitScreen(view);
        view.m_BackgroundButton = canvas.AddHitArea("Background", Rectangle.Fill()).Owner.Add(new KUIButton { Navigation = new() { Mode = NavigationMode.None } });

        // as high as what is in it; the kitten keeps to its upper edge
        var box = canvas.AddArea("Box", Rectangle.At(0f, -62f, 620f, 390f));
        box.Add(new ColumnLayout { Padding = new(40f, 40f, 46f, 44f), Spacing = 8f, ChildAlignment = TextAnchor.MiddleCenter });
        box.Add(new ContentFitter { FitsHeight = true });
        var kitten = box.AddImage("Loading/kitten", new() { AnchorMin = new(0.5f, 1f), AnchorMax = new(0.5f, 1f), Position = new(0f, 41f), Size = new(190f, 236f) });
        kitten.Owner.Add(new LayoutElement { IsIgnored = true });
        box.AddImage("Kit/panel", Rectangle.Fill()).Owner.Add(new LayoutElement { IsIgnored = true });

        view.m_TitleContainer = AddPart("Title", 64f);
        view.m_Title = view.m_TitleContainer.Owner.AddLabel("Text", Rectangle.Fill(), 44);
        // what a caller adds to the message stands below it
        var message = box.AddArea("Message", Rectangle.At(0f, 0f, 500f, 184f));
        message.Add(new ColumnLayout { Padding = new(0f, 0f, 0f, 10f), ChildAlignment = TextAnchor.UpperCenter, SetsWidth = false, SetsHeight = false });
        view.m_MessageContainer = message.Get<Rectangle>();
        view.m_Message = AddMessage(message, box);
        view.m_ScrollableMessageContainer = AddPart("ScrollableMessage", 400f);
        view.m_ScrollableMessage = view.m_ScrollableMessageContainer.Owner.AddLongText();
        // more than two answers go on in the next row
        var answers = box.AddArea("Buttons", Rectangle.At(0f, 0f, 540f, 108f));
        answers.Add(new LayoutElement { PreferredWidth = 540f });
        answers.Add(new FlowLayoutGroup { Spacing = new(24f, 8f), ChildAlignment = TextAnchor.UpperCenter });
        view.m_ButtonsContainer = answers.Get<Rectangle>();
        view.m_ConfirmButton = answers.AddAnswerButton("Confirm", "Kit/button-yes", "Kit/picture-check", Rectangle.At(0f, 0f, 256f, 108f));
        view.m_CancelButton = answers.AddAnswerButton("Cancel", "Kit/button-yes", "Kit/picture-play", Rectangle.At(0f, 0f, 256f, 108f));

        view.m_CloseButton = box.AddKitButton("Close", "Buttons/close", new() { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Position = new(-20f, -20f), Size = new(90f) });
        view.m_CloseButton.Owner.Add(new LayoutElement { IsIgnored = true });
        var navigation = box.Add(new DialogNavigationLayout { m_ButtonNavigationGroup = box.Add<NavigationGroup>(), m_CloseButton = view.m_CloseButton });
        view.Owner.Add(new DialogLook { m_Navigation = navigation });
        box.Add<PopIn>();
        return box;

        Rectangle AddPart(string partName, float height)
        {
            var part = box.AddArea(partName, Rectangle.At(0f, 0f, 500f, height));
            part.Add(new LayoutElement { PreferredWidth = 500f, PreferredHeight = height });
            return part.Get<Rectangle>()!;
        }
    }

    private static KUIText AddMessage(SceneObject place, SceneObject panel)
    {
        var area = place.AddHitArea("Words", Rectangle.At(0f, 0f, 500f, GrowingMessage.USUAL_HEIGHT)).Owner;
        var growing = area.Add(new GrowingMessage { m_Panel = panel.Get<Rectangle>() });
        var window = area.AddArea("Window", Rectangle.Fill());
        window.Add<KUIRectMask2D>();
        var text = window.AddLabel("Text", new() { Pivot = new(0.5f, 1f), AnchorMin = new(0.5f, 1f), AnchorMax = new(0.5f, 1f), Size = new(500f, GrowingMessage.USUAL_HEIGHT) }, 44);
        text.FontData = text.FontData with { MinSize = GrowingMessage.SMALLEST_SIZE };
        var list = area.Add(new KUIScrollRect { Content = text.Rectangle });
        area.AddScrollBar(list, new() { AnchorMin = new(1f, 0f), AnchorMax = Vector2.One, OffsetMin = new(6f, 0f), OffsetMax = new(26f, 0f) }).Owner.IsActive = false;
        return growing.m_Text = text;
    }
}
