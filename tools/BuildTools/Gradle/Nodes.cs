namespace BuildTools;

/// <summary>A piece of a build script.</summary>
public interface INode
{
    /// <summary>Each ends with a newline.</summary>
    IReadOnlyList<string> Lines { get; }

    /// <summary>None when it has no such child.</summary>
    INode? this[string name] { get; }
}

/// <summary>One line. A quoted text or a comment that runs over several counts as one, so that indenting never changes it.</summary>
public sealed class TextNode : INode
{
    public TextNode(string value) => Value = value;

    public string Value
    {
        get;
        set => field = (value ?? throw new ArgumentNullException(nameof(value))).Trim('\n') + "\n";
    }

    /// <summary>It belongs to the statement that began in a line before.</summary>
    internal bool IsRest { get; init; }

    public IReadOnlyList<string> Lines => [Value];

    public INode? this[string name] => null;
}

/// <summary>A name, and what stands between its braces.</summary>
public sealed class ScopeNode(string name) : INode
{
    public string Name { get; } = name ?? throw new ArgumentNullException(nameof(name));

    public List<INode> ChildNodes { get; } = [];

    /// <summary>The sibling whose code goes on behind the closing brace, and the white space before it.</summary>
    internal (INode Node, string Gap)? Sequel { get; set; }

    public IReadOnlyList<string> Lines =>
    [
        (Name + " {\n").TrimStart(' '),
        .. LinesOf(ChildNodes).Select(line => StringUtility.IsNullOrWhiteSpace(line) ? "\n" : StringUtility.GetIndent(1) + line),
        "}\n",
    ];

    public INode? this[string name] => GetChildNodeByName(ChildNodes, name);

    /// <summary>The first scope of exactly that name, or line that begins with it.</summary>
    public static INode? GetChildNodeByName(IEnumerable<INode> nodes, string name) => nodes.FirstOrDefault(node => IsNamed(node, name));

    public void AppendText(string? line)
    {
        if (!string.IsNullOrEmpty(line))
            ChildNodes.Add(new TextNode(line));
    }

    public void AppendNode(INode? node)
    {
        if (node != null)
            ChildNodes.Add(node);
    }

    /// <summary>Every scope of exactly that name, and every line that begins with it.</summary>
    public void RemoveNode(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return;
        foreach (var node in ChildNodes.FindAll(node => IsNamed(node, name)))
        {
            RemoveRest(node);
            ChildNodes.Remove(node);
        }
    }

    /// <summary>The further lines of a statement that runs over several.</summary>
    internal void RemoveRest(INode node)
    {
        for (int next = ChildNodes.IndexOf(node) + 1; next < ChildNodes.Count && ChildNodes[next] is TextNode { IsRest: true };)
            ChildNodes.RemoveAt(next);
    }

    /// <summary>A sequel stays on its brace's line: on one of its own it would be another statement, or none.</summary>
    internal static List<string> LinesOf(IEnumerable<INode> siblings)
    {
        var lines = new List<string>();
        (INode Node, string Gap)? sequel = null;
        foreach (var node in siblings)
        {
            var own = node.Lines;
            if (sequel?.Node == node)
            {
                lines[^1] = "}" + sequel.Value.Gap + own[0];
                lines.AddRange(own.Skip(1));
            }
            else
                lines.AddRange(own);
            sequel = (node as ScopeNode)?.Sequel;
        }
        return lines;
    }

    private static bool IsNamed(INode node, string name)
        => (node is ScopeNode scope && scope.Name == name) || (node is TextNode { IsRest: false } text && text.Value.TrimStart().StartsWith(name, StringComparison.Ordinal));
}
