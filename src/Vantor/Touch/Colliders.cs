namespace Vantor;

/// <param name="Distance">From the start of the ray, along z.</param>
public readonly record struct ColliderHit(Collider Collider, float Distance);

/// <summary>
/// Finds what lies under a point. There are two ways, and each collider answers to one of them, so that whoever goes
/// both finds nothing twice: boxes and meshes are hit by a ray, polygons cover a point.
/// </summary>
public static class Colliders
{
    private static readonly EngineLocal<List<Collider>> s_Running = new(() => []);

    internal static List<Collider> Running => s_Running.Value;

    /// <summary>All hits of a ray from the camera through a screen pixel, on the layers that the camera sees.</summary>
    /// <param name="hits">Filled anew, nearest first.</param>
    public static void FindHits(Camera camera, Vector2 pixel, List<ColliderHit> hits)
        => FindHits(camera.ScreenToWorld(new(pixel, 0f)), camera.LayerMask, hits);

    /// <summary>All hits of a ray that runs from a point into the depth, as cameras look.</summary>
    /// <param name="hits">Filled anew, nearest first.</param>
    public static void FindHits(Vector3 start, int layerMask, List<ColliderHit> hits)
    {
        hits.Clear();
        foreach (var collider in Running)
        {
            if (!collider.IsFoundByRay || (layerMask & 1 << collider.Owner.Layer) == 0)
                continue;
            float distance = collider.Bounds.Center.Z - start.Z;
            if (distance < 0f || !collider.Covers(new(start.X, start.Y)))
                continue;

            // at one depth, what came later is drawn on top
            int place = hits.Count;
            while (place > 0 && hits[place - 1].Distance >= distance)
                place--;
            hits.Insert(place, new(collider, distance));
        }
    }

    /// <summary>All polygons over a point of the world, at any depth.</summary>
    /// <param name="found">Filled anew.</param>
    public static void FindOver(Vector2 point, int layerMask, List<Collider> found)
    {
        found.Clear();
        foreach (var collider in Running)
        {
            if (!collider.IsFoundByRay && (layerMask & 1 << collider.Owner.Layer) != 0 && collider.Covers(point))
                found.Add(collider);
        }
    }
}
