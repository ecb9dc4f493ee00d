using System.Collections;

namespace Framework;

/// <summary>A routine that can be stopped from outside and, when pausable, waits while the game is paused.</summary>
public sealed class StoppableCoroutine : IEnumerator, IDisposable
{
    private readonly IEnumerator m_Enumerator;
    private readonly bool m_IsPausable;
    private bool m_Stop;
    private bool m_IsWaiting;

    /// <summary>Starts at once.</summary>
    public StoppableCoroutine(Component behaviour, IEnumerator enumerator, bool isPausable = true)
    {
        m_Enumerator = enumerator;
        m_IsPausable = isPausable;
        behaviour.StartRoutine(this);
    }

    /// <summary>A paused routine looks again in the next frame.</summary>
    public object? Current => m_IsWaiting ? null : m_Enumerator.Current;

    /// <summary>It ends, and cleans up, at its next step.</summary>
    public void Stop() => m_Stop = true;

    public bool MoveNext()
    {
        if (m_Stop)
        {
            Dispose();
            return false;
        }
        m_IsWaiting = m_IsPausable && PauseManager.Instance.IsPaused;
        return m_IsWaiting || m_Enumerator.MoveNext();
    }

    public void Reset() => m_Enumerator.Reset();

    public void Dispose() => (m_Enumerator as IDisposable)?.Dispose();
}
