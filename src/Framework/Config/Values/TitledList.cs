using System.Collections;

namespace Framework;

/// <summary>A list with a name.</summary>
public sealed class TitledList
{
    public TitledList(string? name, ArrayList? entries)
    {
        Name = name ?? "";
        Entries = entries ?? [];
    }

    public TitledList(Hashtable table)
    {
        Name = table[Keys.NAME] as string ?? "";
        Entries = table[Keys.ENTRIES] as ArrayList;
    }

    public string Name { get; set; }

    public ArrayList? Entries { get; set; }

    public static class Keys
    {
        public const string ENTRIES = "Entries";
        public const string NAME = "Name";
    }
}
