namespace Vantor;

/// <summary>
/// Keeps the mixer supplied with a device: loudspeakers are plugged in late, and sound servers start anew. Opening and closing
/// wait for the system, so another thread does them.
/// </summary>
internal sealed class DeviceSearch(SoundMixer mixer, IClock clock, string title)
{
    private const string TAG = "Sound";
    private const double SECONDS_BETWEEN_LOOKS = 2.0;
    private const int MILLISECONDS_AT_THE_END = 1000;

    private Task<(ISoundDevice? Device, string? Problem)>? m_Opening;
    private ISoundDevice? m_Lost;
    private double m_NextLook;
    private bool m_HasComplained;

    public void Step()
    {
        if (m_Opening is { IsCompleted: true } opening)
        {
            m_Opening = null;
            m_NextLook = clock.Seconds + SECONDS_BETWEEN_LOOKS;
            Take(opening.Result.Device, opening.Result.Problem);
        }
        else if (m_Opening is null && clock.Seconds >= m_NextLook)
        {
            m_NextLook = clock.Seconds + SECONDS_BETWEEN_LOOKS;
            if (mixer.Device is null)
                OpenAnother();
            else if (mixer.Device.IsLost)
                GiveUp();
        }
    }

    public void End()
    {
        var device = mixer.Device ?? m_Lost;
        mixer.Use(null);

        // neither a server that doesn't answer nor a search for cameras must keep the game from ending
        Task.Run(() =>
        {
            device?.Dispose();
            m_Opening?.Result.Device?.Dispose();
        }).Wait(MILLISECONDS_AT_THE_END);
    }

    // It is closed at the next look: SDL does its own part with the window's next events, and needs the device for that.
    private void GiveUp()
    {
        Complain("The sound device is gone; the game is silent until there is one again.");
        m_Lost = mixer.Device;
        mixer.Use(null);
    }

    private void OpenAnother()
    {
        var lost = m_Lost;
        m_Lost = null;
        m_Opening = Task.Run(() =>
        {
            // first, so that SDL lets go of a server that is no more
            lost?.Dispose();
            ISoundDevice? device = PulseDevice.Open(mixer, title, out string? problem);
            return (device ?? (problem is null ? SoundDevice.Open(mixer, out problem) : null), problem);
        });
    }

    private void Take(ISoundDevice? device, string? problem)
    {
        if (device is null)
        {
            Complain($"The game stays silent until there is a sound device: {problem}");
            return;
        }
        if (m_HasComplained)
            Log.Info(TAG, "There is a sound device now.");
        m_HasComplained = false;
        mixer.Use(device);
    }

    private void Complain(string text)
    {
        if (!m_HasComplained)
            Log.Warning(TAG, text);
        m_HasComplained = true;
    }
}
