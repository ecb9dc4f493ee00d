using System.Globalization;

namespace Vantor;

/// <summary>
/// Brings events and the user's properties to an operator's server, in batches, and keeps them in a file until that has
/// confirmed them. Without a key and an address it does nothing at all. It knows nothing but what it is told. Every call
/// copies what it is given, returns at once and never throws. Main thread only.
/// </summary>
public sealed partial class AnalyticsClient
{
    public const string SESSION_START = "Session.Start";
    public const string SESSION_END = "Session.End";

    internal const string TAG = "Analytics";

    private static readonly EngineLocal<AnalyticsClient> s_Instance = new(() => new AnalyticsClient());

    /// <summary>What the server has, or will get with the waiting records.</summary>
    private readonly Dictionary<string, string> m_KnownProperties = [];
    private KeyValuePair<string, bool>[] m_TrackingOptions = [];
    private RecordJournal? m_Journal;
    private string m_Key = "";
    private string m_UserId = "";
    private string m_Address = "";
    private bool m_IsCoppaControlEnabled;

    private AnalyticsClient()
    {
    }

    public static AnalyticsClient Instance => s_Instance.Value;

    /// <summary>Where records wait. There is no such file until the client has recorded something.</summary>
    public static string FilePath => Path.Combine(Folders.Data, Folders.ANALYTICS, "records.jsonl");

    /// <summary>Before the first record: whether sessions begin and end with an event.</summary>
    public bool TrackSessionEvents { get; set; }

    /// <summary>Writes what is recorded and sent into the log: names, never values.</summary>
    public bool Logging { get; set; }

    /// <summary>It has begun to record, and has read what earlier runs have left.</summary>
    internal bool IsReady => m_Journal is { HasReadFile: true };

    /// <param name="userId">Empty: the server knows the user by a name that is drawn by lot.</param>
    public void Initialize(string? key, string? userId = "") => (m_Key, m_UserId) = (key ?? "", userId ?? "");

    /// <summary>https, or http to this machine; any other is as none.</summary>
    public void SetServerUrl(string? address)
    {
        bool isAllowed = WebRequest.IsAllowed(address);
        if (!isAllowed && !string.IsNullOrEmpty(address))
            Log.Warning(TAG, "Nothing is recorded: the server's address must be https, or http to this machine.");
        m_Address = isAllowed ? address! : "";
    }

    /// <summary>What the server must not find out by itself. Told with each batch.</summary>
    public void SetTrackingOptions(IReadOnlyDictionary<string, bool>? options) => m_TrackingOptions = [.. options ?? new Dictionary<string, bool>()];

    /// <summary>Each batch says that the user is a child.</summary>
    public void EnableCoppaControl() => m_IsCoppaControlEnabled = true;

    public void LogEvent(string name, IReadOnlyDictionary<string, object?>? properties = null)
    {
        if (!string.IsNullOrEmpty(name))
            Record(RecordKind.Event, name, properties);
    }

    /// <summary>Only those that have changed are recorded, so all may be told again and again.</summary>
    public void SetUserProperties(IReadOnlyDictionary<string, object?>? properties) => Record(RecordKind.Set, "", properties);

    /// <summary>The server keeps the first value that it ever gets.</summary>
    public void SetOnceUserProperty(string property, object? value) => Record(RecordKind.SetOnce, "", [new(property, value)]);

    public void AddUserProperty(string property, double amount) => Record(RecordKind.Add, "", [new(property, amount)]);

    /// <summary>The property is a table of numbers, and each grows by the amount under its name.</summary>
    public void AddUserProperty(string property, IReadOnlyDictionary<string, object?>? amounts) => Record(RecordKind.Add, property, amounts);

    /// <summary>The property is a list, and the values become its last entry.</summary>
    public void AppendUserProperty(string property, IReadOnlyDictionary<string, object?>? values) => Record(RecordKind.Append, property, values);

    private void Record(RecordKind kind, string? name, IEnumerable<KeyValuePair<string, object?>>? values)
    {
        if (m_Key.Length == 0 || m_Address.Length == 0)
            return;
        try
        {
            var record = new AnalyticsRecord(kind, name ?? "", Copy(values ?? [], onlyChanged: kind == RecordKind.Set), Time.UtcNow);
            if (kind != RecordKind.Event && record.Values.Length == 0)
                return;
            NoteProperties(record);
            (m_Journal ??= Open()).Add(record);
            if (Logging)
                Log.Info(TAG, $"{kind}: {(record.Name.Length > 0 ? record.Name : string.Join(", ", record.Values.Select(value => value.Key)))}");

            // no frame comes that would write it
            if (IsAway)
                m_Journal.Leave();
        }
        catch (Exception e)
        {
            // whatever it was: it must not end the press of a button
            Log.Exception(TAG, e);
        }
    }

    private KeyValuePair<string, string>[] Copy(IEnumerable<KeyValuePair<string, object?>> values, bool onlyChanged)
    {
        List<KeyValuePair<string, string>>? copy = null;
        foreach (var (key, value) in values)
        {
            string text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
            if (!string.IsNullOrEmpty(key) && !(onlyChanged && m_KnownProperties.GetValueOrDefault(key) == text))
                (copy ??= []).Add(new(key, text));
        }
        return copy?.ToArray() ?? [];
    }

    private void NoteProperties(AnalyticsRecord record)
    {
        if (record.Kind == RecordKind.Set)
        {
            foreach (var (key, value) in record.Values)
                m_KnownProperties[key] = value;
        }
        else if (record.Kind != RecordKind.Event)
            ForgetProperties(record);
    }

    /// <summary>The next time that they are set, they are recorded again.</summary>
    private void ForgetProperties(AnalyticsRecord record)
    {
        if (record.Kind == RecordKind.Event)
            return;
        if (record.Name.Length > 0)
            m_KnownProperties.Remove(record.Name);
        else
            Array.ForEach(record.Values, value => m_KnownProperties.Remove(value.Key));
    }
}
