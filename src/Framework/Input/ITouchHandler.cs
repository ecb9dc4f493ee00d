namespace Framework;

/// <summary>Receives the fingers that a <see cref="TouchHandler"/> has accepted.</summary>
public interface ITouchHandler
{
    /// <summary>True claims the finger: all that it does later comes here too.</summary>
    bool FingerBegin(TouchEvent touch);

    void FingerMove(TouchEvent touch);

    void FingerEnd(TouchEvent touch);

    void FingerCancel(TouchEvent touch);

    /// <summary>The object whose collider counts.</summary>
    SceneObject? Owner { get; }
}

/// <summary>Puts the objects under a new touch into an order of its own.</summary>
public interface ITouchManagerSorter
{
    List<sTouchHit> SortTouchHitsToBeProcessed(List<sTouchHit> hits);
}
