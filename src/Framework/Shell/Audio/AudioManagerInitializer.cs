/*
 * Passes the voice-over setting to the audio manager and adds the pause handler to the manager's
 * own object. With no manager to be had, the module fails and nothing is set up.
 */
using Korvo.AudioManagement;

namespace Framework;

public sealed class AudioManagerSettings : ModuleSettings
{
    /// <summary>Voices are looked up in the player's language first.</summary>
    public bool IsVoiceoverLocalized { get; init; } = true;
}

public sealed class AudioManagerInitializer : ModuleInitializer<AudioManagerSettings>
{
    protected override void InitializeModule()
    {
        if (AudioManager.Instance is not { } manager)
        {
            Fail("The game is quitting.");
            return;
        }
        manager.UseLocalizedVO = m_Settings.IsVoiceoverLocalized;
        manager.Owner.Add<AudioManagerPauseHandler>();
        OnSuccess();
    }

    /// <summary>
    /// Asks only whether the instance is there, without touching the settings or the handler.
    /// </summary>
    protected override bool IsModuleInitialized() => !AudioManager.IsInstanceNull;
}
