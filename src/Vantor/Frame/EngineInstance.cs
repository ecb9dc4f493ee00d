namespace Vantor;

/// <summary>
/// The one object of its class in the running engine. One that has been destroyed counts as none. Declare it as a static
/// readonly field.
/// </summary>
public sealed class EngineInstance<T> where T : EngineObject
{
    private readonly EngineLocal<T?> m_Held = new();

    public T? Current
    {
        get => m_Held.Value is var held && held.Exists() ? held : null;
        set => m_Held.Value = value;
    }

    /// <summary>Makes this the one, unless there is another.</summary>
    public bool TryClaim(T candidate)
    {
        if (Current is { } holder && holder != candidate)
            return false;
        Current = candidate;
        return true;
    }

    /// <summary>For its destruction: forgets it, and answers whether it was the one.</summary>
    public bool Release(T leaving)
    {
        // what is being destroyed no longer exists, so Current has stopped naming it
        if (m_Held.Value != leaving)
            return false;
        m_Held.Value = null;
        return true;
    }
}
