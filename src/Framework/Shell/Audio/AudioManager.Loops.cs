/*
 * Plays, fades, pauses and ends looping sounds through m_LoopingSFXs, where a tag leads to one
 * LoopingSFX with a loop source and perhaps a beginning and an ending. A play request creates that
 * entry or starts it again; a plain stop keeps it until RemoveWhenSilent finds the ending over.
 * Fades and waits are held in m_LoopingSFXCoroutines under the same tag, and starting one stops
 * the one before. While m_IsPausedLoopingSFX is set, new sounds are registered without playing and
 * begin with ResumeAllLoopingSFX. Muting brings the sources to zero, but LoopingSFX keeps the
 * requested volume for the way back.
 */
using System.Collections;

namespace Framework;

/// <summary>Sounds that run under a caller's tag until they are stopped.</summary>
public sealed partial class AudioManager
{
    private readonly Dictionary<string, LoopingSFX> m_LoopingSFXs = [];
    /// <summary>
    /// Holds at most one routine for a tag, a fade or the wait for an ending; two at once would
    /// work on the same sources.
    /// </summary>
    private readonly Dictionary<string, StoppableCoroutine> m_LoopingSFXCoroutines = [];
    /// <summary>
    /// A tag in this set makes StopLoopingSFX return early, so a second stop doesn't start the
    /// fade-out over.
    /// </summary>
    private readonly HashSet<string> m_FadingSFXs = [];
    private bool m_IsPausedLoopingSFX;

    public void PlayLoopingSFX(string tag, string path, float volume) => PlayLoopingSFX(tag, path, volume, fadeIn: true);

    public void PlayLoopingSFX(string tag, string path, float volume, bool fadeIn) => PlayLoopingSFX(tag, FindSFX(path), volume, fadeIn);

    public void PlayLoopingSFX(string tag, string beginPath, string loopPath, string endPath, float volume, bool fadeIn)
        => PlayLoopingSFX(tag, FindSFX(beginPath), FindSFX(loopPath), FindSFX(endPath), volume, fadeIn);

    public void PlayLoopingSFX(string tag, SoundClip? loopClip, float volume, bool fadeIn)
        => PlayLoopingSFX(tag, null, loopClip, null, volume, fadeIn);

    /// <summary>A tag that is in use starts its old sound again. A fade-in leaves out the beginning and the ending.</summary>
    public void PlayLoopingSFX(string tag, SoundClip? beginClip, SoundClip? loopClip, SoundClip? endClip, float volume, bool fadeIn)
    {
        // The beginning and the ending may be missing, the loop may not: without it no tag is
        // taken and nothing is logged.
        if (loopClip is null)
            return;
        // On a tag in use the clips passed in are ignored and the old sources start again. The new
        // volume counts merely as the target of a fade-in, since the LoopingSFX keeps the one it
        // was made with.
        if (m_LoopingSFXs.TryGetValue(tag, out var sound))
        {
            Dekorvo.LogWarning("Audio", $"Can't play the looping SFX, \"{tag}\" already exists in the AudioManager.");
            if (m_IsPausedLoopingSFX)
                return;
            sound.Kill();
            // A fade that was cut short may have left the source at a lower volume.
            if (!IsSFXMuted)
                sound.RestoreVolume();
        }
        else
        {
            // A source made while effects are muted starts at zero, yet the LoopingSFX below is
            // given the requested volume, so RestoreVolume can bring it up later.
            SoundSource Make(SoundClip? clip, bool isLoop)
                => AddSource(new SoundSource { Clip = clip, Loop = isLoop, Mute = IsSFXMuted }, IsSFXMuted ? 0f : volume);
            sound = new LoopingSFX(tag,
                beginClip is null || fadeIn ? null : Make(beginClip, isLoop: false),
                Make(loopClip, isLoop: true),
                endClip is null || fadeIn ? null : Make(endClip, isLoop: false),
                volume);
            m_LoopingSFXs.Add(tag, sound);
            // The entry exists but its m_HasBegun is still false, which is how Resume knows later
            // that it has to call Play.
            if (m_IsPausedLoopingSFX)
                return;
        }
        // An earlier fade-out or RemoveWhenSilent under this tag would otherwise run on and could
        // take away the sound that is starting now.
        StopLoopingSFXCoroutine(tag);
        // The fade is handed the loop source alone and doesn't go through sound.Play, so
        // m_HasBegun stays false on this path.
        if (fadeIn && !IsSFXMuted)
            StartLoopingSFXCoroutine(tag, FadeIn(new(tag, sound.LoopAudioSource, 0f, volume, StopOnEnd: false)));
        else
            sound.Play();
    }

    /// <summary>Without a fade-out the sound's ending is heard, and only then the tag is free again.</summary>
    public void StopLoopingSFX(string tag, bool fadeOut)
    {
        if (!m_LoopingSFXs.TryGetValue(tag, out var sound) || m_FadingSFXs.Contains(tag))
            return;
        if (m_IsPausedLoopingSFX)
        {
            // nobody would hear it end
            RemoveLoopingSFX(tag);
            return;
        }
        if (fadeOut && !IsSFXMuted)
        {
            StartLoopingSFXCoroutine(tag, FadeOut(new(tag, sound.LoopAudioSource, sound.Volume, 0f, StopOnEnd: true)));
            return;
        }
        sound.Stop();
        // Replaces any earlier wait. A second stop during the ending doesn't restart the ending,
        // because Stop checks IsPlaying; it just begins the wait anew.
        StartLoopingSFXCoroutine(tag, RemoveWhenSilent(sound));
    }

    public void PauseLoopingSFX(string tag) => m_LoopingSFXs.GetValueOrDefault(tag)?.Pause();

    public void ResumeLoopingSFX(string tag) => m_LoopingSFXs.GetValueOrDefault(tag)?.Resume();

    public void PauseAllLoopingSFX()
    {
        if (m_IsPausedLoopingSFX)
            return;
        m_IsPausedLoopingSFX = true;
        foreach (var sound in m_LoopingSFXs.Values)
            sound.Pause();
    }

    public void ResumeAllLoopingSFX()
    {
        if (!m_IsPausedLoopingSFX)
            return;
        m_IsPausedLoopingSFX = false;
        // This also wakes sounds that were paused one by one with PauseLoopingSFX.
        foreach (var sound in m_LoopingSFXs.Values)
        {
            if (!IsSFXMuted)
                sound.RestoreVolume();
            sound.Resume();
        }
    }

    /// <inheritdoc cref="ResumeAllLoopingSFX"/>
    public void PlayAllLoopingSFX() => ResumeAllLoopingSFX();

    /// <summary>The tag is in use; its sound may be paused or ending.</summary>
    public bool IsLoopingSFXPlaying(string tag) => m_LoopingSFXs.ContainsKey(tag);

    /// <summary>
    /// Ends the tag at once, without its ending. The routine is stopped even when no sound is held
    /// under the tag. RemoveWhenSilent calls this from inside that very routine, as its last step.
    /// </summary>
    public void RemoveLoopingSFX(string tag)
    {
        StopLoopingSFXCoroutine(tag);
        if (!m_LoopingSFXs.Remove(tag, out var sound))
            return;
        sound.Kill();
        sound.Destroy();
    }

    /// <summary>
    /// Silences the sounds and frees their tags but doesn't destroy the sources;
    /// RemoveAllLoopingSFX does both.
    /// </summary>
    public void StopAllLoopingSFX()
    {
        StopAllLoopingSFXCoroutines();
        foreach (var sound in m_LoopingSFXs.Values)
            sound.Kill();
        m_LoopingSFXs.Clear();
    }

    public void RemoveAllLoopingSFX()
    {
        // Copied beforehand, because StopAllLoopingSFX empties the dictionary and the sources
        // could no longer be reached.
        var sounds = m_LoopingSFXs.Values.ToArray();
        StopAllLoopingSFX();
        foreach (var sound in sounds)
            sound.Destroy();
    }

    public void StartLoopingSFXCoroutine(string tag, IEnumerator routine)
    {
        StopLoopingSFXCoroutine(tag);
        m_LoopingSFXCoroutines[tag] = new StoppableCoroutine(this, routine);
    }

    public void StopLoopingSFXCoroutine(string tag)
    {
        if (m_LoopingSFXCoroutines.Remove(tag, out var routine))
            routine.Stop();

        // a fade-out that was stopped can't say itself that it is over, and the sound could never be stopped again
        m_FadingSFXs.Remove(tag);
    }

    /// <summary>Forgets the tag's routine without stopping it.</summary>
    public void RemoveLoopingSFXCoroutine(string tag) => m_LoopingSFXCoroutines.Remove(tag);

    /// <inheritdoc cref="RemoveLoopingSFXCoroutine(string)"/>
    public void RemoveLoopingSFXCoroutine(AudioFadeParams fade)
    {
        // Music fades are built with a null tag and have no entry here.
        if (fade.Tag is not null)
            RemoveLoopingSFXCoroutine(fade.Tag);
    }

    public void StopAllLoopingSFXCoroutines()
    {
        // Works on a copy of the keys, as each stop removes its entry from the dictionary.
        foreach (string tag in m_LoopingSFXCoroutines.Keys.ToArray())
            StopLoopingSFXCoroutine(tag);
    }

    private IEnumerator RemoveWhenSilent(LoopingSFX sound)
    {
        // Looks again after each yield. An ending that is paused half way still counts as heard,
        // so the tag isn't freed in the middle of it.
        while (sound.IsHeard)
            yield return null;
        RemoveLoopingSFX(sound.Tag);
    }

    /// <summary>A beginning and an ending, which may be missing, and between them the sound that goes round.</summary>
    public sealed class LoopingSFX(string tag, SoundSource? beginAudioSource, SoundSource loopAudioSource, SoundSource? endAudioSource, float volume)
    {
        /// <summary>
        /// Missing parts are dropped here, so the loops over this array need no null checks.
        /// </summary>
        private readonly SoundSource[] m_Sources = [.. new[] { beginAudioSource, loopAudioSource, endAudioSource }.OfType<SoundSource>()];

        private bool m_HasBegun;

        public string Tag => tag;
        public SoundSource? BeginAudioSource => beginAudioSource;
        public SoundSource LoopAudioSource => loopAudioSource;
        public SoundSource? EndAudioSource => endAudioSource;

        /// <summary>As it was asked for, whatever is muted.</summary>
        public float Volume => volume;

        /// <summary>
        /// IsBusy also counts a source that is paused half way: at sample 12000 of 48000 it is
        /// heard, while at 0 or 48000 and not playing it isn't.
        /// </summary>
        internal bool IsHeard => Array.Exists(m_Sources, IsBusy);

        public void Play()
        {
            m_HasBegun = true;
            // A beginning of 1.5 seconds plays at once, and the loop is started with a delay of
            // 1.5 seconds to follow it. With a beginning, a call while either of the two plays
            // changes nothing.
            if (beginAudioSource?.Clip is not { } beginning)
                loopAudioSource.Play();
            else if (!beginAudioSource.IsPlaying && !loopAudioSource.IsPlaying)
            {
                beginAudioSource.Play();
                loopAudioSource.PlayDelayed(beginning.Seconds);
            }
        }

        /// <summary>The ending is still heard.</summary>
        public void Stop()
        {
            beginAudioSource?.Stop();
            loopAudioSource.Stop();
            if (endAudioSource is { IsPlaying: false })
                endAudioSource.Play();
        }

        public void Kill()
        {
            foreach (var source in m_Sources)
                source.Stop();
        }

        public void Pause()
        {
            foreach (var source in m_Sources)
                source.Pause();
        }

        /// <summary>
        /// The IsHeard check is for sounds begun by a fade-in, which leaves m_HasBegun false: one
        /// that is paused half way is still heard, and calling Play would start it again instead of
        /// letting it go on.
        /// </summary>
        public void Resume()
        {
            // a sound that was started while all were paused begins now
            if (!m_HasBegun && !IsHeard)
                Play();
            foreach (var source in m_Sources)
                source.Unpause();
        }

        public void Mute()
        {
            foreach (var source in m_Sources)
            {
                source.Mute = true;
                source.Volume = 0f;
            }
        }

        public void RestoreVolume()
        {
            foreach (var source in m_Sources)
            {
                source.Mute = false;
                source.Volume = volume;
            }
        }

        internal void Destroy()
        {
            foreach (var source in m_Sources)
                source.Destroy();
        }
    }
}
