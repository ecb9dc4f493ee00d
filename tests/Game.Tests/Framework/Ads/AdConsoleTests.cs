using static Framework.AdvertisementConsole;

namespace Game;

public sealed class AdConsoleTests : IDisposable
{
    private readonly TestGame m_Game = new();
    private readonly AdvertisementConsole m_Console;

    public AdConsoleTests()
    {
        m_Game.StepUntil(() => m_Game.Has("ContinueButton") && !FlowManager.Instance.IsBusy);
        m_Console = Resources.Load<Template>(AdConsolePanel.PATH)!.Instantiate<AdvertisementConsole>();
        m_Game.Step();
    }

    public void Dispose() => m_Game.Dispose();

    private IEnumerable<string> Rows => m_Console.m_GridParent!.GetAllInChildren<Label>().Where(row => row.Exists()).Select(row => row.Text);

    [Fact]
    public void It_lists_by_level_once_it_is_switched_on_and_never_grows_long()
    {
        LogMessage(eLevel.INFO, "unheard");
        m_DrawConsole = true;
        LogMessage(eLevel.INFO, "fine");
        LogMessage(eLevel.WARNING, "odd");
        m_Game.Tap("WARNING");
        Assert.Equal(["odd"], Rows);
        m_Game.Tap("All");
        Assert.Equal(["fine", "odd"], Rows);
        m_Game.Tap("Clear");
        Assert.Empty(Rows);

        for (int i = 0; i < 202; i++)
            LogMessage(eLevel.INFO, $"{i}");
        Assert.Equal(["201"], Rows);
    }

    [Fact]
    public void The_floating_window_takes_the_touches_on_it_and_can_be_dragged_away()
    {
        ToggleGUIConsole(true);
        m_Game.Tap(0f, -360f);
        m_Game.Run(1);
        Assert.Equal("LANDING_PAGE", CurrentView);

        m_Game.Drag(new(0f, -300f), new(0f, 100f));
        m_Game.Step();
        m_Game.Tap(0f, -360f);
        m_Game.StepUntil(() => CurrentView == "MAIN_MENU");
    }
}
