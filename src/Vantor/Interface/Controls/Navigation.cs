namespace Vantor;

public enum NavigationMode
{
    /// <summary>Arrow keys neither reach nor leave the control.</summary>
    None,

    Horizontal,
    Vertical,

    /// <summary>To whatever control lies nearest in that direction.</summary>
    Automatic,

    /// <summary>Only to the four named neighbours.</summary>
    Explicit,
}

/// <summary>Where the selection goes from a control with the arrow keys.</summary>
[Authored]
public sealed record Navigation
{
    public NavigationMode Mode { get; init; } = NavigationMode.Automatic;
    public Control? Up { get; init; }
    public Control? Down { get; init; }
    public Control? Left { get; init; }
    public Control? Right { get; init; }

    internal Control? Towards(Vector2 way) => way.X > 0f ? Right : way.X < 0f ? Left : way.Y > 0f ? Up : Down;
}
