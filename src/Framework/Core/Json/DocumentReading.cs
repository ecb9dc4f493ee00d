using System.Collections;
using System.Globalization;

namespace KorvoStudios.JsonUtilities;

/// <summary>
/// Watches how a document is read. Its tables note which members they are asked for: all others an operator has written in vain. So
/// nobody has to keep a list of the names that the code knows.
/// </summary>
internal sealed class DocumentReading : IDisposable
{
    private readonly List<Table> m_Tables = [];
    private readonly List<string> m_Faults = [];
    private readonly IReadOnlyCollection<string> m_CommonMembers;

    /// <param name="commonMembers">What any document may have at its root.</param>
    public DocumentReading(JSONFile document, IReadOnlyCollection<string> commonMembers)
    {
        m_CommonMembers = commonMembers;
        document.Values = Watch(document.Values, "");
    }

    private Table Root => m_Tables[0];

    /// <summary>The tables stay in the document, but note nothing more.</summary>
    public void Dispose() => m_Tables.ForEach(table => table.StopWatching());

    /// <summary>
    /// Members that nobody has asked for, and values of the wrong kind. Any member is right in a table that was gone through as a whole,
    /// since its names are free, and in one that nobody has opened, since it may be read later.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        foreach (var table in m_Tables)
        {
            var judge = table.IsOverride ? Root : table;
            var missed = judge.Asked.Except(judge == Root ? m_CommonMembers : []).ToList();
            if (judge.IsReadWhole || missed.Count == 0)
                continue;
            missed.RemoveAll(name => judge.Has(name) || table.Has(name));
            string hint = missed.Count == 0 ? "" : $" Not found there: {string.Join(", ", missed.Order(StringComparer.Ordinal).Select(name => $"\"{name}\""))}.";
            foreach (string name in table.WrittenNames.Except(judge.Asked).Except(table == Root ? m_CommonMembers : [JSONFile.HASH_KEY]))
                m_Faults.Add($"Nothing reads \"{table.PathOf(name)}\".{hint}");
        }
        return m_Faults;
    }

    /// <summary>Notes that the member is of another kind than the one that is read. Does nothing for a table that isn't watched.</summary>
    public static void NoteWrongKind(Hashtable table, object key, Type kind)
        => Note(table, key, path => $"{Demand(path, kind)} What {(kind.IsGenericType ? "else " : "")}stands there is left out.");

    /// <inheritdoc cref="NoteWrongKind"/>
    /// <param name="fault">Gets where in the document the member stands.</param>
    public static void Note(Hashtable table, object key, Func<string, string> fault)
    {
        if (table is Table { Reading: { } reading } watched)
            reading.m_Faults.Add(fault(watched.PathOf(key)));
    }

    /// <summary>What the operator is told of a failed conversion, whose own message may quote the value. None for a table that isn't watched.</summary>
    public static InvalidDataException? Explain(Exception e, Hashtable table, object key, Type kind)
    {
        bool isConversion = e is InvalidCastException or FormatException or OverflowException or IndexOutOfRangeException or NullReferenceException;
        if (!isConversion || table is not Table { Reading: not null } watched)
            return null;

        BreakOff(table);
        return new InvalidDataException(Demand(watched.PathOf(key), kind));
    }

    /// <summary>The reading of this table has ended at a fault. What nobody has asked for until then is no mistake.</summary>
    public static void BreakOff(Hashtable table)
    {
        if (table is Table watched)
            watched.IsReadWhole = true;
    }

    /// <summary>The table holds values that take the place of the root's, and may be named like those.</summary>
    public static void NoteOverrides(Hashtable table)
    {
        if (table is Table watched)
            watched.IsOverride = true;
    }

    /// <summary>The member's name as the document spells it, in whatever letter case; none when it has none.</summary>
    public static string? FindName(Hashtable table, string name)
    {
        var names = (table as Table)?.Names ?? table.Keys.Cast<string>();
        return names.Where(written => written.Equals(name, StringComparison.OrdinalIgnoreCase)).MaxBy(written => written == name);
    }

    /// <summary>Times and versions stand there as texts. Null passes for any other kind.</summary>
    public static bool IsOfKind(object? value, Type kind) => kind switch
    {
        _ when kind == typeof(DateTime) => ParseTime(value) != null,
        _ when kind == typeof(Version) => ParseVersion(value) != null,
        { IsGenericType: true } => value is null || (value is ArrayList list && list.Cast<object?>().All(kind.GenericTypeArguments[0].IsInstanceOfType)),
        _ => value is null || kind.IsInstanceOfType(value),
    };

    /// <summary>None for what is no time in UTC.</summary>
    public static DateTime? ParseTime(object? value)
        => DateTime.TryParseExact(value as string, "MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : null;

    /// <summary>None for what is no version. "8" is 8.0.0.0.</summary>
    public static Version? ParseVersion(object? value)
        => value is string text && Version.TryParse(text.Contains('.') ? text : text + ".0", out var version)
            ? new(version.Major, version.Minor, System.Math.Max(version.Build, 0), System.Math.Max(version.Revision, 0))
            : null;

    private Table Watch(Hashtable table, string path)
    {
        var watched = new Table(path);
        m_Tables.Add(watched);
        foreach (DictionaryEntry member in table)
            watched[member.Key] = WatchWithin(member.Value, watched, (string)member.Key);
        watched.Reading = this;
        return watched;
    }

    private object? WatchWithin(object? value, Table owner, string name)
    {
        if (value is Hashtable table)
            return Watch(table, owner.PathOf(name));
        for (int i = 0; value is ArrayList list && i < list.Count; i++)
        {
            if (list[i] is Hashtable or ArrayList)
                list[i] = WatchWithin(list[i], owner, $"{name}[{i}]");
        }
        return value;
    }

    private static string Demand(string path, Type kind) => $"\"{path}\" must be {NameOf(kind)}.";

    private static string NameOf(Type kind) => kind switch
    {
        _ when kind == typeof(bool) => "true or false",
        _ when kind == typeof(string) => "a text",
        _ when kind == typeof(Hashtable) => "an object",
        _ when kind == typeof(ArrayList) => "a list",
        _ when kind == typeof(int) => "a whole number",
        _ when kind == typeof(DateTime) => "a time in UTC such as \"12/31/2026 23:59:59\"",
        _ when kind == typeof(Version) => "a version such as \"10.2\"",
        _ when kind.IsEnum => "one of " + string.Join(", ", Enum.GetNames(kind)),
        _ when kind.IsGenericType => kind.GenericTypeArguments[0] == typeof(Hashtable) ? "a list of objects" : "a list of texts",
        _ => "a number",
    };

    private sealed class Table(string path) : Hashtable, IEnumerable
    {
        private HashSet<string>? m_Asked;
        private HashSet<string>? m_Replaced;

        /// <summary>None: nobody watches.</summary>
        public DocumentReading? Reading { get; set; }

        /// <summary>Also after the reading was broken off. Either way, nothing shows which members are never read.</summary>
        public bool IsReadWhole { get; set; }

        public bool IsOverride { get; set; }

        public IEnumerable<string> Asked => m_Asked ?? [];

        public IEnumerable<string> Names => base.Keys.Cast<string>();

        /// <summary>Without those that a filter has put there.</summary>
        public IEnumerable<string> WrittenNames => Names.Except(m_Replaced ?? []);

        public override ICollection Keys => Whole(base.Keys);

        public override ICollection Values => Whole(base.Values);

        public override object? this[object key]
        {
            get
            {
                Ask(key);
                return base[key];
            }
            set
            {
                if (Reading != null && key is string name)
                    (m_Replaced ??= []).Add(name);
                base[key] = value;
            }
        }

        public void StopWatching() => (Reading, m_Asked, m_Replaced) = (null, null, null);

        public bool Has(string name) => base.ContainsKey(name);

        public string PathOf(object name)
        {
            string own = m_Replaced?.Contains($"{name}") == true ? $"Overrides.{name}" : $"{name}";
            return path.Length == 0 ? own : $"{path}.{own}";
        }

        public override bool Contains(object key) => ContainsKey(key);

        public override bool ContainsKey(object key)
        {
            Ask(key);
            return base.ContainsKey(key);
        }

        public override IDictionaryEnumerator GetEnumerator() => Whole(base.GetEnumerator());

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        private void Ask(object key)
        {
            if (Reading != null && key is string name)
                (m_Asked ??= []).Add(name);
        }

        private T Whole<T>(T parts)
        {
            IsReadWhole |= Reading != null;
            return parts;
        }
    }
}
