/*
 * Turns the credits document into one plain text. LoadFromJsonFile has ReadNodes build a tree of
 * headings from the parsed tables, and Write then flattens it depth first into Content.
 * SettingsConfiguration creates this part, loads it and passes Content on.
 */
using System.Collections;
using System.Text;

namespace KorvoStudios.Settings.Credits;

/// <summary>Who and what has a part in the game. One document serves all languages.</summary>
public sealed class CreditsConfiguration : SwrveDynamicConfiguration
{
    public sealed record CreditsNode(string Name, CreditsNode[] Children, string[] Entries);

    public override string Key => "Credits";

    public string Content { get; private set; } = "";

    protected override void LoadFromJsonFile(JSONFile? jsonFile)
    {
        // Without a file, or without nodes under "Credits", the former Content stays.
        if (ReadNodes(jsonFile?.Values ?? [], Key) is not [_, ..] nodes)
            return;
        var text = new StringBuilder();
        Write(nodes, text);
        Content = text.ToString();
    }

    private static CreditsNode[] ReadNodes(Hashtable table, string key) =>
    [
        .. from node in table.FindList<Hashtable>(key) ?? []
           select new CreditsNode(node.Find<string>("Name") ?? "", ReadNodes(node, "Children"), [.. node.FindList<string>("Entries") ?? []]),
    ];

    private static void Write(CreditsNode[] nodes, StringBuilder text)
    {
        foreach (var node in nodes)
        {
            // A heading with children is set off by a blank line. A leaf "Art" with the entry
            // "Ann" gives "Art\nAnn\n\n"; the last break is the one that closes its node.
            if (node.Name.Length > 0)
                text.Append(node.Name).Append(node.Children.Length > 0 ? "\n\n" : "\n");
            foreach (string entry in node.Entries)
                text.Append(entry).Append('\n');
            Write(node.Children, text);
            text.Append('\n');
        }
    }
}
