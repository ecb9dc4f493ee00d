/*
 * Plays music through two sources whose roles change: a cross-fade puts the new piece on one and
 * lowers the other, while a plain switch uses source 1 and empties source 2. Requests by path or
 * name are turned into a clip and reach the PlayMusic overload with all parameters, which picks
 * CrossFadeTo or SwitchTo. The fade routines and their AudioFadeParams are shared state, from
 * which IsLeaving tells a piece that is fading out from one that stays. Clip is state as well,
 * since a null clip means that the source holds no piece.
 */
using System.Collections;
using System.Globalization;

namespace Framework;

/// <summary>Music on two sources, so that one piece can fade into the next.</summary>
public sealed partial class AudioManager
{
    private readonly SoundSource m_MusicAudioSource1 = new();
    private readonly SoundSource m_MusicAudioSource2 = new();
    private readonly float m_BackgroundMusicVolume = 1f;
    private float m_MusicVolume = 1f;
    /// <summary>
    /// Volume of the last request that differed from m_MusicVolume. It counts while
    /// m_IsPlayingCustomMusicVolume is set; MuteMusic reads both to find the volume to return to.
    /// </summary>
    private float m_CustomMusicVolume = 1f;
    private bool m_IsPlayingCustomMusicVolume;
    private Routine? m_MusicFadeInCoroutine;
    private Routine? m_MusicFadeOutCoroutine;
    private AudioFadeParams m_MusicFadeInParams;
    private AudioFadeParams m_MusicFadeOutParams;

    /// <summary>New music only sets its clip and waits for the next request.</summary>
    public bool MusicPaused { get; set; }

    /// <summary>0 to 1; other values are ignored. Videos follow at once, music with its next piece.</summary>
    public float MusicVolume
    {
        get => m_MusicVolume;
        set
        {
            // The pattern also refuses NaN, which fails both comparisons.
            if (value is >= 0f and <= 1f)
                m_MusicVolume = m_VideoAudioSource.Volume = value;
        }
    }

    /// <summary>In a cross-fade that of the new piece.</summary>
    public SoundSource PlayingMusicAudioSource
        => m_MusicAudioSource2.IsPlaying && !(IsLeaving(m_MusicAudioSource2) && m_MusicAudioSource1.IsPlaying) ? m_MusicAudioSource2 : m_MusicAudioSource1;
    public SoundClip? PlayingMusicClip => PlayingMusicAudioSource.Clip;
    public string PlayingMusicClipName => PlayingMusicClip?.Name ?? "";
    public bool IsPlayingMusic => m_MusicAudioSource1.IsPlaying || m_MusicAudioSource2.IsPlaying;

    public void PlayMusic(string path) => PlayMusic(FindMusic(path));

    public void PlayMusic(string path, bool crossFade) => PlayMusic(FindMusic(path), crossFade);

    public void PlayMusic(string path, float volume) => PlayMusic(FindMusic(path), volume);

    public void PlayMusic(string path, bool crossFade, float volume) => PlayMusic(FindMusic(path), crossFade, volume);

    public void PlayMusic(SoundClip? clip) => PlayMusic(clip, crossFade: true);

    public void PlayMusic(SoundClip? clip, bool crossFade) => PlayMusic(clip, crossFade, m_MusicVolume);

    public void PlayMusic(SoundClip? clip, float volume) => PlayMusic(clip, crossFade: true, volume);

    public void PlayMusicAtTime(string path, float seconds)
    {
        var clip = FindMusic(path);
        // Seconds become samples: at 44100 Hz, 2.5 seconds give 110250. A missing clip gives 0
        // here and is turned away in PlayMusic. The volume is 1 whatever MusicVolume says.
        PlayMusic(clip, crossFade: false, 1f, playOneShot: false, (int)((clip?.Frequency ?? 0) * seconds));
    }

    /// <summary>The new piece goes on where the old one stands.</summary>
    public void PlayMusicInSync(SoundClip? clip, bool crossFade)
    {
        // Read before PlayMusic, which may stop or replace what is playing. If both sources play,
        // source 1 decides.
        float position = m_MusicAudioSource1.IsPlaying ? m_MusicAudioSource1.Position
            : m_MusicAudioSource2.IsPlaying ? m_MusicAudioSource2.Position : 0f;
        PlayMusic(clip, crossFade);
        foreach (var source in new[] { m_MusicAudioSource1, m_MusicAudioSource2 })
        {
            // A clip shorter than the position is left where PlayMusic put it: 95 seconds into the
            // old piece, a new one of 60 seconds isn't moved.
            if (source.Clip is not null && position <= source.Clip.Seconds)
                source.Position = position;
        }
    }

    /// <summary>Every music request ends here. The piece that plays already goes on undisturbed.</summary>
    public void PlayMusic(SoundClip? clip, bool crossFade, float volume, bool playOneShot = false, int timeSamples = 0)
    {
        if (clip is null)
            return;

        // Read before the fields below change, as CrossFadeTo needs the volume of the piece that
        // leaves. With MusicVolume 1 and a piece requested at 0.4, a new request at 1 gives an
        // oldVolume of 0.4 and clears the custom flag.
        float oldVolume = m_IsPlayingCustomMusicVolume ? m_CustomMusicVolume : m_MusicVolume;
        m_IsPlayingCustomMusicVolume = volume != m_MusicVolume;
        if (m_IsPlayingCustomMusicVolume)
            m_CustomMusicVolume = volume;

        if (IsStaying(m_MusicAudioSource1) || IsStaying(m_MusicAudioSource2))
            return;

        // it would end by giving the old piece's volume to the new one
        EndMusicDucking();
        // FadeMusicIn doesn't ask about pause or mute itself. SwitchTo does, so both cases go
        // there even when a cross-fade was requested.
        if (crossFade && !MusicPaused && !IsMusicMuted)
            CrossFadeTo(clip, oldVolume, volume, playOneShot, timeSamples);
        else
            SwitchTo(clip, volume, playOneShot, timeSamples);

        // A piece that is fading out doesn't count as staying, so asking for it again starts it
        // anew.
        bool IsStaying(SoundSource source) => source.IsPlaying && GetStayingClip(source) == clip;
    }

    /// <summary>Goes on after <see cref="PauseMusic"/>.</summary>
    public void PlayMusic()
    {
        MusicPaused = false;
        m_MusicAudioSource1.Unpause();
        m_MusicAudioSource2.Unpause();
    }

    public void PauseMusic()
    {
        // both: in the middle of a cross-fade the other one would play on
        MusicPaused = true;
        m_MusicAudioSource1.Pause();
        m_MusicAudioSource2.Pause();
    }

    public void StopMusic() => StopMusic(fadeOut: true);

    public void StopMusic(bool fadeOut)
    {
        if (!fadeOut || IsMusicMuted)
        {
            // The fades are stopped first, for one that runs on would keep changing a source that
            // was just emptied.
            m_MusicFadeInCoroutine?.Stop();
            m_MusicFadeOutCoroutine?.Stop();
            StopAndClear(m_MusicAudioSource1);
            StopAndClear(m_MusicAudioSource2);
            return;
        }
        // Source 1 fades when it plays alone; otherwise source 2 is chosen. With both playing,
        // source 1 loses its clip at once and source 2 fades. With neither playing, both lose
        // their clips without a fade.
        bool isFirst = m_MusicAudioSource1.IsPlaying && !m_MusicAudioSource2.IsPlaying;
        var (fading, other) = isFirst ? (m_MusicAudioSource1, m_MusicAudioSource2) : (m_MusicAudioSource2, m_MusicAudioSource1);
        other.Clip = null;
        // Starting from the present volume avoids a jump when a fade-in was still on its way up.
        if (fading.IsPlaying)
            FadeMusicOut(fading, fading.Volume);
        else
            fading.Clip = null;
    }

    public void SetMusicAsLooping(bool isLooping) => m_MusicAudioSource1.Loop = m_MusicAudioSource2.Loop = isLooping;

    /// <summary>Of the piece that plays; ignored while music is muted.</summary>
    public void SetMusicVolume(float volume)
    {
        if (!IsMusicMuted)
            PlayingMusicAudioSource.Volume = volume;
    }

    /// <summary>Starts the piece again with a change of volume; ignored while music is muted.</summary>
    public void FadeMusicVolume(float initialVolume, float fadeVolume)
    {
        if (!IsMusicMuted)
            FadeMusicIn(PlayingMusicAudioSource, initialVolume, fadeVolume, playOneShot: false);
    }

    public void PlayBackgroundMusic(string name) => PlayBackgroundMusic(name, m_BackgroundMusicVolume, 0f);

    public void PlayBackgroundMusic(string name, string percentageText) => PlayBackgroundMusic(name, m_BackgroundMusicVolume, ParseVolume(percentageText));

    /// <param name="name">Nothing happens when a source holds that piece, unless it is fading out.</param>
    /// <param name="volume">0 to 1.</param>
    /// <param name="percentage">A part of the volume; counts above 0 and up to 1.</param>
    public void PlayBackgroundMusic(string name, float volume, float percentage)
    {
        // The name is compared with the clip's Name and is also what FindMusic looks up. With a
        // volume of 0.8, a percentage of 0.5 gives 0.4, while 0 or 1.5 leaves 0.8.
        if (GetStayingClip(m_MusicAudioSource1)?.Name != name && GetStayingClip(m_MusicAudioSource2)?.Name != name)
            PlayMusic(name, percentage is > 0f and <= 1f ? volume * percentage : volume);
    }

    public void ResetBackgroundMusic(string name)
    {
        // Stricter than PlayBackgroundMusic: if the sources hold A and B, a request for A does
        // nothing there, but here B is enough to pass it on. PlayMusic still drops it when A is
        // playing.
        var clips = new[] { GetStayingClip(m_MusicAudioSource1), GetStayingClip(m_MusicAudioSource2) };
        if (clips.All(c => c is null) || clips.Any(c => c is not null && c.Name != name))
            PlayMusic(name, m_BackgroundMusicVolume);
    }

    public void PlayBackgroundMusicOnce(string name)
    {
        // A pair that is still waiting would otherwise replace this piece with its second one when
        // its time is up.
        StopRoutine(nameof(PlayTwoBackgroundMusicCoroutine));
        PlayMusic(FindMusic(name), crossFade: true, m_BackgroundMusicVolume, playOneShot: true);
    }

    /// <summary>The first piece once, then the second one for good.</summary>
    public void PlayTwoBackgroundMusic(string once, string loop) => PlayTwoBackgroundMusic(once, loop, m_BackgroundMusicVolume, m_BackgroundMusicVolume);

    public void PlayTwoBackgroundMusic(string once, string loop, string volumeOnceText, string volumeLoopText)
        => PlayTwoBackgroundMusic(once, loop, ParseVolume(volumeOnceText), ParseVolume(volumeLoopText));

    /// <summary>An empty text leaves the volume as it is.</summary>
    public void PlayTwoBackgroundMusicPercentAdjust(string once, string loop, string percentOnceText, string percentLoopText)
    {
        // The text is a factor in spite of its name: 0.5 halves the volume, and 50 would multiply
        // it by fifty.
        float Adjust(string percentText) => m_BackgroundMusicVolume * (percentText.Length > 0 ? ParseVolume(percentText) : 1f);
        PlayTwoBackgroundMusic(once, loop, Adjust(percentOnceText), Adjust(percentLoopText));
    }

    private void PlayTwoBackgroundMusic(string once, string loop, float volumeOnce, float volumeLoop)
    {
        // One pair at a time: an earlier routine would wake later and put on its own second piece.
        StopRoutine(nameof(PlayTwoBackgroundMusicCoroutine));
        StartRoutine(PlayTwoBackgroundMusicCoroutine(once, loop, volumeOnce, volumeLoop));
    }

    private IEnumerator PlayTwoBackgroundMusicCoroutine(string once, string loop, float volumeOnce, float volumeLoop)
    {
        if (FindMusic(once) is { } first)
        {
            PlayMusic(first, crossFade: true, volumeOnce, playOneShot: true);
            // Waits for the clip's length and doesn't watch the source. If the first piece isn't
            // found, the second one is requested without a wait.
            yield return Wait.Seconds(first.Seconds);
        }
        // Source 1 is taken if both hold a clip. If neither does, source 2 is taken, has no
        // staying clip, and the second piece is requested.
        var source = m_MusicAudioSource1.Clip is not null ? m_MusicAudioSource1 : m_MusicAudioSource2;
        if (GetStayingClip(source)?.Name == loop)
            yield break;
        // Stopped first, so that CrossFadeTo doesn't find it playing and fade it out.
        source.Stop();
        PlayMusic(loop, volumeLoop);
    }

    private void CrossFadeTo(SoundClip clip, float oldVolume, float volume, bool playOneShot, int timeSamples)
    {
        // The new piece goes to source 2 when source 1 plays alone, and to source 1 in the other
        // cases. So whenever music plays, the source called other is playing. A request in the
        // middle of a cross-fade cuts off what is on source 1 and fades out source 2.
        bool toSecond = m_MusicAudioSource1.IsPlaying && !m_MusicAudioSource2.IsPlaying;
        var (next, other) = toSecond ? (m_MusicAudioSource2, m_MusicAudioSource1) : (m_MusicAudioSource1, m_MusicAudioSource2);
        // Decides whether there is a piece to fade out. With an oldVolume of 1 and the other
        // source already down at 0.3, that fade starts from 0.3.
        bool isPlaying = IsPlayingMusic;
        next.Stop();
        next.Clip = clip;
        // Set after the clip, because the position counts samples of that clip.
        next.SamplePosition = timeSamples;

        // a piece that is on its way out already must not come back at full volume
        if (isPlaying)
            FadeMusicOut(other, Math.Min(oldVolume, other.Volume));
        else
            other.Clip = null;
        FadeMusicIn(next, 0f, volume, playOneShot);
    }

    private void SwitchTo(SoundClip clip, float volume, bool playOneShot, int timeSamples)
    {
        // Either fade could still be working on these sources and would overwrite the volume or
        // clip set below.
        m_MusicFadeInCoroutine?.Stop();
        m_MusicFadeOutCoroutine?.Stop();
        if (!IsMusicMuted)
            m_MusicAudioSource1.Volume = volume;
        m_MusicAudioSource1.Stop();
        m_MusicAudioSource1.Clip = clip;
        // While music is paused the clip is set but nothing starts, and timeSamples is not kept. A
        // one-shot doesn't use timeSamples either.
        if (!MusicPaused && playOneShot)
            m_MusicAudioSource1.PlayOneShot(clip);
        else if (!MusicPaused)
        {
            m_MusicAudioSource1.SamplePosition = timeSamples;
            m_MusicAudioSource1.Play();
        }
        StopAndClear(m_MusicAudioSource2);
    }

    // one fade a source: an old one that runs on would undo the new one, or take away its clip at the end
    private void FadeMusicIn(SoundSource source, float from, float to, bool playOneShot)
    {
        if (m_MusicFadeOutParams.Source == source)
            m_MusicFadeOutCoroutine?.Stop();
        StartFade(ref m_MusicFadeInCoroutine, ref m_MusicFadeInParams, new(null, source, from, to, playOneShot), isIn: true);
    }

    private void FadeMusicOut(SoundSource source, float from)
    {
        if (m_MusicFadeInParams.Source == source)
            m_MusicFadeInCoroutine?.Stop();
        // IsLeaving answers from the two fields passed here, so a music fade-out has to start in
        // this method for the piece to count as leaving.
        StartFade(ref m_MusicFadeOutCoroutine, ref m_MusicFadeOutParams, new(null, source, from, 0f, StopOnEnd: true), isIn: false);
    }

    /// <summary>
    /// The params still name their source after the fade is over, so the routine's IsDone has to be
    /// checked too.
    /// </summary>
    private bool IsLeaving(SoundSource source) => m_MusicFadeOutCoroutine is { IsDone: false } && m_MusicFadeOutParams.Source == source;

    /// <summary>
    /// Null for an empty source and for one that is fading out; callers treat both as not holding a
    /// piece.
    /// </summary>
    private SoundClip? GetStayingClip(SoundSource source) => IsLeaving(source) ? null : source.Clip;

    /// <summary>
    /// Called from OnCreate. Each source gets a child object of its own. UI music loops from the
    /// start, while SetMusicAsLooping sets the looping of the other two.
    /// </summary>
    private void CreateMusicSources()
    {
        var home = new SceneObject("MusicSources", Owner);
        void Add(string name, SoundSource source, float volume)
        {
            source.Volume = volume;
            new SceneObject(name, home).Add(source);
        }
        Add("Music1", m_MusicAudioSource1, m_MusicVolume);
        Add("Music2", m_MusicAudioSource2, m_MusicVolume);
        Add("UIMusic", m_UIMusicAudioSource, m_UIMusicVolume);
        m_UIMusicAudioSource.Loop = true;
    }

    /// <summary>
    /// Stopping alone isn't enough: PlayBackgroundMusic goes by the clip and not by IsPlaying, so a
    /// clip left behind would make its name count as held and block the request.
    /// </summary>
    private static void StopAndClear(SoundSource source)
    {
        source.Stop();
        source.Clip = null;
    }

    /// <summary>
    /// Reads 0.5 the same way whatever decimal sign the system uses. Empty or malformed text throws
    /// a FormatException, and the range isn't checked.
    /// </summary>
    private static float ParseVolume(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
