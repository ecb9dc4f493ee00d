using System.Runtime.CompilerServices;

namespace Vantor;

public enum CanvasMode
{
    /// <summary>Follows its camera and is as large as what that sees.</summary>
    Camera = 1,

    /// <summary>Stands in the world like any other object.</summary>
    World = 2,
}

/// <summary>
/// Draws the interface objects below it, parents first, children in order. All of them lie at the depth of the canvas; a
/// canvas among them stands for itself.
/// </summary>
[Requires(typeof(Rectangle))]
public sealed class Canvas : Renderer
{
    private Rectangle? m_Rectangle;
    private Camera? m_Main;

    public Rectangle Rectangle => m_Rectangle ??= Owner.GetOrAdd<Rectangle>();

    [Authored] public CanvasMode Mode { get; set; } = CanvasMode.World;

    /// <summary>Through which it is touched. None: <see cref="Vantor.Camera.Main"/>.</summary>
    [Authored] public Camera? Camera { get; set; }

    /// <summary>The camera through which it is touched now.</summary>
    internal Camera? View
    {
        get
        {
            if (Camera.Exists())
                return Camera;
            if (!m_Main.Exists() || !m_Main.IsRunning)
                m_Main = Camera.Main;
            return m_Main;
        }
    }

    public override Bounds Bounds => Rectangle.Area.ToWorld(Transform.LocalToWorld);

    protected internal override void OnEnable() => InterfaceLayout.Canvases.Add(this);

    protected internal override void OnDisable() => InterfaceLayout.Canvases.Remove(this);

    /// <summary>The topmost graphic under a point of the screen that can be touched there.</summary>
    internal Graphic? Find(Vector2 pixel)
    {
        if (View is not { } camera || (camera.LayerMask & 1 << Owner.Layer) == 0)
            return null;
        return Find(Owner, camera.ScreenToWorld(new(pixel, 0f)), Owner.Parent is { } parent && !CanHit(parent));
    }

    /// <summary>Areas follow their parents. The structure is another number when objects have come, gone or changed places.</summary>
    internal void Refresh(ref int structure)
    {
        if (Mode == CanvasMode.Camera && View is { } camera)
        {
            Rectangle.Size = new Vector2(camera.Aspect, 1f) * camera.OrthographicSize * 2f;
            Transform.Position = camera.Transform.Position with { Z = Transform.Position.Z };
        }
        Refresh(Owner, Transform.Parent?.Owner.Get<Rectangle>()?.Area ?? default, ref structure);
    }

    internal override void Draw(in DrawContext context) => Draw(Owner, context, 1f);

    private void Refresh(SceneObject thing, Rect parent, ref int structure)
    {
        if (!thing.IsLive)
            return;
        structure = structure * 31 + RuntimeHelpers.GetHashCode(thing);
        var area = thing.Get<Rectangle>()?.Refresh(parent) ?? default;
        foreach (var child in thing.Transform.Children)
            Refresh(child.Owner, area, ref structure);
    }

    private void Draw(SceneObject thing, in DrawContext context, float alpha)
    {
        if (!thing.IsLive)
            return;
        RectangleMask? mask = null;
        var components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning)
                continue;
            if (components[i] is CanvasGroup group)
                alpha *= group.Alpha;
            else if (components[i] is RectangleMask found)
                mask = found;
            else if (components[i] is Canvas && components[i] != this)
                return;
        }
        if (alpha <= 0f)
            return;

        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Graphic { IsRunning: true } graphic && mask is not Mask { ShowsGraphic: false })
                Draw(graphic, context, Color.White.WithAlpha(alpha));
        }
        if (thing.Transform.ChildCount == 0)
            return;
        int before = context.Canvas.Save();
        mask?.Begin(context);
        foreach (var child in thing.Transform.Children)
            Draw(child.Owner, context, alpha);
        mask?.End(context);
        context.Canvas.RestoreToCount(before);
    }

    private static void Draw(Graphic graphic, in DrawContext context, Color tint)
    {
        int before = context.Canvas.Save();
        try
        {
            graphic.Draw(context, tint);
        }
        catch (Exception e)
        {
            // it would fail again in every frame, and take the whole screen with it
            graphic.Enabled = false;
            Log.Exception("Interface", new InvalidOperationException($"{graphic.GetType().Name} on '{graphic.Name}' can't be drawn and is switched off.", e));
        }
        context.Canvas.RestoreToCount(before);
    }

    private Graphic? Find(SceneObject thing, Vector3 point, bool isClosed)
    {
        if (!thing.IsLive)
            return null;
        bool isOutside = false;
        var components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning)
                continue;
            if (components[i] is CanvasGroup group)
                isClosed |= !group.BlocksHits;
            else if (components[i] is RectangleMask)
                isOutside = !IsOver(thing, point);
            else if (components[i] is Canvas && components[i] != this)
                return null;
        }

        // what is drawn last lies on top
        for (int i = thing.Transform.ChildCount - 1; i >= 0 && !isOutside; i--)
        {
            if (Find(thing.Transform.GetChild(i).Owner, point, isClosed) is { } found)
                return found;
        }
        for (int i = components.Count - 1; i >= 0 && !isClosed; i--)
        {
            if (components[i] is Graphic { IsRunning: true, IsHitTarget: true } graphic && IsOver(thing, point))
                return graphic;
        }
        return null;
    }

    private static bool IsOver(SceneObject thing, Vector3 point)
    {
        var local = thing.Transform.ToLocal(point);
        return thing.Get<Rectangle>() is { } rectangle && rectangle.Area.Contains(new(local.X, local.Y));
    }

    /// <summary>No canvas group around it lets touches through.</summary>
    internal static bool CanHit(SceneObject thing)
    {
        for (var t = thing.Transform; t is not null; t = t.Parent)
        {
            if (t.Owner.Get<CanvasGroup>() is { IsRunning: true, BlocksHits: false })
                return false;
        }
        return true;
    }
}
