/*
 * Gathers what a drawing needs by walking the object trees of the live scenes. LookAround empties
 * the three lists, fills them through the recursive LookAt and sorts things and cameras, so they
 * are valid only until the next look. The brushes stay the same throughout.
 */
namespace Vantor;

/// <summary>What there is to draw, and what to draw it with.</summary>
internal sealed class Studio
{
    public readonly record struct Thing(Renderer Renderer, float Z, int Order) : IComparable<Thing>
    {
        public int CompareTo(Thing other)
        {
            // The operands are swapped so that the greater z comes first: 10 is drawn before 5.
            // Equal z falls back to Order, as the list's sort alone wouldn't keep equals in place.
            int farther = other.Z.CompareTo(Z);
            return farther != 0 ? farther : Order.CompareTo(other.Order);
        }
    }

    private static readonly Comparison<Camera> s_ByOrder = static (a, b) => a.Order.CompareTo(b.Order);

    public Brushes Brushes { get; } = new();

    /// <summary>In the order in which they draw.</summary>
    public List<Camera> Cameras { get; } = [];

    /// <summary>From far to near.</summary>
    public List<Thing> Things { get; } = [];

    /// <summary>Empty unless the engine is asked for markers.</summary>
    public List<Component> Markers { get; } = [];

    public void LookAround()
    {
        Cameras.Clear();
        Things.Clear();
        Markers.Clear();
        foreach (var scene in Engine.Current.Scenes.Live)
        {
            foreach (var root in new Transform.ChildList(scene.Roots))
                LookAt(root.Owner);
        }
        Things.Sort();
        Cameras.Sort(s_ByOrder);
    }

    private void LookAt(SceneObject thing)
    {
        // This leaves out the whole branch below it as well.
        if (!thing.IsLive)
            return;
        var components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning)
                continue;
            if (components[i].Type.HasMarkers && Engine.Current.Options.DrawsMarkers)
                Markers.Add(components[i]);
            // The count so far serves as Order, so at equal z a parent is drawn before its
            // children and they cover it.
            if (components[i] is Renderer renderer)
                Things.Add(new(renderer, thing.Transform.Position.Z, Things.Count));
            else if (components[i] is Camera camera)
                Cameras.Add(camera);
        }
        foreach (var child in thing.Transform.Children)
            LookAt(child.Owner);
    }
}
