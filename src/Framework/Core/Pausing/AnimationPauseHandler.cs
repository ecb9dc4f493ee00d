/*
 * Once Subscribe has run, switches off the enabled players that have a clip when a pause begins,
 * and switches the same ones on again at its end. A player that was already off isn't listed and
 * so stays off.
 */
namespace Framework;

/// <summary>Holds the clips that are playing when the game pauses.</summary>
public static class AnimationPauseHandler
{
    private static readonly EngineLocal<List<ClipPlayer>> m_Animations = new(() => []);

    public static void Subscribe()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    private static void OnPaused()
    {
        foreach (var player in SceneObject.FindAll<ClipPlayer>().Where(player => player is { Enabled: true, CurrentClip: not null }))
        {
            player.Enabled = false;
            m_Animations.Value.Add(player);
        }
    }

    private static void OnResumed()
    {
        foreach (var player in m_Animations.Value.Where(player => player.Exists()))
            player.Enabled = true;
        m_Animations.Value.Clear();
    }
}
