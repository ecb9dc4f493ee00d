using System.Collections.Concurrent;

namespace ContentBuilder;

/// <summary>
/// Turns the content folder into the files that the game loads. Only what changed is made again. A build that
/// is killed leaves the former result whole: new pictures get new file names, and the index is replaced last.
/// </summary>
public sealed class Build(string content, string output)
{
    private readonly string m_Output = Path.GetFullPath(output);

    public void Run()
    {
        Directory.CreateDirectory(m_Output);
        using var alone = Lock();
        var files = new LooseFiles(content, m_Output);
        files.Copy();

        var indexFile = Path.Combine(m_Output, TextureIndex.FileName);
        var known = TextureIndex.Read(indexFile);
        var art = new Art(Path.Combine(content, "art"));
        var items = new ItemDrawings(art, Path.Combine(content, "catalogue.json"));
        var sheets = new Interface(art, items).Sheets().Concat(items.Sheets()).Concat(new StickerDrawings(items).Sheets());
        var textures = new ConcurrentBag<Texture>();
        Each(sheets, sheet => textures.Add(sheet.Known(known, m_Output) ?? sheet.Draw(m_Output)));

        TextureIndex.Write(indexFile, textures);
        files.RemoveOthers([TextureIndex.FileName, .. textures.SelectMany(t => t.Files)]);
    }

    private static void Each<T>(IEnumerable<T> items, Action<T> make)
    {
        try
        {
            Parallel.ForEach(Partitioner.Create(items, EnumerablePartitionerOptions.NoBuffering), make);
        }
        catch (AggregateException e) when (e.InnerExceptions.OfType<ContentException>().FirstOrDefault() is { } first)
        {
            throw first;
        }
    }

    // An editor may build beside a terminal. On a small machine the first of two builds may draw for many minutes.
    private FileStream Lock()
    {
        var file = m_Output + ".lock";
        for (var waited = 0; ; waited++)
        {
            try
            {
                return new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None);
            }
            catch (IOException e) when (waited < 36_000)
            {
                // a warning is all that "dotnet run" shows of a build
                if (waited == 100)
                    Console.Error.WriteLine($"ContentBuilder : warning : This build waits for another one, which makes the content or hangs: {e.Message}");
                Thread.Sleep(100);
            }
        }
    }
}
