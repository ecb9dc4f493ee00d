namespace Vantor;

/// <summary>
/// Something in a scene: a place in the tree and the components that make it live. Objects are made active,
/// in the scene that is being built, else in the active one.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> m_Components = [];
    private int? m_Layer;
    private bool m_IsActive = true;

    public SceneObject(string name = "SceneObject", SceneObject? parent = null)
    {
        Name = name;
        Scene = parent?.Scene ?? Engine.Current.SceneToBuild;
        Transform = new Transform(this, parent?.Transform);
        Transform.JoinSiblings();
        RefreshActivity();
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31; see <see cref="Layers"/> for names. Until an object is given one of its own, it is on its parent's; an outermost one is on 0.</summary>
    public int Layer
    {
        get => m_Layer ?? Parent?.Layer ?? 0;
        set => m_Layer = value;
    }

    public Transform Transform { get; }

    public Scene Scene { get; private set; }

    public SceneObject? Parent
    {
        get => Transform.Parent?.Owner;
        set => Transform.SetParent(value?.Transform);
    }

    /// <summary>The object's own switch.</summary>
    public bool IsActive
    {
        get => m_IsActive;
        set
        {
            m_IsActive = value;
            RefreshActivity();
        }
    }

    /// <summary>Switched on itself, and all objects above it too.</summary>
    public bool IsActiveInHierarchy
    {
        get
        {
            for (var t = Transform; t != null; t = t.Parent)
                if (!t.Owner.m_IsActive)
                    return false;
            return true;
        }
    }

    /// <summary>Active in a scene that runs; false in templates and in scenes still being built.</summary>
    internal bool IsLive { get; private set; }

    /// <summary>Taken apart: it stands nowhere, and nothing brings it back.</summary>
    internal bool IsDemolished { get; private set; }

    internal override bool IsGone => base.IsGone || IsDemolished || (Transform.Parent != null && Transform.Parent.Owner.IsGone);

    internal IReadOnlyList<Component> Components => m_Components;

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component whose fields are filled already; its creation hook runs inside this call.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (IsDemolished)
            throw new InvalidOperationException($"'{Name}' is destroyed and takes no {component.GetType().Name}: ask Exists() first.");
        if (component.Type.IsOnePerObject && m_Components.Find(c => !c.IsDoomed && c.GetType() == component.GetType()) is T present)
        {
            Log.Warning("Objects", $"'{Name}' already has a {component.GetType().Name}; it keeps that one.");
            return present;
        }
        foreach (var required in component.Type.Required)
            if (!m_Components.Exists(c => !c.IsDoomed && required.IsInstanceOfType(c)))
                Add((Component)Activator.CreateInstance(required)!);

        component.Attach(this);
        m_Components.Add(component);
        Component.TellAdded(component);
        if (IsLive)
            component.Wake();
        return component;
    }

    public Component Add(Type component) => Add((Component)Activator.CreateInstance(component)!);

    /// <summary>The first component of that class or interface on this object; one that goes at the frame's end only where there is no other.</summary>
    public T? Get<T>() where T : class
    {
        T? leaving = null;
        foreach (var component in m_Components)
        {
            if (component is not T found)
                continue;
            if (!component.IsDoomed)
                return found;
            leaving ??= found;
        }
        return leaving;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() is { IsDoomed: false } present ? present : Add<T>();

    /// <summary>On this object or the nearest one above.</summary>
    public T? GetInParents<T>(bool includeInactive = false) where T : class
    {
        for (var t = Transform; t != null; t = t.Parent)
            if ((includeInactive || t.Owner.IsActiveInHierarchy) && t.Owner.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>On this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !m_IsActive)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Transform.Children)
            if (child.Owner.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        AddComponents(found);
        return found;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Adds to the given list, depth first, this object's own components first.</summary>
    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !m_IsActive)
            return;
        AddComponents(found);
        foreach (var child in Transform.Children)
            child.Owner.GetAllInChildren(found, includeInactive);
    }

    /// <summary>The active object of exactly that name, in any loaded scene.</summary>
    public static SceneObject? Find(string name) => Engine.Current.Scenes.FindObject(o => o.Name == name);

    public static SceneObject? FindWithTag(string tag) => Engine.Current.Scenes.FindObject(o => o.Tag == tag);

    /// <summary>All components of that class or interface in loaded scenes.</summary>
    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Engine.Current.Scenes.Live)
            foreach (var root in new Transform.ChildList(scene.Roots))
                root.Owner.GetAllInChildren(found, includeInactive);
        return found;
    }

    public static T? FindFirst<T>() where T : class => FindAll<T>().FirstOrDefault();

    /// <summary>When the game ends, this outermost object goes after the others, which can thus still use it while they are destroyed.</summary>
    public bool OutlivesOthers { get; set; }

    /// <summary>Takes the object to the outermost level and out of the reach of scene changes.</summary>
    public void KeepAcrossScenes()
    {
        Transform.SetParent(null);
        MoveTo(Engine.Current.Scenes.Kept);
    }

    /// <summary>Sets the layer of this object and all below it.</summary>
    public void SetLayerOfTree(int layer)
    {
        Layer = layer;
        foreach (var child in Transform.Children)
            child.Owner.SetLayerOfTree(layer);
    }

    public override string ToString() => Name;

    internal void Remove(Component component) => m_Components.Remove(component);

    internal void MoveTo(Transform? parent)
    {
        Transform.Link(parent);
        if (parent != null)
            SetScene(parent.Owner.Scene);
        else if (Scene.IsLimbo)
            SetScene(Engine.Current.SceneToBuild);
        Transform.JoinSiblings();
    }

    internal void MoveTo(Scene scene)
    {
        if (scene == Scene)
            return;
        Transform.Link(null);
        SetScene(scene);
        Transform.JoinSiblings();
        RefreshActivity();
    }

    /// <summary>
    /// Wakes or puts to sleep what changed: this object's components first, then the children in order. A hook
    /// may switch objects again in the middle; the outer walk then finds nothing left to do.
    /// </summary>
    internal void RefreshActivity()
    {
        bool isLive = m_IsActive && !IsDemolished && (Transform.Parent == null ? Scene.IsLive : Transform.Parent.Owner.IsLive);
        if (isLive == IsLive)
            return;
        IsLive = isLive;
        for (int i = 0; i < m_Components.Count && IsLive == isLive; i++)
        {
            var component = m_Components[i];
            if (isLive)
                component.Wake();
            else
                component.Sleep(isObjectAsleep: true);
            if (HasMoved(m_Components, i, component))
                i = -1;
        }
        Transform.RefreshChildren();
    }

    internal static void RefreshActivity(List<Transform> siblings)
    {
        for (int i = 0; i < siblings.Count; i++)
        {
            var sibling = siblings[i];
            sibling.Owner.RefreshActivity();
            if (HasMoved(siblings, i, sibling))
                i = -1;
        }
    }

    // A hook may take things out of the row that is being walked. Then the walk begins anew: those that it has
    // reached have nothing left to do, and none is left out.
    private static bool HasMoved<T>(List<T> row, int place, T thing) where T : class
        => place >= row.Count || row[place] != thing;

    private void SetScene(Scene scene)
    {
        Scene = scene;
        foreach (var child in Transform.Children)
            child.Owner.SetScene(scene);
    }

    private void AddComponents<T>(List<T> found) where T : class
    {
        foreach (var component in m_Components)
            if (component is T match)
                found.Add(match);
    }

    private protected override void Demolish()
    {
        if (IsDemolished)
            return;
        m_IsActive = false;
        RefreshActivity();
        DemolishTree();
        Transform.Link(null);
        Scene.Roots.Remove(Transform);
    }

    private void DemolishTree()
    {
        if (IsDemolished)
            return;
        IsDemolished = true;
        foreach (var component in m_Components.ToArray())
            component.DestroyNow();
        while (Transform.ChildCount > 0)
        {
            var child = Transform.GetChild(0);
            child.Owner.DemolishTree();
            if (child.Parent == Transform)
                child.Link(null);
        }
    }
}
