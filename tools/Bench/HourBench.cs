namespace Bench;

/// <summary>A child that taps and drags everywhere, for as long as it is let, and tires of each screen after a minute.</summary>
internal sealed class HourBench : PlayedGame
{
    private const int FRAMES_PER_MINUTE = 3600;
    private const int FRAMES_PER_GESTURE = 24;

    private static readonly string[] s_Ways = ["ACTION_GO_TO_DRESSUP", "GO_TO_PHOTO_FUN", "ACTION_GO_TO_DRESSUP", "GO_TO_SETTINGS", "GO_TO_MAIN_MENU"];

    private readonly Random m_Chance = new(5);
    private Vector2 m_Finger;

    public HourBench() => Run(seconds: 2);

    public void PlayMinute(int number)
    {
        FlowManager.Instance.TriggerAction(s_Ways[number % s_Ways.Length]);
        for (int i = 0; i < FRAMES_PER_MINUTE; i++)
        {
            MoveFinger(i % FRAMES_PER_GESTURE);
            Step();
        }
    }

    // What the whole program holds, however long it is played.
    public static void Report()
    {
        using var bench = new HourBench();
        for (int minute = 1; minute <= 60; minute++)
        {
            bench.PlayMinute(minute);
            if (minute % 10 == 0)
                Console.WriteLine($"{$"memory after {minute} minutes of play",-52}{Environment.WorkingSet >> 20,7} MB");
        }
    }

    private void MoveFinger(int frame)
    {
        // most of what there is to touch lies in the lower quarter
        if (frame == 0)
            m_Finger = new(m_Chance.Next(Screen.Width), m_Chance.Next(m_Chance.Next(2) == 0 ? Screen.Height : Screen.Height / 4));
        else if (m_Chance.Next(3) == 0)
            m_Finger += new Vector2(m_Chance.Next(-40, 41), m_Chance.Next(-20, 81));

        if (frame == 0)
            Touches.Press(0, m_Finger.X, m_Finger.Y);
        else if (frame < FRAMES_PER_GESTURE / 2)
            Touches.Move(0, m_Finger.X, m_Finger.Y);
        else if (frame == FRAMES_PER_GESTURE / 2)
            Touches.Release(0, m_Finger.X, m_Finger.Y);
    }
}
