using System.Runtime.InteropServices;
using System.Text;
using SDL;

namespace Vantor;

/// <summary>
/// The sound server of a Linux desktop: PulseAudio, or PipeWire in its place. It is fed without SDL, whose driver crashes when the
/// server has no output, and may wait for ever, beyond the game's end, for a server that has gone.
/// </summary>
internal sealed unsafe partial class PulseDevice : ISoundDevice
{
    private const string SIMPLE = "libpulse-simple.so.0";
    private const string FULL = "libpulse.so.0";

    // the server's own numbers
    private const int PLAYBACK = 1;
    private const int FLOATS = 5;
    private const int CONNECTED = 4;
    private const int NO_SUCH_OUTPUT = 5;
    private const int TIMED_OUT = 8;
    private const int AS_IT_LIKES = -1;

    private const int BLOCK = 512;
    private const int BLOCKS_AHEAD = 5;
    private const int BLOCKS_BETWEEN_NAMES = SoundMixer.FREQUENCY / BLOCK;

    // an output that wakes up takes two seconds
    private const long MILLISECONDS_OF_PATIENCE = 5000;

    private static readonly bool s_IsInstalled = OperatingSystem.IsLinux() && NativeLibrary.TryLoad(SIMPLE, out _);

    private readonly SoundMixer m_Mixer;
    private readonly nint m_Stream;
    private readonly Thread m_Thread;

    // a second connection, since the stream's own takes no questions
    private readonly nint m_Loop = pa_mainloop_new();
    private readonly nint m_Questions;
    private GCHandle m_Self;
    private byte[] m_NameBytes = [];
    private long m_LastWrite;
    private volatile bool m_IsOver;

    private PulseDevice(SoundMixer mixer, nint stream, string title)
    {
        (m_Mixer, m_Stream, m_Self) = (mixer, stream, GCHandle.Alloc(this));
        m_Thread = new Thread(Feed) { Name = "Sound", IsBackground = true };
        m_Questions = pa_context_new(pa_mainloop_get_api(m_Loop), title);
        _ = pa_context_connect(m_Questions, 0, 0, 0);
    }

    /// <summary>Of the server's usual output, a moment after the start.</summary>
    public string? DeviceName { get; private set; }

    public float Gain => 1f;

    public bool IsLost => m_IsOver || Environment.TickCount64 - Volatile.Read(ref m_LastWrite) > MILLISECONDS_OF_PATIENCE;

    /// <param name="problem">None when there is no server to speak of, so that another way may be tried.</param>
    public static PulseDevice? Open(SoundMixer mixer, string title, out string? problem)
    {
        problem = null;

        // whoever names one of SDL's drivers gets it
        if (!s_IsInstalled || SDL3.SDL_GetHint(SDL3.SDL_HINT_AUDIO_DRIVER) is { Length: > 0 })
            return null;
        var format = new Format(FLOATS, SoundMixer.FREQUENCY, 2);
        int* buffers = stackalloc int[] { AS_IT_LIKES, BLOCKS_AHEAD * BLOCK * 2 * sizeof(float), AS_IT_LIKES, AS_IT_LIKES, AS_IT_LIKES };
        nint stream = pa_simple_new(0, title, PLAYBACK, 0, title, &format, 0, buffers, out int error);
        if (stream != 0)
            return new(mixer, stream, title);
        problem = error switch
        {
            NO_SUCH_OUTPUT => "The sound server has no output.",
            TIMED_OUT => "The sound server doesn't answer.",
            _ => null,
        };
        return null;
    }

    public void Start()
    {
        m_LastWrite = Environment.TickCount64;
        m_Thread.Start();
    }

    public void Stop() => m_IsOver = true;

    /// <summary>Never waits: a thread that feeds lets go by itself, whenever the server releases it.</summary>
    public void Dispose()
    {
        Stop();
        if (m_Thread.ThreadState.HasFlag(ThreadState.Unstarted))
            Free();
    }

    private void Feed()
    {
        float* block = stackalloc float[BLOCK * 2];
        for (int untilName = 0; !m_IsOver; untilName--)
        {
            m_Mixer.MixForDevice(new(block, BLOCK * 2));
            if (pa_simple_write(m_Stream, block, BLOCK * 2 * sizeof(float), out _) < 0)
                m_IsOver = true;
            Volatile.Write(ref m_LastWrite, Environment.TickCount64);

            _ = pa_mainloop_iterate(m_Loop, 0, 0);
            if (untilName > 0 || pa_context_get_state(m_Questions) != CONNECTED)
                continue;
            untilName = BLOCKS_BETWEEN_NAMES;
            if (pa_context_get_sink_info_by_name(m_Questions, "@DEFAULT_SINK@", &TakeName, GCHandle.ToIntPtr(m_Self)) is not 0 and var question)
                pa_operation_unref(question);
        }
        Free();
    }

    private void Free()
    {
        pa_context_disconnect(m_Questions);
        pa_context_unref(m_Questions);
        pa_mainloop_free(m_Loop);
        pa_simple_free(m_Stream);
        m_Self.Free();
    }

    // an output's description stands behind its short name and its number
    [UnmanagedCallersOnly]
    private static void TakeName(nint questions, byte** output, int isEnd, nint self)
    {
        if (output is null)
            return;
        var device = (PulseDevice)GCHandle.FromIntPtr(self).Target!;
        var name = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(output[2]);
        if (!name.SequenceEqual(device.m_NameBytes))
            device.DeviceName = Encoding.UTF8.GetString(device.m_NameBytes = name.ToArray());
    }

    [LibraryImport(SIMPLE, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_simple_new(nint server, string program, int direction, nint device, string name, Format* format, nint channels, int* buffers, out int error);

    [LibraryImport(SIMPLE)]
    private static partial int pa_simple_write(nint stream, float* samples, nuint bytes, out int error);

    [LibraryImport(SIMPLE)]
    private static partial void pa_simple_free(nint stream);

    [LibraryImport(FULL)]
    private static partial nint pa_mainloop_new();

    [LibraryImport(FULL)]
    private static partial nint pa_mainloop_get_api(nint loop);

    [LibraryImport(FULL)]
    private static partial int pa_mainloop_iterate(nint loop, int waits, nint result);

    [LibraryImport(FULL)]
    private static partial void pa_mainloop_free(nint loop);

    [LibraryImport(FULL, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_context_new(nint api, string program);

    [LibraryImport(FULL)]
    private static partial int pa_context_connect(nint context, nint server, int flags, nint spawning);

    [LibraryImport(FULL)]
    private static partial int pa_context_get_state(nint context);

    [LibraryImport(FULL, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_context_get_sink_info_by_name(nint context, string name, delegate* unmanaged<nint, byte**, int, nint, void> answered, nint self);

    [LibraryImport(FULL)]
    private static partial void pa_operation_unref(nint operation);

    [LibraryImport(FULL)]
    private static partial void pa_context_disconnect(nint context);

    [LibraryImport(FULL)]
    private static partial void pa_context_unref(nint context);

    private readonly record struct Format(int Kind, int Frequency, byte Channels);
}
