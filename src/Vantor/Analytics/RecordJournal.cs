namespace Vantor;

/// <summary>The records that no server has confirmed yet. It gives each its number and session, and keeps the file in step.</summary>
internal sealed class RecordJournal
{
    private const int MOST_RECORDS = 1000;
    private const float SECONDS_UNTIL_WRITTEN = 0.5f;

    private static readonly TimeSpan s_SessionGap = TimeSpan.FromMinutes(5);

    private readonly RecordFile m_File;
    private readonly bool m_TracksSessions;
    private readonly Queue<AnalyticsRecord> m_Records = [];
    private readonly List<AnalyticsRecord> m_Early = [];
    private readonly DateTime m_Start = Time.UtcNow;
    private Task<RecordFile.Content>? m_Reading;
    private RecordMarks m_Marks;
    private bool m_IsAway;
    private float? m_ChangedSince;

    public RecordJournal(string path, bool tracksSessions)
    {
        m_File = new RecordFile(path);
        m_TracksSessions = tracksSessions;
        m_Reading = m_File.Read();
    }

    /// <summary>It will never reach the server.</summary>
    public event Action<AnalyticsRecord>? Lost;

    /// <summary>Oldest first. None until the file has been read.</summary>
    public IReadOnlyCollection<AnalyticsRecord> Records => m_Records;

    public bool HasReadFile => m_Reading == null;

    public string Alias => m_Marks.Alias;

    public void Add(AnalyticsRecord record)
    {
        // its number must follow those in the file
        if (!HasReadFile)
            m_Early.Add(record);
        else
            Enqueue(record with { Number = NextNumber(), Session = m_Marks.Session });
    }

    /// <summary>Removes all up to that number.</summary>
    public void Remove(long lastNumber, bool hasArrived)
    {
        while (m_Records.TryPeek(out var oldest) && oldest.Number <= lastNumber)
        {
            m_Records.Dequeue();
            if (!hasArrived)
                Lost?.Invoke(oldest);
        }
        m_ChangedSince ??= Time.RealTime;
    }

    /// <summary>Once a frame.</summary>
    public void Step()
    {
        if (m_Reading is { IsCompleted: true })
            TakeOver();
        if (Time.RealTime - m_ChangedSince >= SECONDS_UNTIL_WRITTEN)
            Write();
    }

    /// <summary>No frame may come any more. Done when all is on the disk.</summary>
    public Task Leave()
    {
        TakeOver();
        var writing = Write();
        m_IsAway = true;
        return writing;
    }

    public void Return()
    {
        if (!m_IsAway)
            return;
        m_IsAway = false;
        RenewSession(Time.UtcNow);
    }

    private void TakeOver()
    {
        if (m_Reading == null)
            return;
        var (marks, records) = m_Reading.Result;
        m_Reading = null;

        // Each run counts on from the clock: should the file be lost, or lag behind after a crash, no number comes twice.
        long lastNumber = Math.Max(marks.LastNumber, records.Length > 0 ? records.Max(record => record.Number) : 0);
        m_Marks = marks with
        {
            Alias = marks.Alias.Length > 0 ? marks.Alias : Guid.NewGuid().ToString("N"),
            LastNumber = Math.Max(lastNumber, Milliseconds(m_Start)),
        };
        foreach (var record in records.OrderBy(record => record.Number))
            Enqueue(record);
        RenewSession(m_Start);
        m_Early.ForEach(Add);
        m_Early.Clear();
    }

    private void RenewSession(DateTime now)
    {
        if (m_Marks.Session != 0 && (now - m_Marks.LastSeen).Duration() < s_SessionGap)
            return;
        if (m_TracksSessions && m_Marks.Session != 0)
            Add(new(RecordKind.Event, AnalyticsClient.SESSION_END, [], m_Marks.LastSeen));
        m_Marks = m_Marks with { Session = Milliseconds(now) };
        if (m_TracksSessions)
            Add(new(RecordKind.Event, AnalyticsClient.SESSION_START, [], now));
    }

    private long NextNumber() => (m_Marks = m_Marks with { LastNumber = m_Marks.LastNumber + 1 }).LastNumber;

    private void Enqueue(AnalyticsRecord record)
    {
        m_Records.Enqueue(record);
        if (m_Records.Count > MOST_RECORDS)
            Remove(m_Records.Peek().Number, hasArrived: false);
        m_ChangedSince ??= Time.RealTime;
    }

    private Task Write()
    {
        m_ChangedSince = null;
        if (!m_IsAway)
            m_Marks = m_Marks with { LastSeen = Time.UtcNow };
        return m_File.Write(new(m_Marks, [.. m_Records]));
    }

    private static long Milliseconds(DateTime time) => (time - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;
}
