namespace Game;

/// <summary>Message boxes as a grown-up meets them.</summary>
public sealed class DialogTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly List<string> m_Heard = [];

    public DialogTests()
    {
        m_Game.Run(1);
        FlowManager.Instance.TriggerAction("NEXT_ACTION");
        m_Game.Run(3);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Escape_asks_before_the_game_ends()
    {
        Keys.Press(Key.Escape);
        m_Game.Step();
        Keys.Release(Key.Escape);
        m_Game.Run(1);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        Assert.Equal(["Do you want to stop playing?", "Yes", "No"], Texts());
        Assert.Equal("picture-cross picture-play", Icons());
        Assert.False(m_Game.Has("Close"));

        // beside the buttons and on what lies behind
        m_Game.Tap(0f, 300f);
        m_Game.Tap(0f, -374f);
        m_Game.Run(1);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        m_Game.Tap("Cancel");
        m_Game.Run(1);
        Assert.Equal("MAIN_MENU", CurrentView);
        Assert.Empty(m_Game.Errors);
    }

    [Fact]
    public void Answers_call_back_and_only_the_close_button_closes()
    {
        var dialog = new DialogBuilder { MessageText = "One\\nTwo", ConfirmButtonText = "Yes" };
        dialog.AddButton("Maybe", () => m_Heard.Add("maybe"));
        dialog.AddButton("Maybe", () => m_Heard.Add("wrong"));
        dialog.Opened += () => m_Heard.Add("opened");
        dialog.ShowDialog();
        dialog.Confirmed += () => m_Heard.Add("confirmed");
        dialog.Closed += () => m_Heard.Add("closed");
        m_Game.Run(1);
        Assert.Equal("One\nTwo Yes Maybe", string.Join(' ', Texts()));

        m_Game.Tap("Confirm");
        m_Game.Tap("MaybeButton");
        m_Game.Run(0.5);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        m_Game.Tap("Close");
        m_Game.Run(1);
        Assert.Equal("MAIN_MENU", CurrentView);
        Assert.Equal("opened confirmed maybe closed", string.Join(' ', m_Heard));
    }

    [Fact]
    public void However_many_answers_there_are_all_stand_on_the_panel_and_the_keys_reach_them()
    {
        var dialog = new DialogBuilder { MessageText = "When?", ConfirmButtonText = "Now" };
        foreach (string answer in new[] { "Soon", "Later", "Never" })
            dialog.AddButton(answer, () => m_Heard.Add(answer));
        dialog.AddContent(new SceneObject("Calendar").Add(Rectangle.At(0f, 0f, 300f, 120f)));
        dialog.ShowDialog();
        m_Game.Run(1);
        var panel = SceneObject.Find("Box")!.Get<Rectangle>()!;
        Assert.Equal(46f + 174f + 120f + 10f + 8f + 216f + 8f + 44f, panel.Height);
        foreach (string name in new[] { "Calendar", "Confirm", "SoonButton", "LaterButton", "NeverButton" })
        {
            var button = SceneObject.Find(name)!.Get<Rectangle>()!;
            var place = panel.Transform.ToLocal(button.Transform.Position);
            Assert.True(MathF.Abs(place.X) + button.Width / 2f < panel.Width / 2f && MathF.Abs(place.Y) + button.Height / 2f < panel.Height / 2f, $"{name} lies outside.");
        }

        // what lies behind the dialog is out of reach
        foreach (var key in new[] { Key.Down, Key.Left, Key.Right, Key.Down, Key.Down, Key.Enter, Key.Up, Key.Enter })
        {
            Keys.Press(key);
            m_Game.Step();
            Keys.Release(key);
            m_Game.Step();
        }
        m_Game.Run(1);
        Assert.Equal(["Never"], m_Heard);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void Without_the_internet_a_dialog_that_needs_it_waits()
    {
        var dialog = new DialogBuilder { MessageText = "CONFIRM_BUTTON_MSG", IsLocalized = true, ConfirmButtonText = "OK", IsInternetEnabled = true };
        dialog.Confirmed += () => m_Heard.Add("confirmed");
        dialog.ShowDialog();
        m_Game.Run(1);
        Report("true");
        Report("false");
        Assert.Contains("There is no internet right now.\n\nOK", Texts());
        m_Game.Tap("Confirm");
        Assert.Empty(m_Heard);
        Report("true");
        m_Game.Tap("Confirm");
        Assert.Equal(["confirmed"], m_Heard);

        void Report(string isReachable)
        {
            PluginMessages.Send(KorvoInternetReachability.Instance.Name, "InternetIsReachableCallback", isReachable);
            m_Game.Step();
        }
    }

    [Fact]
    public void A_dialog_that_led_elsewhere_is_gone_when_the_player_comes_back()
    {
        new DialogBuilder { MessageText = "First", ConfirmButtonText = "Yes" }.ShowDialog();
        m_Game.Run(1);
        FlowManager.Instance.TriggerAction("GO_TO_AGE_GATE");
        m_Game.Run(1);
        Assert.Equal("AGE_GATE", CurrentView);
        FlowManager.Instance.TriggerAction("CLOSE");
        m_Game.Run(2);
        Assert.Equal("MAIN_MENU", CurrentView);
    }

    [Fact]
    public void Long_messages_scroll_under_the_finger_and_pictures_stay_on_their_screen()
    {
        new DialogBuilder { TitleText = "Terms", ScrollMessageText = string.Join('\n', Enumerable.Range(1, 60).Select(i => $"{i}. line")), ConfirmButtonText = "OK" }.ShowDialog();
        m_Game.Run(1);
        var list = SceneObject.FindFirst<KUIScrollRect>()!;
        Assert.Equal(1f, list.VerticalPosition, 0.001f);
        m_Game.Drag(new(0f, -100f), new(0f, 100f));
        Assert.InRange(list.VerticalPosition, 0.1f, 0.95f);
    }

    [Theory]
    [InlineData("CANCEL_BUTTON_MSG", "Yes")]
    [InlineData(null, "OK")]
    public void What_confirms_wears_a_tick_and_no_other_answer_wears_anything(string? cancel, string confirm)
    {
        var dialog = new DialogBuilder { IsLocalized = true, MessageText = "RESET_ALL_CONFIRM_MSG", ConfirmButtonText = "CONFIRM_BUTTON_MSG", CancelButtonText = cancel };
        dialog.AddButton("SETTINGS_HELP_BUTTON", () => { });
        dialog.ShowDialog();
        m_Game.Run(1);
        Assert.Equal((confirm, "picture-check", true), (Texts()[1], Icons(), m_Game.Has("Close")));
    }

    [Fact]
    public void Picture_and_words_stand_together_in_the_middle_of_an_answer_in_every_language()
    {
        new DialogBuilder { IsLocalized = true, MessageText = "RATE_THIS_APP_MSG", ConfirmButtonText = "RATE_THIS_APP_YES" }.ShowDialog();
        m_Game.Run(1);
        var icon = SceneObject.FindAll<KUIImage>().Single(image => image.Name == KitParts.ICON);
        var (button, words) = (icon.GetInParents<KUIButton>()!, icon.GetInParents<KUIText>()!);
        foreach (var locale in CoreServices.Get<ILocalizationService>()!.SupportedLocales!)
        {
            CoreServices.Get<ILocalizationService>()!.Locale = locale;
            foreach (string key in new[] { "RATE_THIS_APP_YES", "CONFIRM_BUTTON_MSG", "CANCEL_BUTTON_MSG" })
            {
                words.LocalizationKey = key;
                m_Game.Step();
                float iconX = button.Transform.ToLocal(icon.Transform.Position).X, wordsX = button.Transform.ToLocal(words.Transform.Position).X;
                var (left, right) = (iconX - icon.Rectangle.Width / 2f, wordsX + words.ShownWidth / 2f);
                Assert.True(MathF.Abs(left + right) < 12f, $"{locale} {words.Text}: {left} to {right}");
                Assert.InRange(wordsX - words.ShownWidth / 2f - iconX - icon.Rectangle.Width / 2f, 0f, 12f);
            }
        }
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(60, true)]
    public void A_long_message_stays_readable_on_a_panel_that_stays_on_the_screen(int sentences, bool scrolls)
    {
        new DialogBuilder { TitleText = "Note", MessageText = string.Concat(Enumerable.Repeat("This is one more sentence. ", sentences)), ConfirmButtonText = "OK" }.ShowDialog();
        m_Game.Run(1);
        var words = ((DialogPromptView)FlowManager.Instance.CurrentView!).m_Message!;
        Assert.InRange(words.ShownSize, 28, 44);
        Assert.True(words.HeightAt(words.ShownSize) <= words.Rectangle.Height);
        Assert.InRange(SceneObject.Find("Box")!.Get<Rectangle>()!.Height, 400f, 800f);
        m_Game.Drag(new(0f, -100f), new(0f, 100f));
        Assert.Equal(scrolls, SceneObject.FindFirst<KUIScrollRect>()!.VerticalPosition < 1f);
    }

    [Fact]
    public void A_long_text_takes_its_lines_and_pictures_before_it_was_ever_seen()
    {
        var section = new SceneObject("Section") { IsActive = false };
        var text = section.Add(Rectangle.At(0f, 0f, 500f, 400f)).Owner.AddLongText();
        text.SetContent("One\n<img src=\"Art/UI/icon.png\"/>\nTwo");
        section.IsActive = true;
        Assert.Equal([("One", 24), ("Two", 24)], text.GetAllInChildren<KUIText>().Select(line => (line.Value, line.FontData.Size)));
        Assert.Single(text.GetAllInChildren<KUIImage>());
    }

    [Fact]
    public void No_Japanese_line_begins_with_what_belongs_to_the_sign_before()
    {
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse("ja");
        new DialogBuilder { MessageText = "…" }.ShowDialog();
        m_Game.Run(1);
        var words = ((DialogPromptView)FlowManager.Instance.CurrentView!).m_Message!;
        foreach (string key in Resources.Load<TextAsset>("Configs/Localization/ja/strings")!.Text.hashtableFromJson()!.Keys)
        {
            words.LocalizationKey = key;
            m_Game.Step();
            Assert.DoesNotContain(words.Lines, line => line.Start < words.Text.Length && "、。？」ーっゃゅょッャュョェ".Contains(words.Text[line.Start]));
        }
    }

    [Fact]
    public void Button_effects_obey_the_configuration()
    {
        var button = new SceneObject("Button").Add<KUIButton>();
        var effect = button.Owner.Add(new FlowButtonEffect { m_Action = "GO_TO_AGE_GATE", m_ConfigID = "Help" });
        KUIInitializer.Configuration!.LoadFromJsonString("""{"ButtonEffects": {"Help": {"FlowAction": "GO_TO_SETTINGS", "UseAgeGate": false}, "": {}, "Odd": 3}}""");
        Assert.Equal("GO_TO_SETTINGS", effect.Action);
        Assert.Equal(["Help", "Odd"], KUIInitializer.Configuration.ButtonEffectsSettings.Keys.Order());
        bool useAgeGate = true;
        KUIInitializer.Configuration.ButtonEffectsSettings["Odd"].UseAgeGate(ref useAgeGate);
        Assert.True(useAgeGate);
        KUIInitializer.Configuration.ButtonEffectsSettings["Help"].UseAgeGate(ref useAgeGate);
        Assert.False(useAgeGate);

        button.Owner.DestroyNow();
        KUIInitializer.Configuration.LoadFromJsonString("""{"ButtonEffects": {"Help": {"FlowAction": "CLOSE"}}}""");
        Assert.Equal("GO_TO_SETTINGS", effect.Action);
    }

    private static List<string> Texts() => [.. SceneObject.FindAll<KUIText>().Select(text => text.Value).Where(text => text.Length > 0)];

    private static string Icons() => string.Join(' ', SceneObject.FindAll<KUIImage>().Where(image => image.Name == KitParts.ICON).Select(image => image.Sprite!.Name.Split('/')[^1]));
}
