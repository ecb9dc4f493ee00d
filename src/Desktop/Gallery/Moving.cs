using KorvoStudios.Math;

namespace Game;

/// <summary>Turns its object evenly.</summary>
internal sealed class Turning : Component
{
    private const float DEGREES_PER_SECOND = 40f;

    protected override void OnUpdate() => Transform.LocalEulerAngles += new Vector3(0, 0, DEGREES_PER_SECOND * Time.Delta);
}

/// <summary>Lets a light run over its object again and again.</summary>
internal sealed class Shining : Component
{
    private const float SECONDS = 2f;

    protected override void OnUpdate() => Get<Renderer>()!.Material.SetFloat("_ShineLocation", Time.Now % SECONDS / SECONDS * 1.4f - 0.2f);
}

/// <summary>Carries its object along a path and back, and marks the path's points.</summary>
internal sealed class Travelling : Component
{
    private const float SECONDS = 5f;

    [Authored] public BezierPath? Path { get; init; }

    [Authored] public Color Trail { get; init; }

    protected override void OnUpdate()
    {
        if (Path.Exists())
            Transform.Position = Path.GetPointOnPath(1f - MathF.Abs(Time.Now / SECONDS % 2f - 1f)) with { Z = Transform.Position.Z };
    }

    protected override void OnDrawMarkers()
    {
        MarkerDrawing.Color = Trail;
        for (int i = 0; i < Path?.PathPoints.Count; i++)
            MarkerDrawing.Disc(Path.Transform.ToWorld(Path.PathPoints[i]), 2.5f);
    }
}

/// <summary>Turns its object pink while a finger is on its collider.</summary>
internal sealed class Blushing : Component
{
    private static readonly Color s_Blush = Color.Parse("#ff8fc8");

    private readonly List<ColliderHit> m_Hits = [];
    private Camera? m_Camera;

    protected override void OnStart() => m_Camera = Camera.Main;

    protected override void OnUpdate()
    {
        bool isTouched = false;
        foreach (var touch in Touches.All)
        {
            Colliders.FindHits(m_Camera!, touch.Position, m_Hits);
            foreach (var hit in m_Hits)
                isTouched |= hit.Collider.Owner == Owner;
        }
        Get<Renderer>()!.Material.Color = isTouched ? s_Blush : Color.White;
    }
}
