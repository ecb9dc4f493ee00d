/*
 * Holds what the music, looping and voice code share: the one reachable instance, the mute
 * switches, and pausing, resuming and stopping several kinds of sound together. Instance finds or
 * creates the component, OnCreate attaches the sources, and Initialize applies the player's
 * preferences. After that OnUpdate drives the voice timer and the lowering of music under speech,
 * while OnFocus pauses and resumes. OnQuit or OnDestroy ends the manager through Leave, after
 * which Instance returns null. Mutes change the sources, while the wanted volumes stay in fields
 * so that they can be restored.
 */
using KorvoStudios.Settings.Configurations;

namespace Framework;

/// <summary>
/// The one sound service of the game: music, effects, interface sounds and voices all play through it. It has
/// mutes of its own, which the player's switches set from outside, and it falls silent with the window's focus.
/// </summary>
public sealed partial class AudioManager : Component
{
    public const string DEFAULT_SFX_PATH = "Audio/SFX/";
    public const string DEFAULT_VO_PATH = "Audio/VO/";
    public const string DEFAULT_MUSIC_PATH = "Audio/Music/";

    private const string GAMEOBJECT_NAME = "AudioManager";

    private static readonly EngineLocal<AudioManager?> s_Instance = new();
    /// <summary>
    /// Tells a manager that has ended from one that isn't created yet; s_Instance is empty in both
    /// cases.
    /// </summary>
    private static readonly EngineLocal<bool> s_IsDestroyed = new();

    private readonly SoundSource m_NarratorAudioSource = new();
    private readonly SoundSource m_VideoAudioSource = new();
    private Action<bool>? m_OnMusicStatusChanged;
    private Action<bool>? m_OnSFXStatusChanged;
    private float m_SFXVolume = 1f;
    /// <summary>
    /// True from a pause made by OnFocus until its resume, so that OnFocus doesn't lift a pause
    /// that came from elsewhere.
    /// </summary>
    private bool m_IsHandlingApplicationPause;

    /// <summary>Told whether music is muted now. A handler is held once.</summary>
    public event Action<bool> OnMusicStatusChanged
    {
        add => Callbacks.AddOnce(ref m_OnMusicStatusChanged, value);
        remove => m_OnMusicStatusChanged -= value;
    }

    /// <summary>Told whether sound effects are muted now. A handler is held once.</summary>
    public event Action<bool> OnSFXStatusChanged
    {
        add => Callbacks.AddOnce(ref m_OnSFXStatusChanged, value);
        remove => m_OnSFXStatusChanged -= value;
    }

    public static bool IsInstanceNull => !s_Instance.Value.Exists();

    /// <summary>None once the manager is gone or the game quits: nobody starts a sound then.</summary>
    public static AudioManager? Instance
    {
        get
        {
            if (s_IsDestroyed.Value)
                return null;
            if (IsInstanceNull)
            {
                // An object of that name that exists already is reused. OnCreate registers the
                // manager too, which covers one that was created without going through Instance.
                var home = SceneObject.Find(GAMEOBJECT_NAME) ?? new SceneObject(GAMEOBJECT_NAME);
                s_Instance.Value = home.GetOrAdd<AudioManager>();
                home.KeepAcrossScenes();
            }
            return s_Instance.Value;
        }
    }

    public bool IsMusicMuted { get; private set; }
    public bool IsSFXMuted { get; private set; }
    public bool IsVOEnabled { get; private set; } = true;

    /// <summary>Whether the window's focus pauses the sound. Off while something is shown that does this itself.</summary>
    public bool ShouldHandleFocusChange { get; set; }

    public SoundSource NarratorAudioSource => m_NarratorAudioSource;
    public SoundSource VideoAudioSource => m_VideoAudioSource;

    /// <summary>0 to 1; other values are ignored.</summary>
    public float SFXVolume
    {
        get => m_SFXVolume;
        set => m_SFXVolume = value is >= 0f and <= 1f ? value : m_SFXVolume;
    }

    protected override void OnCreate()
    {
        // A second manager gets no sources and isn't registered. OnQuit and OnDestroy compare with
        // s_Instance, so it can't shut down the first one either.
        if (!IsInstanceNull)
            return;
        s_Instance.Value = this;
        m_CustomMusicVolume = m_MusicVolume;
        ShouldHandleFocusChange = true;
        CreateMusicSources();
        AddSource(m_VOSFXAudioSource, m_VOSFXVolume);
        AddSource(m_UISFXAudioSource, m_SFXVolume);
        AddSource(m_NarratorAudioSource, m_SFXVolume);
        AddSource(m_VideoAudioSource, m_MusicVolume);
        Owner.KeepAcrossScenes();
    }

    protected override void OnUpdate()
    {
        // PlayVOSFXWithCallback relies on this timer for its callback, so the callback depends on
        // this component being updated.
        m_VOSFXtimer?.Update();
        // The ducking moves with frame time, up at 3 a second to 0.6 and back at 1 a second. A
        // frame of 0.1 seconds thus adds 0.3 or takes off 0.1.
        MakeRoomForVoices();
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (!ShouldHandleFocusChange)
            return;
        // When the game is paused already, the flag stays unset and the returning focus resumes
        // nothing.
        if (!hasFocus && !PauseManager.Instance.IsPaused)
        {
            m_IsHandlingApplicationPause = true;
            PauseAll();
        }
        else if (hasFocus && m_IsHandlingApplicationPause)
        {
            m_IsHandlingApplicationPause = false;
            ResumeAll();
        }
    }

    protected override void OnQuit()
    {
        if (s_Instance.Value != this)
            return;
        // Comes first, so that Instance gives null while the loops are removed. It also empties
        // s_Instance, so an OnDestroy that follows returns at its first check.
        Leave();
        RemoveAllLoopingSFX();
    }

    protected override void OnDestroy()
    {
        if (s_Instance.Value != this)
            return;
        StopAllRoutines();
        StopAllLoopingSFX();
        // Invokes voSFXCompleteDelegate, whose handler can still reach the manager because Leave
        // comes after. The callback in m_SFXCompletedDelegate is dropped without being called.
        StopVOSFX();
        Leave();
        m_SFXCompletedDelegate = null;
    }

    /// <summary>Takes over the player's switches.</summary>
    public void Initialize()
    {
        // The preferences say enabled and the methods take muted, hence the negations. A switch
        // that matches the present state changes nothing and tells no handler.
        MuteMusic(!UserPreferences.MusicEnabled);
        MuteSFX(!UserPreferences.SoundEffectsEnabled);
        EnableVO(UserPreferences.VoiceoversEnabled);
        UseLocalizedVO = true;
    }

    public void MuteMusic(bool mute)
    {
        if (IsMusicMuted == mute)
            return;
        IsMusicMuted = mute;
        // A piece requested at a volume of its own gets that one back: with MusicVolume 1 and a
        // request at 0.4, unmuting sets 0.4.
        float volume = mute ? 0f : m_IsPlayingCustomMusicVolume ? m_CustomMusicVolume : m_MusicVolume;
        foreach (var source in new[] { m_MusicAudioSource1, m_MusicAudioSource2, m_UIMusicAudioSource })
        {
            // a fade that runs on must not bring the music back
            source.Mute = mute;
            source.Volume = volume;
        }
        // Comes last, so that handlers find the flag and the sources already changed.
        m_OnMusicStatusChanged?.Invoke(mute);
    }

    public void MuteSFX(bool mute)
    {
        if (IsSFXMuted == mute)
            return;
        IsSFXMuted = mute;
        m_VOSFXAudioSource.Volume = mute ? 0f : m_VOSFXVolume;
        m_UISFXAudioSource.Volume = mute ? 0f : m_CurrentUISFXVolume;
        foreach (var source in m_SFXAudioSourceList)
            source.Volume = mute ? 0f : m_SFXVolume;
        // Looping sounds carry a volume each, unlike the effects above, which share m_SFXVolume.
        foreach (var sound in m_LoopingSFXs.Values)
        {
            if (mute)
                sound.Mute();
            else
                sound.RestoreVolume();
        }
        m_OnSFXStatusChanged?.Invoke(mute);
    }

    public void EnableVO(bool enable)
    {
        if (IsVOEnabled == enable)
            return;
        // Set before StopVOSFX, whose delegate may ask for the next voice at once: CanSpeak is
        // false by then and the request is dropped.
        IsVOEnabled = enable;
        if (!enable && m_VOSFXAudioSource.IsPlaying)
            StopVOSFX();
        m_VOSFXAudioSource.Volume = enable ? m_VOSFXVolume : 0f;
    }

    /// <summary>Every source back to the volume of its kind.</summary>
    public void ResetVolume()
    {
        // Muted kinds stay at zero. Looping sounds aren't touched, and a custom music volume isn't
        // forgotten: a later unmute returns to it.
        if (!IsMusicMuted)
        {
            m_MusicAudioSource1.Volume = m_MusicAudioSource2.Volume = m_MusicVolume;
            m_UIMusicAudioSource.Volume = m_UIMusicVolume;
        }
        if (!IsSFXMuted)
        {
            m_VOSFXAudioSource.Volume = m_VOSFXVolume;
            m_UISFXAudioSource.Volume = m_SFXVolume;
            foreach (var source in m_SFXAudioSourceList)
                source.Volume = m_SFXVolume;
        }
        // Neither mute covers the narrator and the video, so they are set in any case.
        m_NarratorAudioSource.Volume = m_SFXVolume;
        m_VideoAudioSource.Volume = m_MusicVolume;
    }

    /// <summary>
    /// The narrator and video sources aren't included and have to be paused separately.
    /// </summary>
    public void PauseAll()
    {
        PauseAllLoopingSFX();
        PauseMusic();
        PauseSFX();
        PauseUIMusic();
        PauseUISFX();
        PauseVOSFX();
    }

    /// <summary>
    /// Doesn't remember what was paused before PauseAll, so music that a caller had paused earlier
    /// goes on too.
    /// </summary>
    public void ResumeAll()
    {
        ResumeAllLoopingSFX();
        PlayMusic();
        ResumeSFX();
        PlayUIMusic();
        ResumeUISFX();
        ResumeVOSFX();
    }

    public void StopAllAudio()
    {
        StopAllLoopingSFX();
        StopSFX();
        StopMusic(fadeOut: false);
        StopUIMusic(fadeOut: false);
    }

    public bool IsAudioSourcePlaying(SoundSource? source) => source.Exists() && source.IsPlaying;

    public void PlayVideoSource(SoundClip? clip, bool looping)
    {
        m_VideoAudioSource.Clip = clip;
        m_VideoAudioSource.Loop = looping;
        // Stopping first makes a clip that was already playing start over.
        m_VideoAudioSource.Stop();
        m_VideoAudioSource.Play();
    }

    public void StopVideoSource() => m_VideoAudioSource.Stop();

    public void PauseVideoSource() => m_VideoAudioSource.Pause();

    public void ResumeVideoSource() => m_VideoAudioSource.Unpause();

    /// <summary>Playing, or stopped half way by a pause.</summary>
    private static bool IsBusy(SoundSource source)
        => source.IsPlaying || (source.SamplePosition != 0 && source.SamplePosition != source.Clip?.SampleCount);

    private SoundSource AddSource(SoundSource source, float volume)
    {
        source.Volume = volume;
        return Owner.Add(source);
    }

    private static void Leave()
    {
        // Needed beside the empty s_Instance: without the flag, the next use of Instance during
        // shutdown would create a new manager.
        s_IsDestroyed.Value = true;
        s_Instance.Value = null;
    }
}
