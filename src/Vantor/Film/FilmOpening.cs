namespace Vantor;

/// <summary>
/// Opens a film ahead of its player, which can then begin at once: a film that ffmpeg has to convert takes seconds. The work goes on when
/// nobody waits for it any more, and whoever asks for the same file meanwhile shares it.
/// </summary>
public sealed class FilmOpening : Operation
{
    private static readonly EngineLocal<Dictionary<string, FilmOpening>> s_Known = new(() => []);

    private readonly CancellationTokenSource m_Stop = new();

    private FilmOpening(string file)
    {
        var cache = FilmCache.Current;
        Engine.Current.Ended += m_Stop.Cancel;
        MainThread.Current.Await(Task.Run(() => Open(cache, file)), failure => Finish(file, failure));
    }

    /// <summary>Why it can't be played; null when it can.</summary>
    public string? Error { get; private set; }

    /// <summary>The film is to blame, not the machine: another copy may be better.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>What this machine can't play is asked only once.</summary>
    public static FilmOpening Of(string file)
    {
        if (!s_Known.Value.TryGetValue(file, out var opening))
            s_Known.Value[file] = opening = new(file);
        return opening;
    }

    private Exception? Open(FilmCache cache, string file)
    {
        try
        {
            var (film, content) = cache.Open(File.OpenRead(file), m_Stop.Token);
            using var _ = content;
            using var frame = new FilmDecoder.Frame(film.Picture.Width, film.Picture.Height);
            byte[] jpeg = [];
            frame.Decode(film.Picture.Blocks[0].Read(content, ref jpeg));
            return null;
        }
        catch (Exception e)
        {
            // damage shows in many kinds of exception
            return e;
        }
    }

    private void Finish(string file, Exception? failure)
    {
        Engine.Current.Ended -= m_Stop.Cancel;
        Error = failure?.Message;
        IsDamaged = failure is EndOfStreamException or not (null or IOException or NotSupportedException or TimeoutException or UnauthorizedAccessException);
        if (failure is null || IsDamaged)
            s_Known.Value.Remove(file);
        if (failure is not null)
            Log.Warning("Film", $"The film '{Path.GetFileName(file)}' cannot be played. {Error}");
        Complete();
    }
}
