using KorvoStudios.Patterns.Pooling.Generic;

namespace KorvoStudios.Patterns.Pooling;

/// <summary>Keeps copies of a template ready, switched off, and can make them little by little so that no frame stutters.</summary>
public class GameObjectPool : Component
{
    private const string CLONE_TAG = "(Clone)";

    private readonly Timer m_TemporalFillTimer = new();
    private readonly Pool<SceneObject> m_Pool;
    private int m_TemporalFillTargetCount;

    public GameObjectPool() => m_Pool = new(CreateInstance, OnCreateInstance, OnGet, OnRelease);

    public event Action<SceneObject> ActionOnCreate
    {
        add => m_Pool.ActionOnCreate += value;
        remove => m_Pool.ActionOnCreate -= value;
    }

    public event Action<SceneObject> ActionOnGet
    {
        add => m_Pool.ActionOnGet += value;
        remove => m_Pool.ActionOnGet -= value;
    }

    public event Action<SceneObject> ActionOnRelease
    {
        add => m_Pool.ActionOnRelease += value;
        remove => m_Pool.ActionOnRelease -= value;
    }

    /// <summary>Its copies start at the origin, upright. None: they are empty objects.</summary>
    [Authored] public Template? Prefab { get; set; }

    public int CountAll => m_Pool.CountAll;
    public int CountActive => m_Pool.CountActive;
    public int CountInactive => m_Pool.CountInactive;

    /// <summary>The object below which the copies wait.</summary>
    public string ContainerName
    {
        get => Container.Name;
        set => Container.Name = value;
    }

    // made on first use: a pool in a section that has never been open is used before its creation hook
    private SceneObject Container => field ??= new SceneObject(nameof(GameObjectPool), Owner);

    protected override void OnUpdate() => m_TemporalFillTimer.Update();

    public void Create() => m_Pool.Create();

    /// <summary>Active and at the outermost level; it keeps its local values.</summary>
    public SceneObject Get() => m_Pool.Get()!;

    public SceneObject[] Get(int count) => m_Pool.Get(count);

    public void Release(SceneObject? instance) => m_Pool.Release(instance);

    public void Release(IEnumerable<SceneObject?> instances) => m_Pool.Release(instances);

    public void Fill(int count) => m_Pool.Fill(count);

    /// <summary>Makes one copy after each interval until there are that many.</summary>
    /// <param name="count">A smaller one than before changes nothing.</param>
    /// <param name="interval">Seconds.</param>
    public void TemporalFill(int count, float interval)
    {
        m_TemporalFillTargetCount = System.Math.Max(m_TemporalFillTargetCount, count);
        m_TemporalFillTimer.m_OnDone = OnTemporalFillIntervalElapsed;
        m_TemporalFillTimer.Start(interval);
    }

    /// <summary>Destroys the copies that lie ready.</summary>
    public void Clear()
    {
        while (CountInactive > 0)
            Get().Destroy();
    }

    private void OnTemporalFillIntervalElapsed()
    {
        Create();
        if (CountAll < m_TemporalFillTargetCount)
            m_TemporalFillTimer.Restart();
    }

    private SceneObject CreateInstance()
    {
        if (!Prefab.Exists())
            return new SceneObject();
        var instance = Prefab.Instantiate();
        instance.Name = instance.Name.Replace(CLONE_TAG, "");
        instance.Transform.LocalPosition = Vector3.Zero;
        instance.Transform.LocalEulerAngles = Vector3.Zero;
        return instance;
    }

    private void OnCreateInstance(SceneObject instance)
    {
        instance.Add(new GameObjectPoolTag { Pool = this });
        OnRelease(instance);
    }

    private void OnRelease(SceneObject instance)
    {
        instance.IsActive = false;
        if (Container.Exists())
            instance.Transform.SetParent(Container.Transform, keepWorld: false);
    }

    private void OnGet(SceneObject instance)
    {
        instance.IsActive = true;
        instance.Transform.SetParent(null, keepWorld: false);
    }
}

/// <summary>Knows the way back into the pool.</summary>
public sealed class GameObjectPoolTag : Component
{
    public GameObjectPool? Pool { get; set; }

    public void Release()
    {
        if (Pool.Exists())
            Pool.Release(Owner);
    }
}
