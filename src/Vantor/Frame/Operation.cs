namespace Vantor;

/// <summary>Something that takes a while. A routine that yields it goes on when it is done.</summary>
public abstract class Operation
{
    private Action? m_Completed;

    public bool IsDone { get; private set; }

    /// <summary>Raised once on the main thread; at once when it is done already.</summary>
    public event Action Completed
    {
        add
        {
            if (IsDone)
                value();
            else
                m_Completed += value;
        }
        remove => m_Completed -= value;
    }

    private protected void Complete()
    {
        if (IsDone)
            return;
        IsDone = true;
        var completed = m_Completed;
        m_Completed = null;
        completed.Tell();
    }
}

/// <summary>An operation that its owner ends.</summary>
public sealed class PendingOperation : Operation
{
    public void Finish() => Complete();
}
