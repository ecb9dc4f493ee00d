using Korvo.Advertisements.Views;
using static Game.ProbeService;

namespace Game;

/// <summary>The road from the title page to the main menu of a game that has ads.</summary>
public sealed class AdViewTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly List<string> m_Seen = [];
    private View? m_Last;

    public AdViewTests()
    {
        Network.Kind = NetworkKind.Local;
        m_Game.StepUntil(() => m_Game.Has("ContinueButton") && !FlowManager.Instance.IsBusy);
        m_Game.Step();
        m_Last = FlowManager.Instance.CurrentView;
        UpdateRunner.UpdateCallback += () =>
        {
            if (FlowManager.Instance.CurrentView is { } view && view != m_Last)
                m_Seen.Add(view.Key);
            m_Last = FlowManager.Instance.CurrentView;
        };
    }

    public void Dispose() => m_Game.Dispose();

    /// <param name="answers">For each popup in turn: a button's name, or a year of birth. "late": a page could not be opened, as is said only now.</param>
    [Theory]
    [InlineData("'Enabled':false, 'WarningViewAction':'MESSAGE_BOX'", 0, "", "MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'NONE'", 0, "", "MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'MESSAGE_BOX'", 0, "Confirm", "DIALOG_PROMPT MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'9'", 0, "Confirm", "DIALOG_PROMPT MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'MESSAGE_BOX_AGE_GATE'", 0, "Close 1980", "DIALOG_PROMPT AGE_GATE MAIN_MENU", true)]
    [InlineData("'WarningViewAction':'MESSAGE_BOX_AGE_GATE'", 2020, "Confirm", "DIALOG_PROMPT MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'AGE_GATE'", 0, "2020", "AGE_GATE MAIN_MENU", true)]
    [InlineData("'WarningViewAction':'AGE_GATE'", 0, "1111", "AGE_GATE MAIN_MENU", false)]
    [InlineData("'WarningViewAction':'AGE_GATE'", 0, "Close", "AGE_GATE MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'AGE_GATE'", 1980, "", "MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'AGE_GATE'", 2020, "Confirm", "DIALOG_PROMPT MAIN_MENU", null)]
    [InlineData("'WarningViewAction':'AGE_GATE_MESSAGE_BOX'", 0, "2020 Confirm", "AGE_GATE DIALOG_PROMPT MAIN_MENU", true)]
    [InlineData("'WarningViewAction':'AGE_GATE_MESSAGE_BOX'", 0, "1980", "AGE_GATE MAIN_MENU", true)]
    [InlineData("'WarningViewAction':'MESSAGE_BOX_AGE_GATE'", 0, "late Close Confirm late 1980 Confirm", "DIALOG_PROMPT DIALOG_PROMPT AGE_GATE DIALOG_PROMPT MAIN_MENU", true)]
    public void Parents_are_told_and_asked_as_configured_and_the_main_menu_comes_once(string document, int birthYear, string answers, string screens, bool? isPassed)
    {
        Start("'AdvertisementWarningEnabled':true, 'ChallengeType':'BIRTH_YEAR'," + document, "");
        if (birthYear > 0)
            SaveManager.Instance.Save("BIRTHYEAR", birthYear);
        int passes = 0;
        AdvertisementWarningView.OnDidPassAdWarningView += () => passes++;

        m_Game.Tap("ContinueButton");
        foreach (string answer in answers.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Answer(answer);
        m_Game.Run(4);

        Assert.Equal(screens.Split(' '), m_Seen.Where(key => !key.StartsWith("AD_")));
        Assert.Equal(AdvertisementHelper.IsAdvertisementEnabled ? ("AD_INTRO", 1) : ("LANDING_PAGE", 0), (FlowManager.Instance.CurrentView!.FromViewKey, passes));
        Assert.Equal(isPassed, SaveManager.Instance.ContainsKey("PASSED_ADVERTISEMENT_AGEGATE") ? SaveManager.Instance.Load("PASSED_ADVERTISEMENT_AGEGATE", false) : null);
        Assert.DoesNotContain(m_Game.Lines, line => line.StartsWith("Error") || line.Contains("Can't trigger"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gate_that_is_not_passed_may_end_the_game_and_minimising_the_window_leads_to_it_too(bool isMinimised)
    {
        Start("'AdvertisementWarningEnabled':true, 'WarningViewAction':'AGE_GATE', 'ExitOnAdvertisementAgeGateFail':true", "");
        if (isMinimised)
        {
            Engine.Current.SetPaused(true);
            Engine.Current.SetPaused(false);
        }
        else
        {
            m_Game.Tap("ContinueButton");
        }
        Answer("Close");
        Assert.True(Engine.Current.IsQuitting);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData(", 'AdvertisementWarningFrequency':0", true)]
    public void An_answer_that_comes_after_the_title_page_brings_no_ads_until_parents_were_told(string frequency, bool isShown)
    {
        m_Game.GoToMainMenu();
        m_Game.Run(3);
        var probe = Start("'AdvertisementWarningEnabled':true, 'WarningViewAction':'MESSAGE_BOX'" + frequency, Entries("Launch", "good"));
        AdvertisementHelper.PreloadAdvertisement("Launch", true);
        AdvertisementHelper.ShowAdvertisement("Launch", 0f, "", true);
        m_Game.Run(1);
        Assert.Equal((isShown, isShown), (AdvertisementHelper.IsAdBeingDisplayed, probe.Asked.Count > 0));
    }

    [Theory]
    [InlineData("good", -1, 0)]
    [InlineData("good", 2, 0.5)]
    [InlineData("next", -1, 0.5)]
    [InlineData("mute", -1, 5.5)]
    [InlineData("mute", -1, 30.5, 5000)]
    [InlineData("good", -1, 0.5, 5, "Video")]
    [InlineData("good", -1, 0.5, 5, "Banner")]
    public void The_intro_waits_for_its_film_but_never_long_for_nothing(string id, int frequency, double secondsToLeave, int patience = 5, string type = "Interstitial")
    {
        var probe = Start($"'IntroAdvertisementTimeOutTime':{patience}", $"'AdHandlerWaitTime':10000, {Entries("IntroVideo", id, type, $"'PaidFrequency':{frequency}")}");
        m_Game.Tap("ContinueButton");
        if (secondsToLeave == 0)
        {
            m_Game.Run(20);
            Assert.Equal("AD_INTRO", CurrentView);
            probe.Close();
        }
        m_Game.Run(secondsToLeave);
        Assert.Equal("GO_TO_MAIN_MENU", FlowManager.Instance.LastUsedActionKey);
        m_Game.Run(15);
        Assert.Single(m_Seen, "MAIN_MENU");
        Assert.Empty(m_Game.Complaints);
    }

    [Fact]
    public void The_main_menu_asks_for_its_poster_after_the_intro_too()
    {
        Start("", Entries("Launch", "good"));
        m_Game.Tap("ContinueButton");
        m_Game.Run(3);
        Assert.Equal(("MAIN_MENU", "Launch", true), (CurrentView, AdvertisementHelper.LocationBeingShown, AdvertisementHelper.IsAdBeingDisplayed));
    }

    [Fact]
    public void The_gate_of_older_games_passes_straight_on()
    {
        FlowManager.Instance.TriggerAction("GO_TO_AD_AGE_GATE");
        m_Game.Run(5);
        Assert.Single(m_Seen, "MAIN_MENU");
        Assert.True(SaveManager.Instance.Load("PASSED_ADVERTISEMENT_AGEGATE", false));
        Assert.Empty(m_Game.Errors);
    }

    private void Answer(string answer)
    {
        m_Game.Run(3);
        if (char.IsDigit(answer[0]))
            SceneObject.FindFirst<AgeGate>()!.AttemptChallenge(answer);
        else if (answer == "late")
            NativeWebViewManager.ShowNoBrowserPopup();
        else
            m_Game.Tap(answer);
    }
}
