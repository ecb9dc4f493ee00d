using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// Starts and stops the parts of SDL one at a time. Sound is started on another thread, and SDL doesn't guard against that: all
/// parts share their counters, and asking for events reaches into the sound's half-built state.
/// </summary>
internal static unsafe class Subsystems
{
    // a start that takes longer is only waiting for a server, and a finger must not wait with it
    private const int MILLISECONDS_OF_A_CHANGE = 250;

    // one start or stop at a time; on Linux a whole search for cameras is one of them. Events wait only for the other lock.
    private static readonly Lock s_Turn = new();
    private static readonly Lock s_Lock = new();
    private static long s_ChangeBegun;

    public static bool Start(SDL_InitFlags part)
    {
        using var turn = s_Turn.EnterScope();
        lock (s_Lock)
        {
            Volatile.Write(ref s_ChangeBegun, Environment.TickCount64);
            return SDL_InitSubSystem(part);
        }
    }

    /// <summary>
    /// Looks for cameras, which can take a minute: newer laptops have dozens of raw inputs, and SDL tries millions of sizes on each. Other parts
    /// start and stop meanwhile, but not on Linux. No problem: it went well.
    /// </summary>
    public static Task<(string? Problem, TimeSpan Took)> StartCameras() => Task.Run(() =>
    {
        using var turn = s_Turn.EnterScope();
        Task<(string?, TimeSpan)> search;
        lock (s_Lock)
        {
            Volatile.Write(ref s_ChangeBegun, Environment.TickCount64);
            search = Task.Factory.StartNew(() =>
            {
                var watch = Stopwatch.StartNew();
                string? problem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA) ? null : SDL_GetError() ?? "";
                return (problem, watch.Elapsed);
            }, TaskCreationOptions.LongRunning);

            // once the driver has a name, only the search is left, and SDL guards that itself
            SpinWait.SpinUntil(() => search.IsCompleted || Unsafe_SDL_GetCurrentCameraDriver() is not null);
        }

        // on Linux it reads a list of devices that sound shares, and would free when it stops
        if (OperatingSystem.IsLinux())
            search.Wait();
        return search;
    });

    public static void Stop(SDL_InitFlags part)
    {
        using var turn = s_Turn.EnterScope();
        lock (s_Lock)
        {
            Volatile.Write(ref s_ChangeBegun, Environment.TickCount64);
            SDL_QuitSubSystem(part);
        }
    }

    /// <summary>For the main thread. False: another part is starting, and may wait for its server for ever.</summary>
    public static bool TryStop(SDL_InitFlags part)
    {
        if (!s_Turn.TryEnter(MILLISECONDS_OF_A_CHANGE))
            return false;
        Stop(part);
        s_Turn.Exit();
        return true;
    }

    /// <summary>Never waits: while a part starts or stops, the events are left for the next frame.</summary>
    public static bool PollEvent(SDL_Event* happened)
    {
        if (!s_Lock.TryEnter())
            return Environment.TickCount64 - Volatile.Read(ref s_ChangeBegun) > MILLISECONDS_OF_A_CHANGE && SDL_PollEvent(happened);
        bool hasOne = SDL_PollEvent(happened);
        s_Lock.Exit();
        return hasOne;
    }

    /// <summary>Brings in what has happened since the frame began, unless a part starts or stops.</summary>
    public static void PumpEvents()
    {
        if (!s_Lock.TryEnter())
            return;
        SDL_PumpEvents();
        s_Lock.Exit();
    }
}
