namespace Framework;

/// <summary>Knows whether the sound goes to a loudspeaker or to headphones.</summary>
public sealed class AudioRouteListener : SingletonComponent<AudioRouteListener>
{
    public const string SPEAKER_ROUTE = "Speaker";
    public const string HEADPHONES_ROUTE = "Headphones";
    public const string AIRPLAY_ROUTE = "Airplay";

    public delegate void OnAudioRouteChanged(string route);

    public event OnAudioRouteChanged? m_OnAudioRouteChanged;

    /// <summary>"Unknown" until the device has reported one, and for good without a sound device.</summary>
    public string CurrentAudioRoute { get; private set; } = "Unknown";

    protected override void Initialize()
    {
        // who listens already would never hear of a second one
        if (!IsInstanceNull)
            return;
        base.Initialize();
        Owner.KeepAcrossScenes();
        AudioOutput.ReportRoute(Name, nameof(AudioRouteChangedCallback));
    }

    /// <summary>A message of the device.</summary>
    public void AudioRouteChangedCallback(string newRoute)
    {
        if (newRoute == CurrentAudioRoute)
            return;
        CurrentAudioRoute = newRoute;
        m_OnAudioRouteChanged?.Invoke(newRoute);
    }
}
