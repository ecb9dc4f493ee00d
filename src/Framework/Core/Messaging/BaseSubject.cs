namespace Framework;

public interface ISubject
{
    void RegisterObserver(IObserver observer);
    void UnregisterObserver(IObserver observer);
    void NotifyObservers(object? args = null);
}

public interface IObserver
{
    void OnNotify(ISubject subject, object? args);
}

/// <summary>What a subject tells under a name.</summary>
public readonly record struct sNotification(string Key, params object?[] args);

/// <summary>Keeps the observers of a subject: its owner, or itself when it has none.</summary>
public class BaseSubject : ISubject
{
    private readonly ISubject m_Subject;
    private readonly List<IObserver> m_ObserverList = [];

    public BaseSubject() => m_Subject = this;

    public BaseSubject(ISubject subject) => m_Subject = subject;

    public virtual void RegisterObserver(IObserver observer)
    {
        if (!m_ObserverList.Contains(observer))
            m_ObserverList.Add(observer);
    }

    public virtual void UnregisterObserver(IObserver observer) => m_ObserverList.Remove(observer);

    /// <summary>
    /// Reads the list as it changes: who is registered meanwhile is told too, and who removes itself makes
    /// the next one miss this notification.
    /// </summary>
    public virtual void NotifyObservers(object? args = null)
    {
        for (int i = 0; i < m_ObserverList.Count; i++)
        {
            var observer = m_ObserverList[i];
            if (observer is EngineObject thing && !thing.Exists())
                m_ObserverList.RemoveAt(i--);
            else
                observer.OnNotify(m_Subject, args);
        }
    }
}
