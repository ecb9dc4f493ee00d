using System.ComponentModel;
using System.Diagnostics;
using System.Security.Cryptography;

namespace Vantor;

/// <summary>
/// Opens films of any usual format. Those that the game can't decode itself are turned into its own by ffmpeg, and kept for the next
/// time, as are downloads. All of it takes time: not for the main thread.
/// </summary>
internal sealed record FilmCache(string Folder)
{
    public const long MOST_BYTES = 200L << 20;

    private const int MOST_SECONDS = 60;

    private static readonly EngineLocal<FilmCache> s_Current = new(() => new(Path.Combine(Folders.Caches, "FilmCache")));

    // the boxes with which .mp4 and .mov files begin
    private static readonly string[] s_FirstBoxes = ["ftyp", "moov", "mdat", "wide", "free", "skip"];

    public static FilmCache Current
    {
        get => s_Current.Value;
        set => s_Current.Value = value;
    }

    public string Converter { get; init; } = "ffmpeg";

    /// <summary>Of one film, and of all together.</summary>
    public long Limit { get; init; } = MOST_BYTES;

    /// <summary>The stream is the caller's to close; the one that was given may be closed already.</summary>
    public (FilmFile Film, Stream Content) Open(Stream given, CancellationToken stop)
    {
        var content = given;
        try
        {
            var film = Read(content);
            if (film is not { IsPlayable: true })
            {
                content = File.OpenRead(Convert(given, stop));
                given.Dispose();
                film = Read(content);
            }
            return film is { IsPlayable: true } ? (film, content) : throw new InvalidDataException("It stays unreadable when it is converted.");
        }
        catch
        {
            content.Dispose();
            throw;
        }
    }

    /// <summary>Answers the file in which it lies.</summary>
    public string Keep(Stream content) => Provide(NameOf(content, ".film"), fresh =>
    {
        using var file = File.Create(fresh);
        content.CopyTo(file);
    });

    /// <summary>None: it is a film, but no Matroska file.</summary>
    private static FilmFile? Read(Stream content)
    {
        Span<byte> head = stackalloc byte[8];
        content.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        content.Position = 0;
        if (FilmFile.IsMatroska(head))
            return new FilmFile(content);
        return s_FirstBoxes.Contains(System.Text.Encoding.ASCII.GetString(head[4..])) ? null : throw new InvalidDataException("It is no film.");
    }

    private static string NameOf(Stream content, string ending)
    {
        content.Position = 0;
        string name = System.Convert.ToHexStringLower(SHA256.HashData(content)) + ending;
        content.Position = 0;
        return name;
    }

    private string Convert(Stream content, CancellationToken stop)
        => Provide(NameOf(content, ".mkv"), fresh => RunConverter(content is FileStream file ? file.Name : Keep(content), fresh, stop));

    private string Provide(string name, Action<string> write)
    {
        string file = Path.Combine(Directory.CreateDirectory(Folder).FullName, name);
        if (File.Exists(file))
        {
            File.SetLastAccessTimeUtc(file, DateTime.UtcNow);
            return file;
        }

        // two players may want the same film at once
        string fresh = $"{file}.{Guid.NewGuid():N}.new";
        try
        {
            write(fresh);
            if (new FileInfo(fresh).Length >= Limit)
                throw new InvalidDataException($"It is larger than {Limit >> 20} MB.");
            File.Move(fresh, file, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);
        }
        MakeRoom(file);
        return file;
    }

    // what was not seen for longest goes first
    private void MakeRoom(string newest)
    {
        long bytes = 0;
        foreach (var file in new DirectoryInfo(Folder).GetFiles().OrderByDescending(f => f.FullName == newest).ThenByDescending(f => f.LastAccessTimeUtc))
        {
            try
            {
                if ((bytes += file.Length) > Limit)
                    file.Delete();
            }
            catch (IOException e)
            {
                Log.Warning("Film", $"{file.Name} stays in the cache for now: {e.Message}");
            }
        }
    }

    private void RunConverter(string from, string to, CancellationToken stop)
    {
        // the two white lists keep a hostile file from naming other files or addresses
        string[] arguments =
        [
            "-v", "error", "-xerror", "-nostdin", "-protocol_whitelist", "file", "-format_whitelist", "mov,matroska",
            "-max_pixels", $"{FilmFile.LONGEST_SIDE * FilmFile.LONGEST_SIDE}", "-i", "file:" + from, "-map", "0:v:0", "-map", "0:a?",
            "-c:v", "mjpeg", "-q:v", "5", "-pix_fmt", "yuvj420p", "-c:a", "libvorbis", "-fs", $"{Limit}", "-f", "matroska", "file:" + to,
        ];
        using var process = new Process { StartInfo = new(Converter, arguments) { RedirectStandardError = true, CreateNoWindow = true } };
        try
        {
            process.Start();
        }
        catch (Win32Exception)
        {
            throw new NotSupportedException("Films of this format need the program ffmpeg, which is not installed on this machine.");
        }

        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(TimeSpan.FromSeconds(MOST_SECONDS));
        using var ending = patience.Token.Register(process.Kill);
        string? complaint = null;
        while (process.StandardError.ReadLine() is { } line)
            complaint ??= line;
        process.WaitForExit();
        if (patience.IsCancellationRequested)
            throw new TimeoutException($"It cannot be converted within {MOST_SECONDS} seconds.");
        if (process.ExitCode != 0)
            throw new InvalidDataException($"It cannot be converted: {complaint}");
    }
}
