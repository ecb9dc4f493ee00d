namespace KorvoStudios.Patterns.Pooling.Generic;

/// <summary>Keeps things that are used again. An empty pool makes another one. What is destroyed counts as nothing.</summary>
public sealed class Pool<T> where T : class
{
    private readonly Stack<T> m_Instances = new();
    private readonly Func<T?> m_FactoryFunction;

    /// <summary>Without a maker the pool only holds what is put into it.</summary>
    public Pool(Func<T?>? factoryFunction = null, Action<T>? actionOnCreate = null, Action<T>? actionOnGet = null, Action<T>? actionOnRelease = null)
    {
        m_FactoryFunction = factoryFunction ?? (() => null);
        ActionOnCreate = actionOnCreate;
        ActionOnGet = actionOnGet;
        ActionOnRelease = actionOnRelease;
    }

    public event Action<T>? ActionOnCreate;
    public event Action<T>? ActionOnGet;
    public event Action<T>? ActionOnRelease;

    /// <summary>All that were ever made.</summary>
    public int CountAll { get; private set; }

    public int CountInactive => m_Instances.Count(IsUsable);

    public int CountActive => CountAll - CountInactive;

    /// <summary>Makes one and puts it into the pool.</summary>
    public void Create()
    {
        if (m_FactoryFunction() is not { } instance)
            return;
        m_Instances.Push(instance);
        CountAll++;
        ActionOnCreate?.Invoke(instance);
    }

    /// <summary>None when the pool is empty and its maker gives nothing.</summary>
    public T? Get()
    {
        while (m_Instances.TryPeek(out var next) && !IsUsable(next))
            m_Instances.Pop();
        if (m_Instances.Count == 0)
            Create();
        if (m_Instances.TryPop(out var instance))
            ActionOnGet?.Invoke(instance);
        return instance;
    }

    public T[] Get(int count) => [.. Enumerable.Range(0, count).Select(_ => Get()).OfType<T>()];

    public void Release(T? instance)
    {
        if (instance is null || !IsUsable(instance))
            return;
        if (m_Instances.TryPeek(out var last) && ReferenceEquals(last, instance))
            throw new InvalidOperationException("Attempted to release an object that is already released to Pool.");
        ActionOnRelease?.Invoke(instance);
        m_Instances.Push(instance);
    }

    public void Release(IEnumerable<T?> instances)
    {
        foreach (var instance in instances)
            Release(instance);
    }

    /// <summary>Afterwards at least that many lie ready.</summary>
    public void Fill(int count) => Release(Get(count));

    /// <summary>Forgets what lies ready.</summary>
    public void Clear() => m_Instances.Clear();

    private static bool IsUsable(T instance) => instance is not EngineObject thing || thing.Exists();
}
