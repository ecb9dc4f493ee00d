namespace KorvoStudios;

public interface IMessageHandler
{
    void HandleMessage(int msg, object? param);
}

/// <summary>One registration. Two are equal when they hold the same object with the same priority.</summary>
public sealed class MessageHandler(IMessageHandler handler, int priority)
{
    public IMessageHandler Handler => handler;

    public int Priority => priority;

    /// <summary>It was removed during a delivery, and goes when that is over.</summary>
    public bool IsToBeDeleted { get; internal set; }

    /// <summary>The higher priority comes first.</summary>
    public static int Compare(MessageHandler a, MessageHandler b) => b.Priority.CompareTo(a.Priority);

    public override bool Equals(object? other) => other is MessageHandler that && that.Handler == handler && that.Priority == priority;

    public override int GetHashCode() => handler.GetHashCode() ^ priority;
}

/// <summary>
/// Carries messages between parts of the game that don't know each other. Handlers are called at once, those of
/// higher priority first. Who comes or goes during a delivery counts from its end on. A handler that is a component goes
/// by itself when it is destroyed.
/// </summary>
public sealed class GameMessaging
{
    private static readonly EngineLocal<GameMessaging> s_Instance = new(() => new GameMessaging());

    private readonly Dictionary<int, List<MessageHandler>> m_MessageHandlers = [];
    private readonly List<(int Msg, MessageHandler Handler)> m_MessageHandlersToBeAdded = [];

    // a handler may send too: lists change only when the outermost delivery is over
    private int m_Deliveries;
    private bool m_HasRemovals;

    public static GameMessaging Instance => s_Instance.Value;

    public void AddHandler(IMessageHandler handler, int msg, int priority = 0)
    {
        if (handler is Component component)
            component.Ending += Forget;
        if (m_Deliveries > 0)
        {
            m_MessageHandlersToBeAdded.Add((msg, new MessageHandler(handler, priority)));
            return;
        }

        if (!m_MessageHandlers.TryGetValue(msg, out var handlers))
            m_MessageHandlers.Add(msg, handlers = []);
        if (handlers.Exists(h => h.Handler == handler))
        {
            Dekorvo.LogWarning("Handler Already registered to this message!!!");
            return;
        }
        var added = new MessageHandler(handler, priority);
        int place = handlers.FindIndex(h => MessageHandler.Compare(added, h) < 0);
        handlers.Insert(place < 0 ? handlers.Count : place, added);
    }

    public void AddHandler(IMessageHandler handler, int[] messages)
    {
        foreach (int msg in messages)
            AddHandler(handler, msg);
    }

    public void RemoveHandler(IMessageHandler handler, int msg)
    {
        int taken = m_MessageHandlersToBeAdded.RemoveAll(added => added.Msg == msg && added.Handler.Handler == handler);
        var handlers = m_MessageHandlers.GetValueOrDefault(msg);
        var present = handlers?.Find(h => h.Handler == handler && !h.IsToBeDeleted);
        if (present is null)
        {
            if (taken == 0)
                Dekorvo.LogWarning("Handler Already removed for this message!!!");
            return;
        }

        present.IsToBeDeleted = m_HasRemovals = true;
        if (m_Deliveries == 0)
            DropRemoved();
    }

    public void RemoveHandler(IMessageHandler handler, int[] messages)
    {
        foreach (int msg in messages)
            RemoveHandler(handler, msg);
    }

    public void SendMessage(int msg, object? param = null)
    {
        m_Deliveries++;
        try
        {
            if (!m_MessageHandlers.TryGetValue(msg, out var handlers))
                return;
            foreach (var handler in handlers)
            {
                if (!handler.IsToBeDeleted)
                    handler.Handler.HandleMessage(msg, param);
            }
        }
        finally
        {
            if (--m_Deliveries == 0)
                ApplyChanges();
        }
    }

    private void Forget(Component ending)
    {
        m_MessageHandlersToBeAdded.RemoveAll(added => added.Handler.Handler == ending);
        foreach (var present in m_MessageHandlers.Values.SelectMany(handlers => handlers).Where(h => h.Handler == ending))
            present.IsToBeDeleted = m_HasRemovals = true;
        if (m_Deliveries == 0)
            DropRemoved();
    }

    private void ApplyChanges()
    {
        if (m_HasRemovals)
            DropRemoved();
        foreach (var (msg, handler) in m_MessageHandlersToBeAdded)
            AddHandler(handler.Handler, msg, handler.Priority);
        m_MessageHandlersToBeAdded.Clear();
    }

    private void DropRemoved()
    {
        m_HasRemovals = false;
        foreach (var (msg, handlers) in m_MessageHandlers)
        {
            handlers.RemoveAll(h => h.IsToBeDeleted);
            if (handlers.Count == 0)
                m_MessageHandlers.Remove(msg);
        }
    }
}
