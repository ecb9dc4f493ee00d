/*
 * Links components as subjects and observers. A subject hands registration and notification on to
 * a BaseSubject, while an observer registers itself at its start with the subjects in its authored
 * list and then hears of them through OnNotify. SubjectObserver repeats the observer's half
 * because a class can have only one base class.
 */
namespace Framework;

/// <summary>A component that others observe.</summary>
public abstract class Subject : Component, ISubject
{
    private BaseSubject? m_BaseSubject;

    /// <summary>
    /// Made at the first use, so a subject that is never touched carries none.
    /// </summary>
    private BaseSubject Observers => m_BaseSubject ??= new BaseSubject(this);

    public virtual void RegisterObserver(IObserver observer) => Observers.RegisterObserver(observer);

    public virtual void UnregisterObserver(IObserver observer) => Observers.UnregisterObserver(observer);

    public virtual void NotifyObservers(object? args = null) => Observers.NotifyObservers(args);

    /// <summary>
    /// Goes through the virtual overload, so an override of that one sees enum states too. The
    /// state arrives in OnNotify as an object and has to be unboxed to T.
    /// </summary>
    public void NotifyObservers<T>(T state) where T : struct, Enum => NotifyObservers(Boxed<T>.Of(state));

    protected override void OnDestroy() => m_BaseSubject = null;
}

/// <summary>A component that observes the subjects which its scene names, from its start on.</summary>
public abstract class Observer : Component, IObserver
{
    [Authored] public List<Subject> m_SubjectsList = [];

    public virtual void OnNotify(ISubject subject, object? args)
    {
    }

    protected override void OnStart() => RegisterSubjectsList();

    protected override void OnDestroy() => m_SubjectsList.Clear();

    protected virtual void RegisterSubjectsList() => m_SubjectsList.RegisterWithAll(this);
}

/// <summary>A component that is observed and observes others.</summary>
public abstract class SubjectObserver : Subject, IObserver
{
    [Authored] public List<Subject> m_SubjectsList = [];

    public virtual void OnNotify(ISubject subject, object? args)
    {
    }

    protected override void OnStart() => RegisterSubjectsList();

    protected override void OnDestroy()
    {
        // Drops the BaseSubject; an override that leaves this call out would keep it.
        base.OnDestroy();
        m_SubjectsList.Clear();
    }

    protected virtual void RegisterSubjectsList() => m_SubjectsList.RegisterWithAll(this);
}

internal static class SubjectLists
{
    public static void RegisterWithAll(this IEnumerable<Subject> subjects, IObserver observer)
    {
        foreach (var subject in subjects)
        {
            // An authored entry may be empty or destroyed by now; skipping it lets the rest still
            // register.
            if (subject.Exists())
                subject.RegisterObserver(observer);
        }
    }
}
