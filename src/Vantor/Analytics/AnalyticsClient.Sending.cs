/*
 * Decides when waiting records are written and sent, and what an answer does to them. Open ties a
 * journal to the engine's events; from then on each frame, and each loss of focus or pause, asks
 * SendWhenDue, which lets Send post one batch at a time. The completed request takes its records
 * out of the journal or leaves them there, and sets the wait and the due time that the next
 * SendWhenDue goes by.
 */
using System.Buffers;
using System.Text.Json;

namespace Vantor;

// when records go to the disk and to the server
public sealed partial class AnalyticsClient
{
    private const int ENOUGH_TO_SEND = 30;
    /// <summary>
    /// With 130 waiting, 100 go first; the 30 left are still enough to send, so they follow without
    /// the usual wait.
    /// </summary>
    private const int MOST_IN_A_BATCH = 100;
    private const float USUAL_WAIT_SECONDS = 30f;
    private const float LONGEST_WAIT_SECONDS = 600f;

    private readonly HashSet<string> m_ToldFaults = [];
    private float m_WaitSeconds = USUAL_WAIT_SECONDS;
    private float m_DueTime;
    private bool m_IsSending;

    private static bool IsAway => Engine.Current.IsPaused || !Engine.Current.HasFocus;

    private RecordJournal Open()
    {
        var journal = new RecordJournal(FilePath, TrackSessionEvents);
        // A record that is lost to overflow or refusal makes the client forget its properties, so
        // setting the same value again is recorded.
        journal.Lost += ForgetProperties;
        m_DueTime = Time.RealTime + m_WaitSeconds;

        // a window that loses its focus stands as still as a game that is paused
        var engine = Engine.Current;
        engine.Paused += _ => OnPresenceChanged(journal);
        engine.Focused += _ => OnPresenceChanged(journal);

        // the end of the program waits for the disk, never for the network
        engine.Ended += () => journal.Leave().Wait();
        engine.FrameEnded += () =>
        {
            // This comes before the count below, as it takes over the file's records once they
            // have been read; until then the journal shows none.
            journal.Step();
            SendWhenDue(journal, isWanted: journal.Records.Count >= ENOUGH_TO_SEND);
        };
        return journal;
    }

    private void OnPresenceChanged(RecordJournal journal)
    {
        if (!IsAway)
        {
            journal.Return();
            return;
        }
        // Leaving comes first: it waits for the file to be read if need be, so the records are
        // there to be sent.
        journal.Leave();
        SendWhenDue(journal, isWanted: true);
    }

    /// <param name="isWanted">There is a reason not to wait. After a failure no reason counts.</param>
    private void SendWhenDue(RecordJournal journal, bool isWanted)
    {
        // Failures double the wait (30, 60, 120, 240, 480, then 600 seconds), and while it differs
        // from the usual one only the clock counts.
        bool isDue = Time.RealTime >= m_DueTime || (isWanted && m_WaitSeconds == USUAL_WAIT_SECONDS);
        if (isDue && !m_IsSending && journal.Records.Count > 0 && Network.Kind != NetworkKind.None && m_Address.Length > 0)
            Send(journal, [.. journal.Records.Take(MOST_IN_A_BATCH)]);
    }

    private void Send(RecordJournal journal, AnalyticsRecord[] batch)
    {
        m_IsSending = true;
        // The alias is drawn when the file is taken over, and no record can be in a batch before
        // that.
        var request = new WebRequest("POST", m_Address, MakeBody(m_UserId.Length > 0 ? m_UserId : journal.Alias, batch));
        request.Headers["Content-Type"] = "application/json";
        request.Completed += () =>
        {
            m_IsSending = false;
            bool hasArrived = request.Status is >= 200 and < 300;
            // Removal goes by number, not by count: an overflow may have dropped some of the batch
            // meanwhile, and a count would then take newer records.
            if (hasArrived || request.IsRefused)
                journal.Remove(batch[^1].Number, hasArrived);
            m_WaitSeconds = hasArrived || request.IsRefused ? USUAL_WAIT_SECONDS : Math.Min(2f * m_WaitSeconds, LONGEST_WAIT_SECONDS);
            m_DueTime = Time.RealTime + m_WaitSeconds;

            // each is told once, and none keeps another from being told
            string? fault = request.IsRefused ? "refuses records, and they are dropped. Does it know the key?"
                : request.HasLostBody ? "redirects in a way that drops the records, so they wait. Name its new address, or redirect with 307 or 308."
                : hasArrived || Network.Kind == NetworkKind.None ? null : "takes no records, so they wait.";
            // A fault that was told before falls through to the plain log line.
            if (fault is not null && m_ToldFaults.Add(fault))
                Log.Warning(TAG, $"{WebRequest.NameOf(request.Address)} {fault} ({request.Error?.TrimEnd('.')})");
            else if (Logging)
                Log.Info(TAG, hasArrived ? $"{batch.Length} records have arrived." : $"No luck (status {request.Status}): again in {m_WaitSeconds} seconds.");
        };
        request.Send();
    }

    private byte[] MakeBody(string user, AnalyticsRecord[] batch)
    {
        var body = new ArrayBufferWriter<byte>();
        using var json = new Utf8JsonWriter(body);
        json.WriteStartObject();
        json.WriteString("key", m_Key);
        json.WriteString("user", user);
        json.WriteBoolean("coppa", m_IsCoppaControlEnabled);
        json.WriteStartObject("tracking");
        foreach (var (option, isSet) in m_TrackingOptions)
            json.WriteBoolean(option, isSet);
        json.WriteEndObject();
        json.WriteStartArray("records");
        foreach (var record in batch)
            record.WriteTo(json);
        json.WriteEndArray();
        json.WriteEndObject();
        // The writer holds text back until it is flushed; without this the body would lack its
        // end.
        json.Flush();
        return body.WrittenSpan.ToArray();
    }
}
