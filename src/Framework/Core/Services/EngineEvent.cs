namespace Framework;

/// <summary>The handlers of a class-wide event. They belong to the running engine and may come and go on any thread.</summary>
public sealed class EngineEvent<T> where T : Delegate
{
    private readonly EngineLocal<Box> m_Box = new(() => new Box());

    /// <summary>As they stand now; who is added later isn't in it.</summary>
    public T? Handlers => m_Box.Value.Handlers;

    public void Add(T? handler)
    {
        var box = m_Box.Value;
        lock (box)
            box.Handlers = (T?)Delegate.Combine(box.Handlers, handler);
    }

    /// <inheritdoc cref="Callbacks.AddOnce"/>
    public void AddOnce(T? handler)
    {
        var box = m_Box.Value;
        lock (box)
        {
            // other threads must never see it half done
            var handlers = box.Handlers;
            Callbacks.AddOnce(ref handlers, handler);
            box.Handlers = handlers;
        }
    }

    public void Remove(T? handler)
    {
        var box = m_Box.Value;
        lock (box)
            box.Handlers = (T?)Delegate.Remove(box.Handlers, handler);
    }

    public void Clear()
    {
        var box = m_Box.Value;
        lock (box)
            box.Handlers = null;
    }

    private sealed class Box
    {
        public volatile T? Handlers;
    }
}
