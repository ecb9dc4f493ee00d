namespace Vantor;

/// <summary>
/// The layout pass, once a frame after all steps: areas follow their parents, and when anything has changed, widths are
/// asked from the leaves up and set from the root down, then heights.
/// </summary>
public static class InterfaceLayout
{
    private sealed class State
    {
        public readonly List<Canvas> Canvases = [];
        public List<ICanvasElement> Elements = [];
        public List<ICanvasElement> Told = [];
        public bool IsStale = true;
        public bool IsRunning;
        public int Structure;

        public State() => Engine.Current.Layout += InterfaceLayout.Run;
    }

    private static readonly EngineLocal<State> s_State = new(() => new());

    internal static List<Canvas> Canvases => s_State.Value.Canvases;

    /// <summary>Brings all canvases up to date now, for whoever needs final sizes before the frame's own pass.</summary>
    public static void UpdateNow()
    {
        var state = s_State.Value;
        if (state.IsRunning)
            return;
        state.IsRunning = true;
        int structure = 17;
        for (int i = 0; i < state.Canvases.Count; i++)
            state.Canvases[i].Refresh(ref structure);
        if (state.IsStale || structure != state.Structure)
        {
            (state.IsStale, state.Structure) = (false, structure);
            for (int i = 0; i < state.Canvases.Count; i++)
                Lay(state.Canvases[i].Rectangle);
            state.IsStale = false;
        }
        state.IsRunning = false;
    }

    /// <summary>Lays out one area and all below it now, also inactive ones.</summary>
    public static void Rebuild(Rectangle area)
    {
        var state = s_State.Value;
        bool wasRunning = state.IsRunning;
        state.IsRunning = true;
        Lay(area);
        state.IsRunning = wasRunning;
    }

    /// <summary>Calls the element back in the next pass.</summary>
    public static void Register(ICanvasElement element)
    {
        var elements = s_State.Value.Elements;
        if (!elements.Contains(element))
            elements.Add(element);
    }

    public static void Unregister(ICanvasElement element)
    {
        s_State.Value.Elements.Remove(element);
        s_State.Value.Told.Remove(element);
    }

    /// <summary>Something that sizes depend on has changed.</summary>
    internal static void Mark()
    {
        var state = s_State.Value;
        // what the pass itself changes is laid out by it already
        if (!state.IsRunning)
            state.IsStale = true;
    }

    private static void Run()
    {
        var state = s_State.Value;
        UpdateNow();
        if (state.Elements.Count == 0)
            return;
        // who registers meanwhile is told in the next pass
        (state.Elements, state.Told) = (state.Told, state.Elements);
        Tell(state.Told, static e => e.Rebuild());
        Tell(state.Told, static e => e.LayoutComplete());
        Tell(state.Told, static e => e.GraphicUpdateComplete());
        state.Told.Clear();
    }

    private static void Tell(List<ICanvasElement> elements, Action<ICanvasElement> step)
    {
        for (int i = 0; i < elements.Count; i++)
        {
            try
            {
                step(elements[i]);
            }
            catch (Exception e)
            {
                Log.Exception("Interface", e);
            }
        }
    }

    private static void Lay(Rectangle area)
    {
        Ask(area.Owner, static c => ((ILayoutElement)c).CalculateLayoutInputHorizontal());
        Set(area.Owner, static c => ((ILayoutController)c).SetLayoutHorizontal());
        Ask(area.Owner, static c => ((ILayoutElement)c).CalculateLayoutInputVertical());
        Set(area.Owner, static c => ((ILayoutController)c).SetLayoutVertical());
    }

    private static void Ask(SceneObject thing, Action<Component> question)
    {
        foreach (var child in thing.Transform.Children)
        {
            if (child.Owner.IsActive)
                Ask(child.Owner, question);
        }
        var components = thing.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayoutElement && components[i].Enabled)
                Engine.Guard(components[i], question);
        }
    }

    private static void Set(SceneObject thing, Action<Component> order)
    {
        var components = thing.Components;
        // whoever sizes the object itself comes before who divides it among the children
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayoutController and not LayoutGroup && components[i].Enabled)
                Engine.Guard(components[i], order);
        }
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is LayoutGroup { Enabled: true })
                Engine.Guard(components[i], order);
        }
        foreach (var child in thing.Transform.Children)
        {
            if (child.Owner.IsActive)
                Set(child.Owner, order);
        }
    }
}
