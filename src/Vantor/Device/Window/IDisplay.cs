using SkiaSharp;

namespace Vantor;

/// <summary>Where a frame is drawn and where its events come from: a window, or plain memory.</summary>
internal interface IDisplay : IDisposable
{
    /// <summary>Hands everything that happened since the last frame to touches, keys and engine.</summary>
    void PumpEvents();

    int PixelWidth { get; }
    int PixelHeight { get; }

    /// <summary>What this frame is drawn on, bars included. Ask anew each frame: a resize replaces it.</summary>
    SKSurface Surface { get; }

    /// <summary>Where the 768 × 1024 screen lies on the surface.</summary>
    ScreenFit Fit { get; }

    /// <summary>Shows the frame. What stands on the surface afterwards is undefined.</summary>
    void Present();
}
