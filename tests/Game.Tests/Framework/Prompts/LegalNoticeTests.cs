using Korvo.LegalRequirements.Popup;
using Korvo.LegalRequirements.Popup.UI;
using KorvoStudios.Telemetry.Services;

namespace Game;

/// <summary>The notice for parents at the start.</summary>
public sealed class LegalNoticeTests : IDisposable
{
    /// <summary>The shipped notice, switched on and with all that it can show.</summary>
    public const string WITH_LINKS = """
        {
          "Enabled": true, "TitleKey": "LEGAL_POPUP_TITLE", "MessageKey": "LEGAL_POPUP_MESSAGE", "ShowCloseButton": true,
          "ESRB": "{ \"Show\": true, \"CanTap\": true, \"Url\": \"http://127.0.0.1/logo\", \"UseAgeGate\": true }",
          "Links": [
            { "Text": "SETTINGS_PRIVACY_POLICY_BUTTON", "URL": { "DEFAULT": "http://127.0.0.1/privacy", "de": "http://127.0.0.1/de" } },
            { "Text": "SETTINGS_HELP_BUTTON" },
            "no link"
          ]
        }
        """;

    private readonly string m_Folder = Directory.CreateTempSubdirectory().FullName;
    private readonly List<string> m_Opened = [];

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void It_comes_until_it_is_confirmed_and_again_for_a_new_message_or_version()
    {
        string other = WITH_LINKS.Replace("LEGAL_POPUP_MESSAGE", "AGEGATE_DISABLE_ADS");
        string latest = WITH_LINKS.Replace("LEGAL_POPUP_MESSAGE", "LEGAL_POPUP_TITLE");
        (string Document, string Answer, string Served)[] starts =
        [
            (WITH_LINKS, "Close", ""), (WITH_LINKS, "Confirm", ""), (WITH_LINKS, "", ""), (other, "Confirm", ""), (other, "update", ""),
            (other, "Confirm", latest), (other, "", ""), (latest, "Confirm", ""),
        ];
        foreach (var (document, answer, served) in starts)
        {
            using var game = Start(document);
            if (answer is "Close" or "Confirm")
            {
                // the server's answer may come while she still reads
                LegalRequirementsInitializer.Configuration!.LoadFromJsonString(served);
                var reports = TelemetryServiceManager.CreateService<TelemetryListener>();
                game.Hit(Key.Escape);
                Assert.Equal("LEGAL_PROMPT", CurrentView);
                game.Tap(answer);
                game.Run(1.0);
                Assert.Equal(answer == "Confirm", reports.Heard.Contains("LegalPopup.ConfirmPressed"));
                Assert.Single(reports.Heard, report => report.StartsWith("start Landing", StringComparison.OrdinalIgnoreCase));
            }
            Assert.Equal("LANDING_PAGE", CurrentView);
            if (answer == "update")
                SaveManager.Instance.Save(LegalRequirementsManager.SaveKeys.LAST_SHOWN_APP_VERSION, "0.9");
        }
    }

    [Theory]
    [InlineData("\"Enabled\": false", "\"Enabled\": false", "")]
    [InlineData("\"Enabled\": false", "\"Enabled\": true", "A note for parents|Please read|OK")]
    [InlineData("\"Enabled\": false", "\"Enabled\": true, \"InternalForceShow\": true", "")]
    [InlineData("\"LEGAL_POPUP_MESSAGE\"", "\"NO_SUCH_TEXT\", \"Enabled\": true", "")]
    public void One_switch_in_the_shipped_document_shows_a_finished_notice(string shipped, string changed, string expected)
    {
        string document;
        using (new TestEngine())
            document = Resources.Load<TextAsset>("Configs/LegalPopup")!.Text;
        Assert.Contains(shipped, document);
        using var game = Start(document.Replace(shipped, changed));
        var texts = (FlowManager.Instance.CurrentView as LegalPromptView)?.GetAllInChildren<KUIText>() ?? [];
        Assert.Equal(expected, string.Join('|', texts.Select(text => text.Value.Split(" the ")[0])));
        Assert.False(game.Has("Links") || game.Has("Gate/plain-badge") || game.Has("Close"));
    }

    [Theory]
    [InlineData("Link", "http://127.0.0.1/privacy", "Link(Link=Privacy)", "UseAgeGate")]
    [InlineData("Gate/plain-badge", "http://127.0.0.1/logo", "Logo(Logo=ESRB)", "UseAgeGate")]
    [InlineData("Gate/plain-badge", "http://127.0.0.1/logo", "Logo(Logo=ESRB)", "LeftOut")]
    public void A_link_opens_behind_the_gate_and_leaves_the_notice_as_it_is(string link, string address, string report, string gateKey)
    {
        using var game = Start(WITH_LINKS.Replace("UseAgeGate", gateKey));
        var reports = TelemetryServiceManager.CreateService<TelemetryListener>();
        Assert.Single(SceneObject.FindAll<LegalLink>());
        game.Tap(link);
        game.Run(0.5);
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        game.Hit(Key.Escape);

        Network.Kind = NetworkKind.Local;
        foreach (bool isPassed in new[] { false, true })
        {
            game.Run(0.5);
            game.Tap(link);
            game.Run(0.5);
            Assert.True(game.Has("Note"));
            game.Answer(isRight: false);
            game.Answer(isPassed);
            Assert.Equal(isPassed ? [address] : [], m_Opened);
        }
        reports.LogPendingEventAndFlush();
        Assert.Contains(report, reports.Heard);
        game.Run(4.0);
        Assert.Equal(("LEGAL_PROMPT", true), (CurrentView, LegalRequirementsManager.ShouldShowCurrentPopup()));

        // the link opened while the gate took one finger only
        game.Press(0, new(-370f, 0f));
        game.Press(1, new(370f, 0f));
        game.Step(2);
        Assert.Equal(2, Touches.Count);
    }

    [Fact]
    public void A_link_that_no_browser_opens_says_so_over_the_notice()
    {
        using var game = Start(WITH_LINKS);
        Network.Kind = NetworkKind.Local;
        Browser.Opener = _ => false;
        game.Tap("Link");
        game.PassGate();
        Assert.Equal("DIALOG_PROMPT", CurrentView);
        game.Hit(Key.Escape);
        game.Run(1.0);
        Assert.Equal("LEGAL_PROMPT", CurrentView);
    }

    [Theory]
    [InlineData("7")]
    [InlineData("null")]
    [InlineData("\"{ broken\"")]
    [InlineData("{ \"Show\": false }")]
    public void An_unreadable_logo_stays_as_it_was_and_the_rest_is_read(string logo)
    {
        using var game = Start(WITH_LINKS);
        var configuration = LegalRequirementsInitializer.Configuration!;
        configuration.LoadFromJsonString($$"""{ "ESRB": {{logo}}, "TitleKey": "OK", "ShowCloseButton": true }""");
        Assert.Equal((new(true, true, "http://127.0.0.1/logo", true), "OK", true), (configuration.ESRBLogo, configuration.TitleKey, configuration.ShowCloseButton));
        Assert.Contains(game.Lines, line => line.StartsWith("Warning", StringComparison.Ordinal) && line.Contains("ESRB"));
    }

    [Fact]
    public void Its_layout_helpers_follow_screen_language_and_neighbours()
    {
        using var game = Start("{}");
        var parent = new SceneObject().AddArea("Parent", Rectangle.At(0f, 0f, 400f, 300f));
        var upright = parent.AddArea("Upright", Rectangle.At(0f, 0f, 50f, 30f)).Add<AspectRatioHeightScaler>().Rectangle;
        var whole = parent.AddArea("Whole", Rectangle.At(0f, 0f, 50f, 30f)).Add<UIScaleToParent>().Rectangle;
        var tenth = parent.AddArea("Tenth", Rectangle.At(0f, 0f, 50f, 30f)).Add(new RelativeHeightScaler { m_ContainerRect = parent.Get<Rectangle>() });
        tenth.Reset();
        parent.Get<Rectangle>()!.Height = 600f;
        whole.Width = tenth.Rectangle.Width = 70f;
        Assert.Equal((new(0f, 40f), new(70f, 600f), new(70f, 60f)), (upright.Size, whole.Size, tenth.Rectangle.Size));

        var label = parent.AddLabel("Text", Rectangle.Fill(), 30);
        var (landscape, portrait) = (AdjustTextBasedOnLocale.TextOrientationOptions.Landscape, AdjustTextBasedOnLocale.TextOrientationOptions.Portrait);
        parent.Add(new AdjustTextBasedOnLocale
        {
            _textToAdjust = label,
            _overrideData = [new("de", portrait, 1, 1, 1), new("en", landscape, 2, 2, 2), new("en", portrait, 20, 10, 25), new("en", portrait, 3, 3, 3)],
        });
        Assert.Equal((20, 10, 25), (label.FontData.Size, label.FontData.MinSize, label.FontData.MaxSize));
    }

    private TestGame Start(string document)
    {
        var game = new TestGame(m_Folder);
        TestContent.Add("Configs/LegalPopup", document);
        Browser.Opener = address => { m_Opened.Add(address); return true; };
        game.RunOnlineUntil(() => CurrentView is "LEGAL_PROMPT" or "LANDING_PAGE");
        game.Run(0.5);
        return game;
    }
}
