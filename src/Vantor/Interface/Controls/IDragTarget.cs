namespace Vantor;

/// <summary>Follows a finger that was put down on it or on anything within it.</summary>
public interface IDragTarget
{
    /// <summary>There is no tap that a small move must be told from.</summary>
    bool FollowsAtOnce => false;

    /// <summary>The finger was put down; it may stay a tap.</summary>
    void OnGrab(PointerEvent pointer) { }

    /// <summary>The finger has moved too far for a tap.</summary>
    void OnBeginDrag(PointerEvent pointer) { }

    void OnDrag(PointerEvent pointer);

    void OnEndDrag(PointerEvent pointer) { }
}
