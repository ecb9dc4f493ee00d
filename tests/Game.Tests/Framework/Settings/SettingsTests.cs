using System.Text.RegularExpressions;
using KorvoStudios.Settings.ButtonEffects;
using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;
using KorvoStudios.Settings.Languages;
using KorvoStudios.Settings.Views;
using KorvoStudios.Settings.Views.Sections;

namespace Game;

/// <summary>The settings as a parent meets them.</summary>
public sealed class SettingsTests
{
    /// <summary>Where the <see cref="LinkRows"/> lead.</summary>
    public const string PAGES = "/help|/privacy|/terms|/store?id=vantor|/site|/news|/videos|/more|/logo";

    private const string FIRST_ROWS = "AUDIO_MUSIC AUDIO AUDIO_VOICEOVERS LANGUAGE HOW_TO_PLAY CREDITS HELP_AND_FAQ PRIVACY_POLICY USER_AGREEMENT";

    public static readonly string[] LinkRows
        = ["HELP_AND_FAQ", "PRIVACY_POLICY", "USER_AGREEMENT", "RATE_THIS_APP", "SOCIAL_WEBSITE", "SOCIAL_FACEBOOK", "SOCIAL_YOUTUBE", "MORE_KORVO", "Logo"];

    private static View Current => FlowManager.Instance.CurrentView!;

    private static SettingsConfiguration Configuration => SettingsInitializer.Configuration!;

    private static string Rows => string.Join(' ', RowObjects().Where(row => row.IsActive).Select(row => row.Name));

    /// <summary>Online, and with every address that an operator can name.</summary>
    internal static TestGame StartWithAddresses()
    {
        var game = new TestGame();
        Network.Kind = NetworkKind.Local;
        OperatorsAddresses.NameStore();
        game.Run(0.5);
        OperatorsAddresses.NamePages();
        return game;
    }

    [Fact]
    public void Switches_and_language_act_at_once_and_are_there_after_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory("game-test-");
        using (var game = new TestGame(folder.FullName))
        {
            game.GoToMainMenu();
            game.Tap("Settings");
            game.Run(0.5);
            Assert.False(game.Has("Note"));
            game.FailGate();
            Assert.Equal("MAIN_MENU", Current.Key);
            game.OpenSettings();
            Assert.False(CameraManager.Instance.MainCamera.Enabled);
            game.TapRow("AUDIO_MUSIC");
            game.TapRow("AUDIO_VOICEOVERS");
            Assert.Equal((true, false), (AudioManager.Instance!.IsMusicMuted, AudioManager.Instance.IsSFXMuted));

            game.TapRow("HOW_TO_PLAY");
            game.TapRow("LANGUAGE");
            var english = Words();
            game.TapRow("Language ru");
            Assert.Equal(english.Count, Words().Count);
            Assert.Empty(Words().Intersect(english));
            AssertOpenRowsFitTheirContent();
            game.Tap("Home");
            game.Run(3.0);
            Assert.Equal(("MAIN_MENU", true), (Current.Key, CameraManager.Instance.MainCamera.Enabled));
            Assert.Empty(game.Complaints);
        }
        using (var game = new TestGame(folder.FullName))
        {
            game.GoToMainMenu();
            game.OpenSettings();
            game.TapRow("LANGUAGE");
            game.TapRow("Language ru");
            Assert.Equal([false, true, false], Current.GetAllInChildren<KUIToggleSwitch>().Select(toggle => toggle.IsOn));
            Assert.True(AudioManager.Instance!.IsMusicMuted);
            Assert.Equal(["Русский"], Current.GetAllInChildren<LanguageToggleButton>().Where(button => button.IsOn).Select(button => button.Text));
            game.Hit(Key.Escape);
            game.Run(3.0);
            Assert.Equal("MAIN_MENU", Current.Key);
        }
        folder.Delete(recursive: true);

        static List<string> Words() => [.. Current.GetAllInChildren<KUIText>().Where(text => text.GetInParents<LanguageToggleButton>() is null)
            .Select(text => text.Value).Where(text => text.Any(char.IsLetter))];
    }

    [Fact]
    public void Every_language_is_offered_in_its_own_words_and_font_and_its_texts_keep_their_room()
    {
        using var game = Open();
        foreach (var locale in CoreServices.Get<ILocalizationService>()!.SupportedLocales!)
        {
            CoreServices.Get<ILocalizationService>()!.Locale = locale;
            AssertListEndsBetweenRows(game);
        }
        foreach (string row in new[] { "CREDITS", "HOW_TO_PLAY", "LANGUAGE" })
            game.TapRow(row);
        var buttons = Current.GetAllInChildren<LanguageToggleButton>();
        var looks = buttons.ConvertAll(button => (button.Text, button.Font));
        Assert.Equal(CoreServices.Get<ILocalizationService>()!.SupportedLocales!.Select(locale => locale!.ID).Order(), buttons.Select(button => button.Locale!.ID).Order());
        Assert.All(buttons, button => Assert.True(button.Text.Length > 0 && looks.Count(look => look.Text == button.Text) == 1,
            $"'{button.Locale!.ID}' has no name of its own: see \"A new language\" in content/texts/README.md."));
        Assert.Equal(4, buttons.Where(button => button.Locale!.ID is "en" or "ja" or "ko" or "zh").DistinctBy(button => button.Font).Count());
        foreach (var button in Enumerable.Reverse(buttons))
        {
            CoreServices.Get<ILocalizationService>()!.Locale = button.Locale;
            game.TapRow("LANGUAGE");
            game.TapRow("LANGUAGE");
            Assert.Equal([button], buttons.Where(other => other.IsOn));
            Assert.Equal(looks, buttons.Select(other => (other.Text, other.Font)));
            AssertOpenRowsFitTheirContent();
            Assert.Single(Current.GetAllInChildren<KUITextContent>().SelectMany(text => text.GetAllInChildren<KUIText>()).DistinctBy(line => (line.FontData.Size, line.FontData.Alignment)));
        }

        var list = Current.GetInChildren<KUIScrollRect>()!;
        Assert.Equal(0, Garbage.Of(() =>
        {
            list.VerticalPosition = (list.VerticalPosition + 0.13f) % 1f;
            game.Step();
        }));
    }

    [Theory]
    [InlineData(false, false, "", "Help|Privacy|Terms of use")]
    [InlineData(false, true, "", "Help|Privacy|Terms of use")]
    [InlineData(true, false, " RATE_THIS_APP SOCIAL_WEBSITE SOCIAL_FACEBOOK SOCIAL_YOUTUBE MORE_KORVO Logo",
        "Help|Privacy|Terms of use|No internet|No internet|No internet|No internet|No internet|No internet")]
    [InlineData(true, true, " RATE_THIS_APP SOCIAL_WEBSITE SOCIAL_FACEBOOK SOCIAL_YOUTUBE MORE_KORVO Logo", PAGES)]
    public void Addresses_and_network_decide_which_rows_show_and_what_they_open(bool hasAddresses, bool isOnline, string moreRows, string expected)
    {
        using var game = hasAddresses ? StartWithAddresses() : new TestGame();
        var opened = new List<string>();
        Browser.Opener = address => { opened.Add(address["http://127.0.0.1".Length..]); return true; };
        Network.Kind = isOnline ? NetworkKind.Local : NetworkKind.None;
        game.GoToMainMenu();
        game.Tap("Privacy");
        Follow("MAIN_MENU");
        Assert.Equal([expected.Split('|')[1]], opened);
        opened.Clear();

        game.OpenSettings();

        // the operator's help is a page, and has no text of how to play
        Assert.Equal($"{(hasAddresses ? FIRST_ROWS.Replace(" HOW_TO_PLAY", "") : FIRST_ROWS)}{moreRows} VERSION", Rows);
        AssertListEndsBetweenRows(game);
        foreach (string row in LinkRows.Where(game.Has))
        {
            game.TapRow(row);
            Follow("SETTINGS");
        }
        Assert.Equal(expected, string.Join('|', opened));

        void Follow(string backTo)
        {
            game.Run(0.5);
            if (Current is DialogPromptView dialog)
            {
                opened.Add(dialog.m_Title!.Value);
                Assert.Equal(["Background", "Confirm", "Close"], dialog.GetAllInChildren<KUIButton>().Select(button => button.Name));
                Assert.Equal(opened[^1] != "No internet", dialog.m_ScrollableMessage!.GetAllInChildren<KUIText>().Count > 5);
                game.Tap("Confirm");
            }
            else
            {
                Assert.True(game.Has("Note"));
                game.PassGate();
            }
            game.Run(3.5);
            Assert.Equal(backTo, Current.Key);
        }
    }

    [Fact]
    public void They_take_the_gates_place_and_no_frame_shows_the_menu_between_the_two()
    {
        using var game = new TestGame();
        game.GoToMainMenu();
        game.Tap("Settings");
        game.Run(0.5);
        Parent.KeysFor(isRight: true).ForEach(game.Tap);
        for (int i = 0; i < 100 && !game.Has("AUDIO_MUSIC"); i++)
        {
            Assert.True(game.Has("AgeGate") && game.Has("Overlay(Clone)"));
            game.Step();
        }
        Assert.Equal(("SETTINGS", false, false), (Current.Key, game.Has("AgeGate"), game.Has("Overlay(Clone)")));
    }

    [Fact]
    public void Two_fingers_on_a_texts_two_buttons_close_only_the_text()
    {
        using var game = Open();
        game.TapRow("PRIVACY_POLICY");
        foreach (var (finger, name) in new[] { "Confirm", "Close" }.Index())
            game.Press(finger, SceneObject.Find(name)!.Transform.Position.AsVector2());
        game.Step();
        game.Release(0);
        game.Release(1);
        game.Run(3.0);
        Assert.Equal("SETTINGS", Current.Key);
    }

    [Fact]
    public void An_update_hides_and_brings_rows_and_adds_the_games_own_once()
    {
        using var game = Open();
        var tag = new SceneObject().Add(new ESRBTag { m_Tag = new SceneObject().Add<Rectangle>() }).m_Tag!.Owner;
        Assert.False(tag.IsActive);
        Configuration.LoadFromJsonString("""{ "DisabledSections": ["AUDIO", "CREDITS", "VERSION", ""], "KorvoUrl": { "DEFAULT": "http://127.0.0.1/" }, "ESRB": 7 }""");
        Assert.Equal("AUDIO_MUSIC AUDIO_VOICEOVERS LANGUAGE HOW_TO_PLAY HELP_AND_FAQ PRIVACY_POLICY USER_AGREEMENT SOCIAL_WEBSITE", Rows);
        Assert.True(tag.IsActive && Configuration.IsSectionEnabled(""));
        Assert.Single(game.Lines.Where(line => line.StartsWith("Warning", StringComparison.Ordinal) && line.Contains("ESRB")).Distinct());

        Configuration.LoadFromJsonString("""{ "ShowESRB": false }""");
        Assert.Equal(($"{FIRST_ROWS} SOCIAL_WEBSITE Logo VERSION", false), (Rows, tag.IsActive));

        int count = RowObjects().Count;
        Configuration.CustomButtons.AddRange([Row("Row02"), null, Row("Own")]);
        Configuration.OnFieldsModified();
        Configuration.OnFieldsModified();
        var names = RowObjects().ConvertAll(row => row.Name);
        Assert.Equal((count + 2, "AUDIO Row02(Clone) Row03", "Own(Clone)"), (names.Count, string.Join(' ', names[1..4]), names[^2]));

        static Template Row(string name) => new(name, () => new SceneObject(name));
    }

    [Fact]
    public void Where_there_are_ads_a_parent_can_switch_them_off()
    {
        using var server = new TestServer();
        using var game = new TestGame(servers: server.Servers);
        game.RunOnlineUntil(() => AdvertisementHelper.Initialized && AdvertisementHelper.CanToggleAdvertisement && game.Has("ContinueButton"));
        game.RunOnline(1.0);
        FlowManager.Instance.TriggerAction("GO_TO_SETTINGS");
        game.RunOnline(1.0);
        Assert.StartsWith("AUDIO_MUSIC AUDIO AUDIO_VOICEOVERS ADVERTISEMENTS LANGUAGE", Rows);
        game.TapRow("ADVERTISEMENTS");
        Assert.False(UserPreferences.AdvertisementsEnabled);
    }

    [Fact]
    public void A_game_with_a_reset_asks_first_and_stays_in_the_settings()
    {
        var heard = new List<string>();
        using var game = new TestGame();
        SettingsConfiguration.ResetHandler = new(() => heard.Add("first on " + Current.Key), () => heard.Add("second"));
        game.GoToMainMenu();
        game.OpenSettings();
        foreach (string answer in new[] { "Cancel", "Confirm" })
        {
            game.TapRow("RESET");
            game.Tap(answer);
            game.Run(1.0);
            heard.Add(Current.Key);
        }
        Assert.Equal(["SETTINGS", "first on SETTINGS", "second", "SETTINGS"], heard);
    }

    [Fact]
    public void Documents_can_take_the_gate_from_the_gear_and_from_one_link()
    {
        using var game = StartWithAddresses();
        var opened = new List<string>();
        Browser.Opener = address => { opened.Add(address); return true; };
        game.GoToMainMenu();
        Configuration.LoadFromJsonString("""{ "ShouldUseAgeGate": false, "ESRB": "{ \"Show\": true, \"CanTap\": false, \"Url\": \"http://127.0.0.1/logo\" }" }""");
        KUIInitializer.Configuration!.LoadFromJsonString("""{ "ButtonEffects": { "PRIVACY_POLICY": { "UseAgeGate": false } } }""");
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse("fr");
        game.Tap("Settings");
        game.Run(0.5);
        foreach (string row in new[] { "Logo", "PRIVACY_POLICY", "SOCIAL_WEBSITE" })
            game.TapRow(row);
        Assert.Equal(["http://127.0.0.1/fr"], opened);
        Assert.True(Parent.IsGateOpen);
        Assert.Matches(@"^var korvoFormData='[^']+\\nDesktop';\nrun\(\)$", new HelpAndFaqOpenUrlButtonEffect().ProcessJavascript("run()"));
    }

    [Fact]
    public void The_device_keeps_as_many_random_numbers_as_the_privacy_text_says()
    {
        var folder = Directory.CreateTempSubdirectory("game-test-");
        using (var game = new TestGame(folder.FullName))
        {
            Network.Kind = NetworkKind.Local;
            game.GoToDressUp();
            Assert.Contains("two random installation numbers", Configuration.PrivacyPolicy);
        }
        string kept = string.Join('\n', folder.GetFiles("*", SearchOption.AllDirectories).Select(file => File.ReadAllText(file.FullName)));
        folder.Delete(recursive: true);
        Assert.Equal(2, Regex.Matches(kept, "[0-9a-f]{8}(-?[0-9a-f]{4}){3}-?[0-9a-f]{12}").DistinctBy(number => number.Value).Count());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_test_device_says_so_and_offers_to_forget_its_account(bool isInternal)
    {
        using var game = new TestGame();
        if (isInternal)
            Utils.CreateLocalFile(".KorvoGameFiles", "internaldevice.json", "");
        game.GoToMainMenu();
        game.OpenSettings();
        Assert.Equal((isInternal, isInternal), (game.Has("InternalDevice"), game.Has("Reset Cloud Account")));
        if (!isInternal)
            return;
        game.Tap("Reset Cloud Account");
        game.Run(0.5);
        Assert.Equal("Cloud Account Reset", Assert.IsType<DialogPromptView>(Current).m_Title!.Value);
        Assert.False(game.Has("Cancel"));
        game.Tap("Confirm");
        game.Run(1.0);
        Assert.Equal("SETTINGS", Current.Key);
    }

    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(true, false, 0)]
    [InlineData(true, true, 1)]
    public void The_button_for_more_apps_warns_behind_the_gate_that_it_has_nothing_to_open(bool isOnline, bool isPassed, int warnings)
    {
        using var game = StartWithAddresses();
        game.GoToMainMenu();
        game.OpenSettings();
        var row = SceneObject.Find("MORE_KORVO")!;
        row.Get<OpenUrlButtonEffect>()!.Enabled = false;
        row.Add<MoreAppsButtonEffect>();
        Network.Kind = isOnline ? NetworkKind.Local : NetworkKind.None;
        game.TapRow("MORE_KORVO");
        if (!isOnline)
            game.Tap("Confirm");
        else if (isPassed)
            game.PassGate();
        else
            game.FailGate();
        game.Run(1.0);
        Assert.Equal(("SETTINGS", warnings), (Current.Key, game.Lines.Count(line => line.Contains("MOREAPPS is undefined."))));
    }

    [Fact]
    public void Credits_that_are_told_to_scroll_rest_at_their_end_and_begin_again()
    {
        using var game = Open();
        game.TapRow("CREDITS");
        var credits = Current.GetInChildren<CreditsSection>()!;
        (credits.m_ScrollRect, credits.m_AutoScrollTime, credits.m_ScrollEndDelay) = (Current.GetInChildren<ScrollView>()!, 4f * Time.Delta, 2.5f * Time.Delta);
        foreach (float expected in new[] { 0.75f, 0.5f, 0.25f, 0f, 0f, 0f, 0.875f })
        {
            credits.UpdateAutoScroll();
            Assert.Equal(expected, credits.m_ScrollRect.VerticalPosition, 0.01f);
        }
    }

    [Fact]
    public void Arrow_keys_and_enter_reach_every_row()
    {
        using var game = Open();
        game.Hit(Key.Down, Key.Down, Key.Down, Key.Enter, Key.Down, Key.Down, Key.Enter);
        game.Run(0.5);
        game.Hit(Key.Down, Key.Down, Key.Enter);
        Assert.False(UserPreferences.SoundEffectsEnabled);
        Assert.Contains(CoreServices.Get<ILocalizationService>()!.Locale!.ID, new[] { "de", "es" });

        // the chosen language keeps its mark while the keys stand on it
        game.Hit(Key.Up, Key.Down);
        game.Run(0.5);
        var chosen = EventSystem.Current!.SelectedObject!.Get<LanguageToggleButton>()!;
        Assert.Equal((true, chosen.m_BackgroundColors.Pressed), (chosen.IsOn, chosen.TargetGraphic!.Tint));
        game.Hit([.. Enumerable.Repeat(Key.Down, 14)]);
        Assert.Equal("USER_AGREEMENT", EventSystem.Current!.SelectedObject!.Name);
        game.Hit(Key.Left, Key.Enter);
        game.Run(3.0);
        Assert.Equal("MAIN_MENU", Current.Key);
    }

    [Fact]
    public void Switches_follow_the_values_that_an_account_brings_meanwhile()
    {
        using var game = Open();
        SaveManager.Instance.Save(UserPreferences.MusicEnabledKey, 0);
        UserPreferences.Load();
        game.Run(0.5);
        Assert.Equal([false, true, true], Current.GetAllInChildren<KUIToggleSwitch>().Select(toggle => toggle.IsOn));
        game.TapRow("AUDIO_MUSIC");
        Assert.False(AudioManager.Instance!.IsMusicMuted);
    }

    [Fact]
    public void Dropped_without_being_closed_they_still_switch_the_cameras_on()
    {
        using var game = Open();
        Current.Owner.DestroyNow();
        Assert.True(CameraManager.Instance.MainCamera.Enabled);
    }

    private static TestGame Open()
    {
        var game = new TestGame();
        game.GoToMainMenu();
        game.OpenSettings();
        return game;
    }

    private static List<SceneObject> RowObjects()
    {
        var list = ((SettingsView)Current).m_Content!.Transform;
        return [.. Enumerable.Range(0, list.ChildCount).Select(i => list.GetChild(i).Owner)];
    }

    /// <summary>No sliver of a row is left at the top when all rows are closed and the last is seen.</summary>
    private static void AssertListEndsBetweenRows(TestGame game)
    {
        var list = Current.GetInChildren<KUIScrollRect>()!;
        game.Step(2);
        list.VerticalPosition = 0f;
        game.Step();
        float top = list.Transform.Position.Y + list.Rectangle.Height / 2f;
        Assert.DoesNotContain(RowObjects(), row => row.IsActive && Math.Abs(row.Transform.Position.Y - top) < row.Get<Rectangle>()!.Height / 2f);
    }

    private static void AssertOpenRowsFitTheirContent()
    {
        var contents = Current.GetAllInChildren<SectionContent>();
        Assert.NotEmpty(contents);
        Assert.All(contents, content => Assert.Equal(content.Rectangle.Height, content.m_Expandable!.Rectangle.Height, 0.5f));
    }
}
