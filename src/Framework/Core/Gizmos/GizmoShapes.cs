namespace Framework;

public sealed class GizmoDot : Gizmo
{
    [Authored] public float Radius { get; set; } = 5f;

    /// <summary>In the world: it doesn't follow its object.</summary>
    [Authored] public Vector3 Position { get; set; }

    public override void Draw()
    {
        MarkerDrawing.Color = Color;
        MarkerDrawing.Disc(Position, Radius);
    }
}

/// <summary>Between two places in the world.</summary>
public sealed class GizmoLine : Gizmo
{
    [Authored] public Vector3 BeginPosition { get; set; }

    [Authored] public Vector3 EndPosition { get; set; }

    public override void Draw()
    {
        MarkerDrawing.Color = Color;
        MarkerDrawing.Line(BeginPosition, EndPosition);
    }
}

/// <summary>The outline of a collider at its object's place, neither turned nor scaled.</summary>
public sealed class GizmoPolygon : Gizmo
{
    [Authored] public PolygonCollider? Pollygon2D { get; set; }

    public override void Draw()
    {
        if (!Pollygon2D.Exists())
            return;
        MarkerDrawing.Color = Color;
        var points = Pollygon2D.Points;
        var offset = Pollygon2D.Transform.Position with { Z = 0f };
        for (int i = 0; i < points.Length; i++)
            MarkerDrawing.Line(offset + new Vector3(points[i], 0f), offset + new Vector3(points[(i + 1) % points.Length], 0f));
    }
}
