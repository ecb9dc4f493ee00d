namespace Vantor;

/// <summary>An object tree that stands ready to be copied. Nothing in it runs.</summary>
public sealed class Template : Asset
{
    private readonly Func<SceneObject> m_Build;
    private SceneObject? m_Root;

    public Template(string name, Func<SceneObject> build)
    {
        Name = name;
        m_Build = build;
    }

    /// <summary>The pattern itself; read it, but don't switch or move it.</summary>
    public SceneObject Root
    {
        get
        {
            if (m_Root == null)
            {
                var engine = Engine.Current;
                using var making = engine.BuildIn(engine.Scenes.Limbo);
                m_Root = m_Build();
            }
            return m_Root;
        }
    }

    /// <summary>A live copy named "…(Clone)" with the pattern's local values; its creation hooks have run.</summary>
    public SceneObject Instantiate(SceneObject? parent = null) => Root.Duplicate(parent);

    public T Instantiate<T>(SceneObject? parent = null) where T : class => Root.Duplicate<T>(parent);

    protected override void OnUnload() => m_Root?.DestroyNow();
}
