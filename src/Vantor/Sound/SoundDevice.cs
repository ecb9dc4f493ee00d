using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>The machine's loudspeaker: a thread of SDL's that asks the mixer for samples.</summary>
internal sealed unsafe class SoundDevice : ISoundDevice
{
    private readonly SoundMixer m_Mixer;
    private readonly float[] m_Buffer = new float[8192];
    private GCHandle m_Self;
    private SDL_AudioStream* m_Stream;

    private SoundDevice(SoundMixer mixer)
    {
        m_Mixer = mixer;
        m_Self = GCHandle.Alloc(this);
    }

    /// <summary>Of the one that plays at this moment: SDL follows the system's choice.</summary>
    public string? DeviceName => SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(m_Stream));

    public float Gain => Math.Max(0f, SDL_GetAudioDeviceGain(SDL_GetAudioStreamDevice(m_Stream)));

    /// <summary>Nothing else tells it: SDL goes on asking for samples and throws them away, but no longer lists the device.</summary>
    public bool IsLost
    {
        get
        {
            var own = NameOf(SDL_GetAudioStreamDevice(m_Stream));
            int count = 0;
            var listed = SDL_GetAudioPlaybackDevices(&count);
            bool isListed = false;
            for (int i = 0; i < count; i++)
                isListed |= NameOf(listed[i]).SequenceEqual(own);
            SDL_free(listed);
            return !isListed;

            static ReadOnlySpan<byte> NameOf(SDL_AudioDeviceID id) => MemoryMarshal.CreateReadOnlySpanFromNullTerminated(Unsafe_SDL_GetAudioDeviceName(id));
        }
    }

    /// <summary>Null on a machine that has none.</summary>
    public static SoundDevice? Open(SoundMixer mixer, out string? problem)
    {
        problem = null;
        HushAlsa();
        if (!Subsystems.Start(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            problem = SDL_GetError();
            return null;
        }
        var device = new SoundDevice(mixer);
        var wanted = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = SoundMixer.FREQUENCY };
        device.m_Stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wanted, &Pull, GCHandle.ToIntPtr(device.m_Self));
        if (device.m_Stream is null)
        {
            problem = SDL_GetError();
            device.Dispose();
            return null;
        }
        return device;
    }

    public void Start() => SDL_ResumeAudioStreamDevice(m_Stream);

    public void Stop() => SDL_PauseAudioStreamDevice(m_Stream);

    public void Dispose()
    {
        if (!m_Self.IsAllocated)
            return;

        // returns when the last request has ended; only then may the handle go
        if (m_Stream is not null)
            SDL_DestroyAudioStream(m_Stream);
        m_Stream = null;
        m_Self.Free();
        Subsystems.Stop(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    // It would print eight lines at every try. The reason for a failure still comes through SDL.
    private static void HushAlsa()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out nint alsa))
            _ = ((delegate* unmanaged<delegate* unmanaged<void>, int>)NativeLibrary.GetExport(alsa, "snd_lib_error_set_handler"))(&SayNothing);
    }

    [UnmanagedCallersOnly]
    private static void SayNothing()
    {
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pull(nint self, SDL_AudioStream* stream, int bytes, int total)
    {
        var device = (SoundDevice)GCHandle.FromIntPtr(self).Target!;
        const int FRAME = 2 * sizeof(float);
        for (int left = (bytes + FRAME - 1) / FRAME; left > 0;)
        {
            int count = Math.Min(left, device.m_Buffer.Length / 2);
            var samples = device.m_Buffer.AsSpan(0, count * 2);
            device.m_Mixer.MixForDevice(samples);
            fixed (float* start = samples)
                SDL_PutAudioStreamData(stream, (nint)start, count * FRAME);
            left -= count;
        }
    }
}
