using System.Reflection;

namespace Framework;

/// <summary>Its name is that of the methods that handle it.</summary>
public sealed class GameEvent : TypeSafeEnum
{
    public static readonly GameEvent OnGameEventExample1 = new();

    private GameEvent()
    {
    }

    public static implicit operator GameEvent(string value) => CastedImplicitOperator<GameEvent>(value);
}

/// <summary>Tells of an event every registered object's method of the event's name, in the order of registering.</summary>
public static class GameEvents
{
    private static readonly EngineLocal<Dictionary<GameEvent, OnEvent?>> m_Delegates = new(() => []);

    public delegate void OnEvent(object? sender, object?[] arguments);

    public static void Register(GameEvent gameEvent, object? handler)
    {
        if (handler is not null)
            m_Delegates.Value[gameEvent] = m_Delegates.Value.GetValueOrDefault(gameEvent) + FindMethod(gameEvent, handler);
    }

    public static void Unregister(GameEvent gameEvent, object? handler)
    {
        if (handler is not null && m_Delegates.Value.ContainsKey(gameEvent))
            m_Delegates.Value[gameEvent] -= FindMethod(gameEvent, handler);
    }

    public static void Fire(GameEvent gameEvent, object? sender, params object?[] arguments) => m_Delegates.Value.GetValueOrDefault(gameEvent)?.Invoke(sender, arguments);

    private static OnEvent? FindMethod(GameEvent gameEvent, object handler)
    {
        var method = handler.GetType().GetMethod(gameEvent.Value, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [typeof(object), typeof(object[])]);
        if (method is not null && Delegate.CreateDelegate(typeof(OnEvent), handler, method, throwOnBindFailure: false) is OnEvent found)
            return found;
        Dekorvo.LogWarning($"Object {handler} doesn't handle the game event {gameEvent}");
        return null;
    }
}
