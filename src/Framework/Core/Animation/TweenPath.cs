namespace Framework;

/// <summary>A named path that things can be moved along.</summary>
public sealed class TweenPath : Component
{
    [Authored] private Vector3[] m_PathPoints = [];

    public Vector3[] PathPoints
    {
        get => [.. m_PathPoints];
        set => m_PathPoints = [.. value];
    }

    /// <summary>The points move with the object.</summary>
    [Authored] public bool IsLocal { get; set; }

    [Authored] public string PathName { get; set; } = "";

    public Vector3[] GetWorldSpaceNodes() => IsLocal ? [.. m_PathPoints.Select(Transform.ToWorld)] : PathPoints;
}
