namespace Vantor;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

/// <summary>One finger as it stands in this frame.</summary>
/// <param name="FingerId">Small numbers from 0, free again once the finger has left.</param>
/// <param name="Position">Pixels from the bottom left of the 768 × 1024 screen; may lie outside of it.</param>
/// <param name="DeltaPosition">Way since the frame before.</param>
/// <param name="DeltaTime">Seconds since the frame before.</param>
/// <param name="TapCount">2 for the second of two quick taps on one spot, and so on.</param>
public readonly record struct Touch(
    int FingerId, Vector2 Position, Vector2 DeltaPosition, float DeltaTime, int TapCount, TouchPhase Phase);
