namespace Game;

public sealed class WildRoomTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("game-test-").FullName;
    private readonly TestGame m_Game;
    private readonly Random m_Random = new(3);
    private readonly Vector2?[] m_Fingers = new Vector2?[3];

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
        for (int step = 0; step < 500; step++)
        {
            int finger = m_Random.Next(m_Fingers.Length);
            if (m_Fingers[finger] is not { } place)
                Press(finger);
            else if (m_Random.Next(4) == 0)
                Release(finger);
            else
                Move(finger, place);
            m_Game.Step(m_Random.Next(6));
        }
        for (int finger = 0; finger < m_Fingers.Length; finger++)
            if (m_Fingers[finger] != null)
                Release(finger);
        m_Game.Run(2.0);
        for (; m_Game.Has("Confirm"); m_Game.Run(1.0))
            m_Game.Tap("Confirm");

        Assert.DoesNotContain(m_Game.Lines, line => line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("Warning", StringComparison.Ordinal));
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

    private void Press(int finger)
    {
        // mostly on the tray, where most can happen; never on the house, which ends it all
        var place = new Vector2(m_Random.Next(-384, 384), m_Random.Next(3) == 0 ? m_Random.Next(-512, 400) : m_Random.Next(-512, -300));
        m_Fingers[finger] = place;
        m_Game.Press(finger, place);
    }

    private void Move(int finger, Vector2 place)
    {
        int reach = m_Random.Next(10) == 0 ? 900 : 60;
        place += new Vector2(m_Random.Next(-reach, reach + 1), m_Random.Next(-reach, reach + 1));
        m_Fingers[finger] = place;
        m_Game.Move(finger, place);
    }

    private void Release(int finger)
    {
        m_Fingers[finger] = null;
        m_Game.Release(finger);
    }
}
