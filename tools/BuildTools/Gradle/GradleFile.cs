using System.Diagnostics.CodeAnalysis;

namespace BuildTools;

/// <summary>A Gradle build script as a tree of scopes and lines. It is written back indented by tabs, without the empty lines inside scopes.</summary>
public sealed class GradleFile
{
    private List<INode> m_Nodes = [];
    private Dictionary<string, INode> m_Scopes = [];

    /// <summary>A scope of the outermost level. Setting one appends it: an earlier one of that name is still written.</summary>
    [DisallowNull]
    public INode? this[string name]
    {
        get => m_Scopes.GetValueOrDefault(name);
        set
        {
            m_Scopes[name] = value ?? throw new ArgumentNullException(nameof(value));
            m_Nodes.Add(value);
        }
    }

    /// <inheritdoc cref="Parse"/>
    public void Read(string filePath)
        => Parse(File.Exists(filePath) ? File.ReadAllText(filePath) : throw new FileNotFoundException($"There is no build script '{filePath}'.", filePath));

    /// <exception cref="FormatException">Its braces don't pair. What was read before stays.</exception>
    public void Parse(string content)
    {
        ArgumentNullException.ThrowIfNull(content);
        m_Nodes = new GradleReader(content).Read();
        m_Scopes = [];
        foreach (var scope in m_Nodes.OfType<ScopeNode>())
            m_Scopes[scope.Name] = scope;
    }

    public void Write(string filePath) => SafeFile.Write(filePath, ToString());

    public override string ToString() => string.Concat(ScopeNode.LinesOf(m_Nodes)).Trim('\n');

    /// <param name="path">Names between dots, as in "android.defaultConfig".</param>
    /// <exception cref="KeyNotFoundException">The first name is missing; for a later one the answer is none.</exception>
    public INode? GetNodeByPath(string path)
    {
        ArgumentException.ThrowIfNullOrEmpty(path);
        string[] names = path.Split('.');
        return names.Skip(1).Aggregate((INode?)m_Scopes[names[0]], (node, name) => node?[name]);
    }

    /// <summary>Replaces the scope's lines for that key, or appends one. Nothing happens when the path leads to no scope.</summary>
    public void SetValueForKey(string scope, string key, string value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        ArgumentException.ThrowIfNullOrEmpty(value);
        if (GetNodeByPath(scope) is not ScopeNode node)
            return;
        var lines = node.ChildNodes.OfType<TextNode>().Where(line => !line.IsRest && BeginsWithWord(line.Value.TrimStart(), key)).ToList();
        if (lines.Count == 0)
            node.AppendText($"{key} {value}");
        foreach (var line in lines)
        {
            node.RemoveRest(line);
            line.Value = $"{key} {value}";
        }
    }

    // "version" is neither "versionCode" nor "version.major"
    private static bool BeginsWithWord(string line, string word)
        => line.StartsWith(word, StringComparison.Ordinal) && line.ElementAtOrDefault(word.Length) is var next && !char.IsLetterOrDigit(next) && next is not ('_' or '.' or '$');
}
