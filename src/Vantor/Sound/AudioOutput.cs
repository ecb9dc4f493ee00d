namespace Vantor;

/// <summary>Where the sound comes out.</summary>
public interface IAudioOutput
{
    /// <summary>As the system calls it, often with its owner's name. None without a device.</summary>
    string? DeviceName { get; }

    /// <summary>1 leaves the sound as it is; 0 without a device.</summary>
    float Gain { get; }
}

public static class AudioOutput
{
    // a change of the system's usual device comes with no event of its own
    private const float SECONDS_BETWEEN_LOOKS = 1f;

    private static readonly string[] s_WornWords = ["headphone", "headset", "earphone", "bluetooth", "bluez", "hands-free", "buds", "pods"];
    private static readonly EngineLocal<IAudioOutput> s_Device = new(() => SoundMixer.Current);
    private static readonly EngineLocal<RouteWatch> s_Watch = new(() => new());

    /// <summary>Who answers for the device. Tests put their own here.</summary>
    public static IAudioOutput Device
    {
        set => s_Device.Value = value;
    }

    /// <inheritdoc cref="IAudioOutput.Gain"/>
    public static float Gain => s_Device.Value.Gain;

    /// <summary>"Headphones" or "Speaker"; empty without a device.</summary>
    public static string Route => s_Device.Value.DeviceName switch
    {
        null => "",
        var name when s_WornWords.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)) => "Headphones",
        _ => "Speaker",
    };

    /// <summary>Sends the route now and at each change, to the latest object that has asked.</summary>
    public static void ReportRoute(string objectName, string method) => s_Watch.Value.Begin(objectName, method);

    private sealed class RouteWatch
    {
        private (string Object, string Method) m_Listener;
        private string m_Reported = "";
        private float m_NextLook;

        public RouteWatch() => Engine.Current.FrameEnded += () =>
        {
            if (Time.UnscaledNow >= m_NextLook)
                Look();
        };

        public void Begin(string objectName, string method)
        {
            (m_Listener, m_Reported) = ((objectName, method), "");
            Look();
        }

        private void Look()
        {
            m_NextLook = Time.UnscaledNow + SECONDS_BETWEEN_LOOKS;
            if (Route is { Length: > 0 } route && route != m_Reported)
                PluginMessages.Send(m_Listener.Object, m_Listener.Method, m_Reported = route);
        }
    }
}
