namespace Game;

/// <summary>What both gates are put together from: a panel with a ribbon, the question, a field, and number keys.</summary>
internal static class GateParts
{
    /// <summary>From the panel's lower edge; above it the question stands.</summary>
    public const float KEYS_TOP = 535f;

    /// <summary>Makes the screen. Its frame knows all that is there, and the panel is its <see cref="AgeGateViewUI.Background"/>.</summary>
    public static AgeGateViewUI MakeGate(AgeGate gate)
    {
        var view = new AgeGateView { m_AgeGate = gate };
        var canvas = KitParts.MakeKitScreen(view);
        var frame = new AgeGateViewUI { m_Keypad = new(), m_Labels = new() };
        frame.m_FullScreenCloseButton = canvas.AddHitArea("Background", Rectangle.Fill()).Owner.Add(new KUIButton { Navigation = new() { Mode = NavigationMode.None } });

        // a tap on the panel must not reach the background
        var box = canvas.AddHitArea("Box", new() { AnchorMin = new(0.5f, 0.078f), AnchorMax = new(0.5f, 0.902f), OffsetMin = new(-320f, 0f), OffsetMax = new(320f, 0f) }).Owner;
        box.Add<PopIn>();
        frame.m_Background = box.Get<Rectangle>();
        AddPanel(box, frame);
        AddQuestion(box, frame, frame.m_Labels);
        AddNumberKeys(box, frame, frame.m_Keypad);
        var note = box.AddArea("Note", KitParts.Pinned(0.5f, 0f, 0f, 66f, 540f, 38f));
        frame.m_LeavingAppDisclaimerText = frame.m_Labels.m_BottomTitleText = note.AddLabel("Text", Rectangle.Fill(), 24);

        canvas.Add(frame);
        canvas.Add(frame.m_Keypad);
        canvas.Add(frame.m_Labels);
        gate.m_AgeGateViewUI = frame;
        canvas.Add(gate);
        return frame;
    }

    /// <summary>The last line of a gate's screen.</summary>
    public static void Finish(AgeGateViewUI frame)
    {
        var groups = frame.GetAllInChildren<NavigationGroup>(includeInactive: true);
        frame.Owner.Add(new AgeGateNavigationLayout { m_NavigationGroups = [.. groups], m_CloseButton = frame.m_CloseButton });
        frame.Owner.Add<ArrowKeyWays>();
        frame.Owner.Parent!.ShowOnInterface();
    }

    /// <summary>"For parents", across the upper edge of its parent.</summary>
    public static KUIImage AddRibbon(this SceneObject panel)
    {
        var ribbon = panel.AddArea("Ribbon", KitParts.Pinned(0.5f, 1f, 0f, -8f, 560f, 104f));
        var words = ribbon.AddArea("Words", Rectangle.Fill());
        words.AddCaption("Kit/picture-lock", 7f, 350f, 42).LocalizationKey = "AGEGATE_RIBBON";
        return ribbon.Add(new LeadingImage { Sprite = InterfaceArt.Find("Kit/ribbon"), m_Follower = words });
    }

    /// <summary>To the left of the 0.</summary>
    public static KUIButton AddEraseKey(this SceneObject numbers) => numbers.AddIconKey("Erase", "Kit/key-erase", "Kit/picture-erase", column: 0);

    /// <summary>To the right of the 0.</summary>
    public static KUIButton AddTickKey(this SceneObject numbers, string picture) => numbers.AddIconKey("Tick", picture, "Kit/picture-check", column: 2);

    /// <summary>A line of a column: as wide as that, and shrinking to stay within its height.</summary>
    public static KUIText AddLine(this SceneObject column, string name, float height, int size, Color? color = null)
    {
        var line = column.AddLabel(name, Rectangle.At(0f, 0f, 540f, height), size);
        line.Color = color ?? line.Color;
        line.Owner.Add(new LayoutElement { MinWidth = 0f, PreferredWidth = 0f, FlexibleWidth = 1f, PreferredHeight = height });
        return line;
    }

    public static ColumnLayout AddColumn(this SceneObject parent, string name, Rectangle? place = null)
        => parent.AddArea(name, place ?? Rectangle.Fill()).Add(new ColumnLayout { ChildAlignment = TextAnchor.MiddleCenter });

    private static void AddPanel(SceneObject box, AgeGateViewUI frame)
    {
        var panel = box.AddArea("Panel", Rectangle.Fill());
        frame.m_BackgroundGrayscaleImage = panel.Add(new KUIGrayscaleImage { Sprite = InterfaceArt.Find("Gate/rim"), IsHitTarget = false });
        panel.AddImage("Gate/paper", Rectangle.Fill());
        frame.m_TitleBackground = panel.AddRibbon();
        frame.m_CloseButton = panel.AddKitButton("Close", "Buttons/close", KitParts.Pinned(1f, 1f, -16f, -24f, 104f, 104f));
        frame.m_CloseButtonGraphic = frame.m_CloseButton.Rectangle;
    }

    private static void AddQuestion(SceneObject box, AgeGateViewUI frame, AgeGateLabels labels)
    {
        frame.m_VerticalLayout = box.AddColumn("Question", Rectangle.Fill(left: 44f, bottom: KEYS_TOP, right: 44f, top: 66f));
        var column = frame.m_VerticalLayout.Owner;
        frame.m_ChallengeMessage = column.AddArea("Message", Rectangle.Fill());
        frame.m_ChallengeMessage.Add(new RowLayout { Spacing = 16f, ChildAlignment = TextAnchor.MiddleCenter });
        frame.m_RightTextVerticalLayout = frame.m_ChallengeMessage.AddColumn("Words");
        var words = frame.m_RightTextVerticalLayout.Owner;
        labels.m_TopTitleText = words.AddLine("TopTitle", 62f, 42, KitParts.Berry);
        labels.m_MiddleTitleText = words.AddLine("MiddleTitle", 44f, 32);
        frame.m_TitleText = words.AddColumn("Title").Owner;
        labels.m_TitleText = frame.m_TitleText.AddLine("Text", 76f, 32);
        labels.m_ChallengePromptText = words.AddLine("Prompt", 58f, 40, KitParts.Berry);
        labels.m_TitleText.Owner.Add(new BilingualHeight { m_Digits = labels.m_ChallengePromptText, m_Height = 52f });
        labels.m_ChallengePromptText.Owner.Add(new BilingualHeight { m_Digits = labels.m_ChallengePromptText, m_Height = 92f });
        frame.m_ChallengePromptText = labels.m_ChallengePromptText.Owner;

        frame.m_InputLayout = column.AddArea("Input", Rectangle.Fill());
        frame.m_InputLayout.Add(new LayoutElement { PreferredWidth = 528f, PreferredHeight = 100f });
        frame.m_UserInputField = frame.m_InputLayout.AddImage("Kit/text-field", Rectangle.At(0f, -4f, 420f, 92f)).Owner;
        labels.m_UserInputText = frame.m_UserInputField.AddLabel("Text", Rectangle.At(0f, 0f, 380f, 70f), 52);
        labels.m_UserInputText.FontData = labels.m_UserInputText.FontData with { Truncates = true };
    }

    private static void AddNumberKeys(SceneObject box, AgeGateViewUI frame, AgeGateKeypad keypad)
    {
        frame.m_KeypadNumbers = box.AddArea("Numbers", KitParts.Pinned(0.5f, 0f, 0f, KEYS_TOP - 224f, 528f, 448f));
        frame.m_KeypadNumbers.Add<NavigationGroup>();
        for (int digit = 0; digit <= 9; digit++)
        {
            var place = digit == 0 ? KeyPlace(1, 3) : KeyPlace((digit - 1) % 3, (digit - 1) / 3);
            var key = frame.m_KeypadNumbers.AddKitButton($"Key{digit}", "Kit/key", place, new AgeGateKeypadButton { m_ButtonNumber = digit });
            key.m_Text = key.Face().AddTitle("Text", Rectangle.At(0f, 5f, 120f, 70f), 50);
            key.Owner.Add(new ButtonStyler { m_Button = key });
            keypad.m_Buttons.Add(key);
            keypad.m_ButtonDigitTexts.Add(key.m_Text);
        }
    }

    private static KUIButton AddIconKey(this SceneObject numbers, string name, string picture, string icon, int column)
    {
        var key = numbers.AddKitButton(name, picture, KeyPlace(column, 3));
        key.Face().AddImage(icon, Rectangle.At(0f, 5f, 58f, 58f));
        return key;
    }

    private static Rectangle KeyPlace(int column, int row) => Rectangle.At((column - 1) * 180f, 171f - row * 114f, 168f, 106f);
}
