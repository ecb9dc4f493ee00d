namespace Framework;

/// <summary>Holds all tweens while the game is paused.</summary>
public static class TweenPauseHandler
{
    public static void Subscribe()
    {
        PauseManager.Paused += Tweens.PauseAll;
        PauseManager.Resumed += Tweens.ResumeAll;
    }
}
