using System.Text.Json;

namespace Vantor;

/// <summary>What one run leaves to the next beside its records.</summary>
/// <param name="Alias">Drawn by lot; stands for a user who has no id.</param>
/// <param name="LastSeen">When the game was last in front of its player.</param>
internal readonly record struct RecordMarks(string Alias, long LastNumber, long Session, DateTime LastSeen);

/// <summary>The client's one file: a line of marks, then a line for each waiting record. The main thread never touches it.</summary>
internal sealed class RecordFile(string path)
{
    private Task m_Writing = Task.CompletedTask;
    private Content? m_Unwritten;
    private bool m_HasComplained;

    public sealed record Content(RecordMarks Marks, AnalyticsRecord[] Records);

    /// <summary>Never fails: what cannot be read is left out.</summary>
    public Task<Content> Read() => Task.Run(ReadNow);

    /// <summary>Done when the content, or a newer one, is on the disk, or the disk has refused.</summary>
    public Task Write(Content content)
    {
        // behind a slow disk only the newest state waits
        if (Interlocked.Exchange(ref m_Unwritten, content) is null)
            m_Writing = m_Writing.ContinueWith(_ => WriteNow(Interlocked.Exchange(ref m_Unwritten, null)!), TaskScheduler.Default);
        return m_Writing;
    }

    private Content ReadNow()
    {
        var marks = new RecordMarks("", 0, 0, default);
        var records = new List<AnalyticsRecord>();
        int damaged = 0;
        foreach (string line in ReadLines())
        {
            try
            {
                using var document = JsonDocument.Parse(line);
                var json = document.RootElement;
                if (json.TryGetProperty("alias", out var alias))
                    marks = new(alias.GetString() ?? "", json.GetProperty("lastNumber").GetInt64(), json.GetProperty("session").GetInt64(), json.GetProperty("lastSeen").GetDateTime());
                else
                    records.Add(AnalyticsRecord.Read(json));
            }
            catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
            {
                damaged++;
            }
        }
        if (damaged > 0)
            Log.Warning(AnalyticsClient.TAG, $"{path} has lines that cannot be read, they are skipped: {damaged}.");
        return new(marks, [.. records]);
    }

    private string[] ReadLines()
    {
        try
        {
            return File.Exists(path) ? File.ReadAllLines(path) : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning(AnalyticsClient.TAG, $"{path} cannot be read, its records are lost: {e.Message}");
            return [];
        }
    }

    private void WriteNow(Content content)
    {
        using var lines = new MemoryStream();
        using var json = new Utf8JsonWriter(lines);
        json.WriteStartObject();
        json.WriteString("alias", content.Marks.Alias);
        json.WriteNumber("lastNumber", content.Marks.LastNumber);
        json.WriteNumber("session", content.Marks.Session);
        json.WriteString("lastSeen", content.Marks.LastSeen);
        json.WriteEndObject();
        EndLine();
        foreach (var record in content.Records)
        {
            record.WriteTo(json);
            EndLine();
        }

        try
        {
            SafeFile.Write(path, lines.GetBuffer().AsSpan(0, (int)lines.Length));
            m_HasComplained = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!m_HasComplained)
                Log.Warning(AnalyticsClient.TAG, $"{path} cannot be written, records wait in memory only: {e.Message}");
            m_HasComplained = true;
        }

        void EndLine()
        {
            json.Flush();
            lines.WriteByte((byte)'\n');
            json.Reset();
        }
    }
}
