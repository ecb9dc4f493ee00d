using System.Text;

namespace Game;

internal static class TestContent
{
    /// <summary>Puts a text where the game looks for one of its files.</summary>
    public static void Add(string path, string text) => Resources.Add(path, () => new TextAsset(Encoding.UTF8.GetBytes(text)));
}
