namespace Vantor;

/// <summary>A loudspeaker with a thread that asks the mixer for samples, from <see cref="Start"/> until <see cref="Stop"/>.</summary>
internal interface ISoundDevice : IAudioOutput, IDisposable
{
    /// <summary>Nothing will be heard on it any more.</summary>
    bool IsLost { get; }

    void Start();

    void Stop();
}
