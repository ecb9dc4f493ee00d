namespace Vantor;

internal static class TestFonts
{
    private static readonly Lazy<string> s_Content = new(() =>
    {
        string root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "global.json")))
            root = Path.GetDirectoryName(root)!;
        string content = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateSymbolicLink(Path.Combine(content, "Fonts"), Path.Combine(root, "content/fonts"));
        return content;
    });

    public static string Content => s_Content.Value;

    public static Font Load(string name = "ComfortaaBold") => (Font)new FontFiles(Content).Load("Fonts/" + name, typeof(Font))!;
}
