namespace Vantor;

/// <param name="Language">Three letters, such as "eng".</param>
/// <param name="Frequency">Samples a second.</param>
public readonly record struct FilmTrack(string Language, int Frequency, int Channels);

/// <summary>
/// A film that knows its facts without being played. A damaged one has no length and no tracks, and an .mp4 file that was written in
/// fragments no length: the player finds out the rest.
/// </summary>
public sealed class FilmClip : Asset
{
    /// <summary>How much of a file <see cref="BeginsLikeFilm"/> needs.</summary>
    public const int HEAD_BYTES = 8;

    private Func<Stream>? m_Open;

    public FilmClip(string name, byte[] content) : this(name, () => new MemoryStream(content, writable: false))
    {
    }

    /// <summary>The file is read while the film plays.</summary>
    public FilmClip(string file) : this(Path.GetFileNameWithoutExtension(file), () => File.OpenRead(file))
    {
    }

    internal FilmClip(string name, Func<Stream> open)
    {
        Name = name;
        m_Open = open;
        try
        {
            using var content = open();
            if (Mp4Facts.IsMp4(FilmCache.HeadOf(content)))
            {
                var facts = new Mp4Facts(content);
                (Seconds, Tracks) = (facts.Seconds, facts.Sounds);
                return;
            }
            var film = new FilmFile(content);
            Seconds = Math.Max(0, film.Seconds);
            Tracks = [.. film.Sounds.Select(track => new FilmTrack(track.Language, track.Frequency, track.Channels))];
        }
        catch (Exception e)
        {
            // damage shows in many kinds of exception; whoever plays the film is told
            Log.Debug("Film", $"'{name}' tells nothing of itself: {e.Message}");
        }
    }

    public double Seconds { get; }

    public IReadOnlyList<FilmTrack> Tracks { get; } = [];

    internal Stream Open() => m_Open?.Invoke() ?? throw new ObjectDisposedException(Name, "The clip is unloaded.");

    /// <summary>Matroska, WebM, .mp4 or .mov. Whether it can be played shows only then.</summary>
    public static bool BeginsLikeFilm(ReadOnlySpan<byte> head) => FilmFile.IsMatroska(head) || Mp4Facts.IsMp4(head);

    protected override void OnUnload() => m_Open = null;
}

/// <summary>The Matroska files of the content folder.</summary>
internal sealed class FilmFiles(string folder) : IResourceSource
{
    public Asset? Load(string path, Type type)
    {
        string file = Path.Combine(folder, path + ".mkv");
        return type == typeof(FilmClip) && File.Exists(file) ? new FilmClip(file) : null;
    }
}
