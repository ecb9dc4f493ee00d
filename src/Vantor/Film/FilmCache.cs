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

    /// <summary>The number grows when the conversion changes, so that what an older one made is not taken for it.</summary>
    private const string CONVERTED_ENDING = ".2.mkv";

    private static readonly EngineLocal<FilmCache> s_Current = new(() => new(Path.Combine(Folders.Caches, "FilmCache")));

    public static FilmCache Current
    {
        get => s_Current.Value;
        set => s_Current.Value = value;
    }

    /// <summary>The name of a program on the path.</summary>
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

    /// <summary>Enough to tell its format. The stream is at its beginning again.</summary>
    public static byte[] HeadOf(Stream content)
    {
        var head = new byte[FilmClip.HEAD_BYTES];
        content.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        content.Position = 0;
        return head;
    }

    /// <summary>None: it is a film, but no Matroska file.</summary>
    private static FilmFile? Read(Stream content)
    {
        var head = HeadOf(content);
        if (FilmFile.IsMatroska(head))
            return new FilmFile(content);
        if (!Mp4Facts.IsMp4(head))
            throw new InvalidDataException("It is no film.");

        // throws where it is cut off: between two frames the converter would take that for its end
        _ = new Mp4Facts(content);
        return null;
    }

    private static bool IsPlayable(string file)
    {
        using var content = File.OpenRead(file);
        return Read(content) is { IsPlayable: true };
    }

    private static string NameOf(Stream content, string ending)
    {
        content.Position = 0;
        string name = System.Convert.ToHexStringLower(SHA256.HashData(content)) + ending;
        content.Position = 0;
        return name;
    }

    private string Convert(Stream content, CancellationToken stop)
        => Provide(NameOf(content, CONVERTED_ENDING), fresh => RunConverter(content is FileStream file ? file.Name : Keep(content), fresh, stop));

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
        // square pixels, and no more of them than are shown
        string shrink = $"min(1,{FilmFile.LONGEST_SHOWN_SIDE}/max(iw*sar,ih))";
        string picture = $"scale=w='max(1,round(iw*sar*{shrink}))':h='max(1,round(ih*{shrink}))',setsar=1";

        // the times of most music waver a little, and a damaged packet leaves a hole: filled up, the rest stays with its pictures
        const string SOUND = "aresample=async=1,aformat=channel_layouts=mono|stereo";

        // the two white lists keep a hostile file from naming other files or addresses
        string[] arguments =
        [
            "-v", "error", "-nostdin", "-protocol_whitelist", "file", "-format_whitelist", "mov,matroska",
            "-max_pixels", $"{FilmFile.LONGEST_SIDE * FilmFile.LONGEST_SIDE}", "-i", "file:" + from, "-map", "0:v:0", "-map", "0:a?", "-vf", picture, "-af", SOUND,
            "-c:v", "mjpeg", "-q:v", "5", "-pix_fmt", "yuvj420p", "-c:a", "libvorbis", "-fs", $"{Limit}", "-f", "matroska", "file:" + to,
        ];
        using var process = StartConverter(arguments);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(TimeSpan.FromSeconds(MOST_SECONDS));
        using var ending = patience.Token.Register(process.Kill);
        string? complaint = null;
        while (process.StandardError.ReadLine() is { } line)
            complaint ??= line;
        process.WaitForExit();
        if (patience.IsCancellationRequested)
            throw new TimeoutException($"It cannot be converted within {MOST_SECONDS} seconds.");

        // to the converter a full disk is no failure
        if (process.ExitCode != 0 || !IsPlayable(to))
            throw new InvalidDataException($"It cannot be converted: {complaint}");
    }

    // Asked for a bare name, the system would look into the current folder first, where anybody may have left a program.
    private Process StartConverter(string[] arguments)
    {
        string name = OperatingSystem.IsWindows() ? Converter + ".exe" : Converter;
        var folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Select(folder => folder.Trim('"'));
        foreach (string program in folders.Where(Path.IsPathFullyQualified).Select(folder => Path.Combine(folder, name)).Where(File.Exists))
        {
            try
            {
                return Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true, CreateNoWindow = true })!;
            }
            catch (Win32Exception e)
            {
                Log.Warning("Film", $"{program} cannot be started: {e.Message}");
            }
        }
        throw new NotSupportedException("Films of this format need the program ffmpeg, which is not installed on this machine.");
    }
}
