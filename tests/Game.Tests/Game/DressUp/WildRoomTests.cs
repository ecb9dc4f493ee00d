namespace Game;

public sealed class WildRoomTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;
    private readonly TestGame m_Game;

    public WildRoomTests()
    {
        m_Game = new TestGame(m_Folder);
        m_Game.GoToDressUp();
    }

    public void Dispose()
    {
        m_Game.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Fact]
    public void Whatever_three_fingers_do_on_the_whole_screen_everything_still_obeys_afterwards()
    {
        var random = new Random(3);
        var fingers = new WildFingers(random, oftenLetGo: 4, m_Game.Press, m_Game.Move, m_Game.Release);
        for (int step = 0; step < 500; step++)
        {
            // mostly on the tray, where most can happen; never on the house, which ends it all
            fingers.DoSomething(new(random.Next(-384, 384), random.Next(-512, random.Next(3) == 0 ? 400 : -300)));
            m_Game.Step(random.Next(6));
        }
        fingers.LetGo();
        m_Game.Run(2.0);
        for (; m_Game.Has("Confirm"); m_Game.Run(1.0))
            m_Game.Tap("Confirm");

        Assert.Empty(m_Game.Complaints);
        if (AssetsSelector.Instance.IsClosed)
            TapAndWait("Back");
        TapAndWait("Restart");
        TapAndWait("decorations");
        m_Game.Tap(-87f, -437f);
        m_Game.Run(1.0);
        Assert.Equal(1, SceneObject.FindFirst<DraggableObjectsManager>()!.TotalDraggablesCount);
    }

    private void TapAndWait(string name)
    {
        m_Game.Tap(name);
        m_Game.Run(1.0);
    }
}
