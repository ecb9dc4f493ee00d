namespace Framework;

/// <summary>A countdown that its owner moves on once a frame.</summary>
public class Timer(float time = 0f, bool useUnscaledTime = false)
{
    /// <summary>At zero.</summary>
    public OnDone? m_OnDone;

    /// <summary>At zero, after <see cref="m_OnDone"/>.</summary>
    public OnTimerDone? m_OnTimerDone;

    /// <summary>On every step that doesn't reach zero.</summary>
    public OnUpdate? m_OnUpdate;

    public delegate void OnDone();

    public delegate void OnTimerDone(Timer timer);

    public delegate void OnUpdate();

    public bool IsStarted { get; private set; }
    public bool IsPaused { get; private set; }
    public bool IsDone { get; private set; }

    /// <summary>Stands still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    /// <summary>The full length. A new one counts from the next start.</summary>
    public float StartTime { get; set; } = time;

    public float TimeLeft { get; private set; } = time;

    /// <summary>By how much the last step went past zero.</summary>
    public float DoneTimeOver { get; private set; }

    public float TimeSpent => StartTime - TimeLeft;

    /// <summary>0 at the start, 1 at the end.</summary>
    public float Ratio => StartTime == 0f ? 1f : Math.Clamp(1f - TimeLeft / StartTime, 0f, 1f);

    protected virtual float DeltaTime => useUnscaledTime ? Time.UnscaledDelta : Time.Delta;

    public void Start(float time)
    {
        StartTime = time;
        Start();
    }

    public void Start()
    {
        Reset();
        IsStarted = true;
    }

    public void Restart() => Start();

    public void Stop()
    {
        IsStarted = IsDone = false;
        TimeLeft = StartTime;
    }

    public void Pause() => IsPaused = true;

    /// <summary>Starts the timer when it doesn't run.</summary>
    public void Resume()
    {
        IsPaused = false;
        if (!IsStarted)
            Start();
    }

    public void Reset()
    {
        Stop();
        IsPaused = false;
        DoneTimeOver = 0f;
    }

    public void Update()
    {
        if (!IsStarted || IsPaused || (IsHandlingPauseManager && PauseManager.Instance.IsPaused))
            return;

        TimeLeft -= DeltaTime;
        if (TimeLeft > 0f)
        {
            m_OnUpdate?.Invoke();
            return;
        }

        // done before anybody is told: a callback may start it again
        DoneTimeOver = -TimeLeft;
        TimeLeft = 0f;
        IsStarted = false;
        IsDone = true;
        m_OnDone?.Invoke();
        m_OnTimerDone?.Invoke(this);
    }
}
