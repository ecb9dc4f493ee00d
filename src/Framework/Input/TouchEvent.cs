namespace Framework;

/// <summary>One sample of one finger, in pixels from the bottom left of the screen.</summary>
public struct TouchEvent
{
    public int fingerId;
    public Vector2 position;
    public Vector2 deltaPosition;
    public float deltaTime;
    public int tapCount;
    public TouchPhase phase;

    public TouchEvent(Touch touch)
    {
        fingerId = touch.FingerId;
        position = touch.Position;
        deltaPosition = touch.DeltaPosition;
        deltaTime = touch.DeltaTime;
        tapCount = touch.TapCount;
        phase = touch.Phase;
    }
}
