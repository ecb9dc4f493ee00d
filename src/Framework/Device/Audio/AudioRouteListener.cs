namespace Framework;

/// <summary>Knows whether the sound goes to a loudspeaker or to headphones. The first one stays: who listens to it would never hear of a second.</summary>
public sealed class AudioRouteListener : Component
{
    public const string SPEAKER_ROUTE = "Speaker";
    public const string HEADPHONES_ROUTE = "Headphones";
    public const string AIRPLAY_ROUTE = "Airplay";

    private static readonly EngineInstance<AudioRouteListener> m_Instance = new();

    public delegate void OnAudioRouteChanged(string route);

    public event OnAudioRouteChanged? m_OnAudioRouteChanged;

    public static bool IsInstanceNull => m_Instance.Current is null;

    public static AudioRouteListener Instance => m_Instance.Current ?? new SceneObject(nameof(AudioRouteListener)).Add<AudioRouteListener>();

    /// <summary>"Unknown" until the device has reported one, and for good without a sound device.</summary>
    public string CurrentAudioRoute { get; private set; } = "Unknown";

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
            return;
        Owner.KeepAcrossScenes();
        AudioOutput.ReportRoute(Name, nameof(AudioRouteChangedCallback));
    }

    /// <summary>Does nothing. Callers that only want the listener to be there have made it by asking for <see cref="Instance"/>.</summary>
    public void Initialize()
    {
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
