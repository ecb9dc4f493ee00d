namespace Framework;

/// <summary>Calls that wait for a frame or for some seconds of game time.</summary>
public static class DelayCall
{
    public const int DEFAULT_QUEUE_SIZE = 5;

    private static readonly EngineLocal<Calls> s_Calls = new(() => new Calls());

    public delegate void DelayedDelegate();

    /// <summary>Runs the callback with the runner's step of the next frame, or of the one after it when this frame's is over.</summary>
    public static void ByOneFrame(DelayedDelegate callback) => s_Calls.Value.Add(callback);

    /// <summary>Answers a number by which the call can be cancelled.</summary>
    /// <param name="length">Seconds of scaled time.</param>
    /// <param name="callback">What is called.</param>
    /// <param name="tag">A name by which several calls can be cancelled together.</param>
    public static int BySeconds(float length, DelayedDelegate callback, string tag = "") => s_Calls.Value.Add(length, callback, tag);

    /// <summary>False when no such call is waiting.</summary>
    public static bool CancelWithID(int callID) => s_Calls.Value.Cancel(call => call.ID == callID);

    /// <summary>False when no such call is waiting.</summary>
    public static bool CancelWithTag(string? callTag) => !string.IsNullOrEmpty(callTag) && s_Calls.Value.Cancel(call => call.Tag == callTag);

    /// <summary>Listens to the runner only while something waits.</summary>
    private sealed class Calls
    {
        private readonly List<TimeDelayedCall> m_TimeDelayedCalls = new(DEFAULT_QUEUE_SIZE);
        private List<DelayedDelegate> m_QueuedDelayedInvoke = [];
        private List<DelayedDelegate> m_DelayedInvoke = [];
        private bool m_DelayedSubscribed;
        private bool m_TimedCallsUpdateSubscribed;
        private ushort m_NextID;

        public void Add(DelayedDelegate callback)
        {
            m_QueuedDelayedInvoke.Add(callback);
            if (m_DelayedSubscribed)
                return;
            m_DelayedSubscribed = true;
            UpdateRunner.UpdateCallback += InvokeDelayedCalls;
        }

        public int Add(float seconds, DelayedDelegate callback, string tag)
        {
            // 0 is no number: it stands for "no call" with those who keep one
            if (++m_NextID == 0)
                m_NextID = 1;

            var call = m_TimeDelayedCalls.Find(c => c.IsComplete);
            if (call is null)
                m_TimeDelayedCalls.Add(call = new TimeDelayedCall());
            call.Start(m_NextID, seconds, callback, tag);

            if (!m_TimedCallsUpdateSubscribed)
            {
                m_TimedCallsUpdateSubscribed = true;
                UpdateRunner.UpdateCallback += TimedCallsUpdate;
            }
            return call.ID;
        }

        public bool Cancel(Predicate<TimeDelayedCall> isMeant)
        {
            bool isFound = false;
            foreach (var call in m_TimeDelayedCalls)
            {
                if (call.IsComplete || !isMeant(call))
                    continue;
                call.Cancel();
                isFound = true;
            }
            return isFound;
        }

        private void InvokeDelayedCalls()
        {
            foreach (var callback in m_DelayedInvoke)
                InvokeCallback(callback);
            m_DelayedInvoke.Clear();

            (m_DelayedInvoke, m_QueuedDelayedInvoke) = (m_QueuedDelayedInvoke, m_DelayedInvoke);
            if (m_DelayedInvoke.Count > 0)
                return;
            m_DelayedSubscribed = false;
            UpdateRunner.UpdateCallback -= InvokeDelayedCalls;
        }

        private static void InvokeCallback(DelayedDelegate callback)
        {
            try
            {
                callback();
            }
            catch (Exception) when (callback.Target is EngineObject target && !target.Exists())
            {
                Dekorvo.LogError($"The Vantor Object assigned to the callback'{callback.Method.DeclaringType?.Name}:{callback.Method.Name}' "
                    + "Delayed call has been destroyed. Make sure you cancel any requests that you don't need before cleaning up");
            }
            catch (Exception e)
            {
                Dekorvo.LogException(e);
            }
        }

        private void TimedCallsUpdate()
        {
            bool isWaiting = false;
            for (int i = 0; i < m_TimeDelayedCalls.Count; i++)
            {
                if (m_TimeDelayedCalls[i].IsComplete)
                    continue;
                isWaiting = true;
                m_TimeDelayedCalls[i].Tick(Time.Delta);
            }
            if (isWaiting)
                return;
            m_TimedCallsUpdateSubscribed = false;
            UpdateRunner.UpdateCallback -= TimedCallsUpdate;
        }
    }

    /// <summary>Used again for another call once this one is complete.</summary>
    private sealed class TimeDelayedCall
    {
        private float m_SecondsRemaining;
        private DelayedDelegate? m_Callback;

        public bool IsComplete { get; private set; }
        public int ID { get; private set; }
        public string Tag { get; private set; } = "";

        public void Start(int id, float seconds, DelayedDelegate callback, string tag)
        {
            ID = id;
            Tag = tag;
            IsComplete = false;
            m_SecondsRemaining = seconds;
            m_Callback = callback;
        }

        public void Cancel()
        {
            IsComplete = true;
            m_Callback = null;
        }

        public void Tick(float delta)
        {
            m_SecondsRemaining -= delta;
            if (m_SecondsRemaining > 0f || m_Callback is not { } callback)
                return;
            int id = ID;
            try
            {
                callback();
            }
            catch (Exception e)
            {
                Dekorvo.LogError($"Unable to invoke delayed call '{callback.Method.Name}' as an exception was thrown");
                Dekorvo.LogException(e);
            }

            // one that its own callback has cancelled may stand for another call by now
            if (ID == id)
                Cancel();
        }
    }
}
