namespace Vantor;

public enum SceneLoadMode
{
    /// <summary>Beside the open scenes.</summary>
    Additive,

    /// <summary>In place of the open scenes. Objects that are kept across scenes stay.</summary>
    Single,
}

/// <summary>Scenes by name.</summary>
public static class Scenes
{
    /// <summary>Where new outermost objects go. None after its unloading: the next loaded scene.</summary>
    public static Scene Active
    {
        get => Engine.Current.Scenes.Active;
        set => Engine.Current.Scenes.Active = value;
    }

    public static void Register(string name, Func<ISceneLayout> layout) => Engine.Current.Scenes.Register(name, layout);

    public static bool IsRegistered(string name) => Engine.Current.Scenes.IsRegistered(name);

    /// <summary>The loaded scene of that name, the newest of several.</summary>
    public static Scene? Find(string name) => Engine.Current.Scenes.Loaded.LastOrDefault(s => s.Name == name);

    /// <summary>Loads at the start of the next frame, after unloadings asked for earlier. Throws for an unknown name.</summary>
    public static Operation Load(string name, SceneLoadMode mode = SceneLoadMode.Additive) => Engine.Current.Scenes.Load(name, mode);

    public static Operation Unload(Scene scene) => Engine.Current.Scenes.Unload(scene);
}

internal sealed class SceneStore
{
    private readonly Engine m_Engine;
    private readonly Dictionary<string, Func<ISceneLayout>> m_Layouts = [];

    // takes the objects that are made while no scene is loaded
    private readonly Scene m_Nameless = new("") { IsLive = true };
    private readonly Queue<(Action Work, PendingOperation Done)> m_Pending = new();

    public SceneStore(Engine engine)
    {
        m_Engine = engine;
        Active = m_Nameless;
        Live.Add(Kept);
        Live.Add(m_Nameless);
    }

    /// <summary>Objects that outlive scene changes.</summary>
    public Scene Kept { get; } = new("Kept") { IsLive = true };

    public Scene Limbo { get; } = new("Limbo") { IsLimbo = true };

    public List<Scene> Live { get; } = [];

    public IEnumerable<Scene> Loaded => Live.Where(s => s != Kept && s != m_Nameless);

    public Scene Active { get; set; }

    public IReadOnlyDictionary<string, Func<ISceneLayout>> Layouts => m_Layouts;

    public void Register(string name, Func<ISceneLayout> layout) => m_Layouts[name] = layout;

    public bool IsRegistered(string name) => m_Layouts.ContainsKey(name);

    public Operation Load(string name, SceneLoadMode mode)
    {
        if (!m_Layouts.TryGetValue(name, out var layout))
            throw new ArgumentException($"No scene is named '{name}': register it at start with Scenes.Register.");
        return Add(() =>
        {
            if (mode == SceneLoadMode.Single)
                Loaded.ToList().ForEach(Remove);
            Build(name, layout());
        });
    }

    public Operation Unload(Scene scene) => Add(() => Remove(scene));

    public void Step()
    {
        while (m_Pending.TryDequeue(out var next))
        {
            try
            {
                next.Work();
            }
            catch (Exception e)
            {
                Log.Exception("Scenes", e);
            }
            next.Done.Finish();
        }
    }

    public SceneObject? FindObject(Func<SceneObject, bool> isMeant)
    {
        foreach (var scene in Live)
            if (FindBelow(new Transform.ChildList(scene.Roots), isMeant) is { } found)
                return found;
        return null;
    }

    public void DestroyAll(Action beforeTheLast)
    {
        var last = new Scene("Last") { IsLive = true };
        foreach (var root in Live.SelectMany(scene => scene.Roots).Where(root => root.Owner.OutlivesOthers).ToList())
            root.Owner.MoveTo(last);
        foreach (var scene in Live.ToArray())
            scene.Clear();
        beforeTheLast();
        last.Clear();
        Limbo.Clear();
    }

    private static SceneObject? FindBelow(Transform.ChildList objects, Func<SceneObject, bool> isMeant)
    {
        foreach (var t in objects)
        {
            if (!t.Owner.IsActive || !t.Owner.Exists())
                continue;
            if (isMeant(t.Owner))
                return t.Owner;
            if (FindBelow(t.Children, isMeant) is { } found)
                return found;
        }
        return null;
    }

    private void Build(string name, ISceneLayout layout)
    {
        var scene = new Scene(name);
        using (m_Engine.BuildIn(scene))
            layout.Build();
        Live.Add(scene);
        if (Active == m_Nameless)
            Active = scene;
        scene.GoLive();
    }

    private void Remove(Scene scene)
    {
        // before its objects die, so that what they leave behind lives on elsewhere
        if (Active == scene)
            Active = Loaded.FirstOrDefault(s => s != scene) ?? m_Nameless;
        scene.Clear();
        Live.Remove(scene);
    }

    private PendingOperation Add(Action work)
    {
        var done = new PendingOperation();
        m_Pending.Enqueue((work, done));
        return done;
    }
}
