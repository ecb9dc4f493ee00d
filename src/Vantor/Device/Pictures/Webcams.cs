namespace Vantor;

/// <param name="Name">No two of one machine have the same.</param>
public sealed record Webcam(string Name, bool IsFrontFacing);

/// <summary>Some systems ask the player whether the game may see her. One that is busy is gone.</summary>
public enum WebcamState { Opening, Asking, Running, Refused, Gone }

/// <summary>Takes one picture: rows from the top, each pixel 0xXXRRGGBB. They are the camera's again afterwards.</summary>
/// <param name="stride">Pixels from the start of one row to the next.</param>
public delegate void FrameReader(ReadOnlySpan<uint> pixels, int width, int height, int stride);

/// <summary>The machine's cameras.</summary>
public interface IWebcams
{
    /// <summary>The same list until one comes or goes.</summary>
    IReadOnlyList<Webcam> All { get; }

    /// <summary>At once: the camera then takes its time to open. None when it is gone.</summary>
    IOpenWebcam? Open(Webcam camera);
}

/// <summary>Its light is on until it is disposed.</summary>
public interface IOpenWebcam : IDisposable
{
    WebcamState State { get; }

    /// <summary>Hands over the newest picture, if one has come since the last call.</summary>
    void Read(FrameReader reader);
}

public static class Webcams
{
    private static readonly EngineLocal<IWebcams> s_Device = new(() => new DesktopWebcams());
    private static readonly EngineLocal<(IReadOnlyList<Webcam>? Among, IReadOnlyList<Webcam> Left)> s_Usable = new();

    /// <summary>Who answers for the cameras. Tests put their own here.</summary>
    public static IWebcams Device
    {
        get => s_Device.Value;
        set => s_Device.Value = value;
    }

    /// <inheritdoc cref="IWebcams.All"/>
    public static IReadOnlyList<Webcam> All => Device.All;

    /// <summary>Without those that were refused, busy or silent since the last one came or went. The same list until that changes.</summary>
    public static IReadOnlyList<Webcam> Usable => s_Usable.Value.Among == All ? s_Usable.Value.Left : All;

    /// <summary>All count as usable again: the player may have closed the program that held one, or plugged in another.</summary>
    public static void TryAgain()
    {
        (Device as DesktopWebcams)?.LookAgain();
        s_Usable.Value = default;
    }

    internal static void GiveUp(Func<Webcam, bool> isMeant) => s_Usable.Value = (All, [.. Usable.Where(camera => !isMeant(camera))]);
}
