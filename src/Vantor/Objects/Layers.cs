namespace Vantor;

/// <summary>Names for the 32 layers by which cameras and touches choose objects. The game names them at start.</summary>
public static class Layers
{
    private static readonly EngineLocal<string[]> s_Names = new(() => ["Default", .. Enumerable.Repeat("", 31)]);

    public const int ALL = -1;

    public static void Name(int layer, string name) => s_Names.Value[layer] = name;

    /// <summary>-1 when no layer has that name.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(s_Names.Value, name);

    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
            mask |= Find(name) is >= 0 and var layer ? 1 << layer : throw new ArgumentException($"No layer is named '{name}': name it at start with Layers.Name.");
        return mask;
    }
}
