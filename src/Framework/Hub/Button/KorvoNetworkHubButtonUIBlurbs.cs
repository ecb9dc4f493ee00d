/*
 * Plays the icon's arrival, change and departure as named clips, timed by routines that wait for
 * the length Play returns. PlaySlideEffect starts the arrival; StartEffect drops the running
 * routines and starts an icon change; both finish in an idle clip. The routine itself calls
 * ChangeIcon, which the balloon does before its wave and the wave in the middle of a clip.
 */
using System.Collections;

namespace Korvo.KorvoNetwork.Hub.Button;

/// <summary>An icon on something that moves by named clips.</summary>
public abstract class KorvoNetworkHubButtonUIBlurb : KorvoNetworkHubButtonUIEffect
{
    /// <summary>The button's slide, and a breath after it.</summary>
    protected const float ARRIVAL_SECONDS = 0.75f;

    /// <summary>
    /// StopEffect plays this one, not the BLURB_OUT of the subclasses, so a renamed clip has to be
    /// changed here.
    /// </summary>
    private const string OUT = "Out";

    // every template sets it
    [Authored] public ClipPlayer m_Animation = null!;

    public override void StopEffect(bool stopAnimation)
    {
        base.StopEffect(stopAnimation);
        if (stopAnimation)
            m_Animation.Stop();
        else
            Play(OUT);
    }

    /// <returns>The clip's length in seconds.</returns>
    protected float Play(string clip)
    {
        // Set anew for each clip, so that clip and Rest follow the same clock; otherwise the waits
        // would drift from what is seen.
        m_Animation.UsesUnscaledTime = UseUnscaledTime;
        m_Animation.Play(clip);
        return m_Animation.LengthOf(clip);
    }

    protected static IEnumerator Rest(float seconds) => WaitForSeconds(seconds, UseUnscaledTime);
}

public sealed class KorvoNetworkHubButtonUIBlurbBalloon : KorvoNetworkHubButtonUIBlurb
{
    private const float SECONDS_BEFORE_CHANGE = 2f;

    public override void PlaySlideEffect() => StartRoutine(SlideIn());

    public override void StartEffect()
    {
        // An arrival still waiting would otherwise play its waves into the change.
        StopAllRoutines();
        StartRoutine(ChangeIcons());
    }

    private IEnumerator SlideIn()
    {
        // Play runs while the sum is worked out, so clip and wait begin together: a clip of 1 s
        // gives 1.75 s before the wave.
        yield return Rest(ARRIVAL_SECONDS + Play(ANIMATION.BLURB_IN));
        yield return Wave();
    }

    private IEnumerator ChangeIcons()
    {
        // No clip starts here; the one that is playing goes on until the icon changes.
        yield return Rest(SECONDS_BEFORE_CHANGE);
        ChangeIcon();
        yield return Wave();
    }

    private IEnumerator Wave()
    {
        yield return Rest(Play(ANIMATION.IDLE_SHORT_WAVE));
        Play(ANIMATION.IDLE_LONG_WAVE);
    }

    public static class ANIMATION
    {
        public const string CHANGE_ICONS = "ChangeIcons";
        public const string IDLE_SHORT_WAVE = "Idle_01";
        public const string IDLE_LONG_WAVE = "Idle_02";
        public const string STILL = "Still";
        public const string BLURB_IN = "In";
        public const string BLURB_OUT = "Out";
    }
}

public sealed class KorvoNetworkHubButtonUIBlurbWave : KorvoNetworkHubButtonUIBlurb
{
    /// <summary>When in its clip the icon changes.</summary>
    public const float SECONDS_BEFORE_CHANGE = 0.5f;

    private const float STILL_SECONDS = 1.5f;

    [Authored] public ParticleSystem? m_IntroSparkles;

    public override void PlaySlideEffect() => StartRoutine(SlideIn());

    public override void StartEffect()
    {
        // the end of the sliding in too, which would cut this clip off before the icon has changed
        StopAllRoutines();
        // The stopped arrival can no longer reach its own Stop, and the sparkles would go on.
        m_IntroSparkles?.Stop();
        StartRoutine(ChangeIcons());
    }

    public override void StopEffect(bool stopAnimation)
    {
        base.StopEffect(stopAnimation);
        if (stopAnimation)
            m_IntroSparkles?.Stop();
    }

    private IEnumerator SlideIn()
    {
        float length = Play(ANIMATION.BLURB_IN);
        m_IntroSparkles?.Play();
        yield return Rest(ARRIVAL_SECONDS);
        m_IntroSparkles?.Stop();
        // The full length is waited after the arrival: with a clip of 1 s, Still comes at 1.75 s.
        yield return Settle(after: length);
    }

    private IEnumerator ChangeIcons()
    {
        float length = Play(ANIMATION.CHANGE_ICONS);
        yield return Rest(SECONDS_BEFORE_CHANGE);
        ChangeIcon();
        // Takes off the time already waited: of a 2 s clip 1.5 s remain, so Still begins as it
        // ends.
        yield return Settle(after: length - SECONDS_BEFORE_CHANGE);
    }

    /// <summary>
    /// Counts from this call, not from the start of the clip, so callers pass what is left to wait.
    /// </summary>
    private IEnumerator Settle(float after)
    {
        yield return Rest(after);
        Play(ANIMATION.STILL);
        yield return Rest(STILL_SECONDS);
        Play(ANIMATION.IDLE_SHAKE_ICON);
    }

    public static class ANIMATION
    {
        public const string CHANGE_ICONS = "ChangeIcons";
        public const string IDLE_SHAKE_ICON = "Idle_02";
        public const string IDLE_BLINK_ICON = "Idle_01";
        public const string STILL = "Still";
        public const string BLURB_IN = "In";
        public const string BLURB_OUT = "Out";
    }
}
