namespace Vantor;

/// <summary>One finger on the interface. The same object comes with all of its events.</summary>
public sealed class PointerEvent
{
    public int FingerId { get; internal init; }

    /// <summary>Pixels from the lower left of the screen.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>Where the finger is in the world, through the camera of the canvas that was pressed.</summary>
    public Vector3 World => Camera.Exists() ? Camera.ScreenToWorld(new(Position, 0f)) : new(Position, 0f);

    /// <summary>Has moved too far for a tap, and something follows it.</summary>
    public bool IsDragging { get; internal set; }

    internal Camera? Camera { get; set; }
    internal Control? Pressed { get; set; }
    internal bool IsOver { get; set; }
    internal IDragTarget? Dragged { get; set; }
}
