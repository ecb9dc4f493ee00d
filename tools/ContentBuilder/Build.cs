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

    // Projects are built side by side, and each of them may start a content build. On a small machine the first one may draw for many minutes.
    private FileStream Lock()
    {
        var file = m_Output + ".lock";
        for (var waited = 0; ; waited++)
        {
            try
            {
                return new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None);
            }
            catch (IOException) when (waited < 36_000)
            {
                Thread.Sleep(100);
            }
        }
    }
}
