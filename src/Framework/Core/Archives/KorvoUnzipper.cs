using System.Collections;
using System.IO.Compression;
using System.IO.Hashing;
using System.Text;

namespace Framework;

/// <summary>Unpacks an archive into a folder of its name beside it, a little in each frame, and deletes it when all is there.</summary>
public sealed class KorvoUnzipper : Component
{
    private const string TAG = nameof(KorvoUnzipper);

    /// <summary>Some archivers add this folder for their own use.</summary>
    private const string ARCHIVERS_FOLDER = "__MACOSX";
    private const int ZIP_CODE_PAGE = 437;

    private static readonly EngineInstance<KorvoUnzipper> m_Instance = new();
    private static readonly EngineEvent<Action<string, string>> s_UnzipComplete = new();

    /// <summary>With the archive's former path and the caller's identifier. Not for one that fails: that is logged, and stays where it is.</summary>
    public static event Action<string, string> onUnzipComplete
    {
        add => s_UnzipComplete.Add(value);
        remove => s_UnzipComplete.Remove(value);
    }

    public static KorvoUnzipper Instance => m_Instance.Current ?? new SceneObject(TAG).Add<KorvoUnzipper>();

    /// <summary>Bytes of a chunk, from the next file on.</summary>
    public int BufferSize
    {
        get;
        set
        {
            ArgumentOutOfRangeException.ThrowIfLessThan(value, 1);
            field = value;
        }
    } = 4096;

    /// <summary>Chunks that a file's first frame writes; each later frame writes one more.</summary>
    public int NumTimesToWriteBeforeYielding { get; set; } = 4;

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
        {
            Log.Info(TAG, "-- Cannot create more than 1 instance of KorvoUnzipper");
            return;
        }
        Owner.KeepAcrossScenes();
    }

    protected override void OnDestroy()
    {
        if (m_Instance.Release(this))
            s_UnzipComplete.Clear();
    }

    /// <summary>Returns at once. It goes on while the game is paused.</summary>
    public StoppableCoroutine Unzip(string path, string identifier) => new(this, Extract(path, identifier), isPausable: false);

    /// <summary>By its first two bytes. Throws when the file can't be opened.</summary>
    public static bool IsZipFile(string path)
    {
        using var file = File.OpenRead(path);
        return file.ReadByte() == 'P' && file.ReadByte() == 'K';
    }

    private IEnumerator Extract(string path, string identifier)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        if (name.AsSpan().Trim(". ").IsEmpty)
            throw new ArgumentException($"'{Path.GetFileName(path)}' gives no name for a folder beside it: rename the archive.", nameof(path));
        string target = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(path) ?? "", name));
        Directory.CreateDirectory(target);
        using (var archive = Open(path))
        {
            foreach (var entry in archive.Entries)
            {
                yield return null;
                if (FindDestination(entry.FullName, name, target) is not { } destination)
                    continue;
                Directory.CreateDirectory(Path.GetDirectoryName(destination)!);
                if (Path.EndsInDirectorySeparator(destination))
                    continue;

                // not handed to the engine as a routine of its own, which would not notice a stop before its end
                foreach (object? wait in Write(entry, destination))
                    yield return wait;
            }
        }

        if (Directory.Exists(Path.Combine(target, ARCHIVERS_FOLDER)))
            Directory.Delete(Path.Combine(target, ARCHIVERS_FOLDER), recursive: true);
        File.Delete(path);
        s_UnzipComplete.Handlers?.Invoke(path, identifier);
    }

    private IEnumerable Write(ZipArchiveEntry entry, string destination)
    {
        byte[] chunk = new byte[BufferSize];
        var checksum = new Crc32();
        using var input = entry.Open();
        using var output = new FileStream(destination, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
        int writesLeft = NumTimesToWriteBeforeYielding;
        while (input.ReadAtLeast(chunk, chunk.Length, throwOnEndOfStream: false) is > 0 and var count)
        {
            if (--writesLeft < 0)
            {
                writesLeft = NumTimesToWriteBeforeYielding;
                yield return null;
            }
            output.Write(chunk, 0, count);
            checksum.Append(chunk.AsSpan(0, count));
        }

        // the archive's reader doesn't check this
        if (checksum.GetCurrentHashAsUInt32() != entry.Crc32)
            throw new InvalidDataException($"'{entry.FullName}' is damaged in its archive: fetch that anew.");
    }

    /// <summary>Names that aren't marked as UTF-8 are in the format's old code page, but many archivers write UTF-8 without the mark.</summary>
    private static ZipArchive Open(string path)
    {
        bool isUtf8;
        using (var archive = ZipFile.OpenRead(path))
            isUtf8 = !archive.Entries.Any(entry => entry.FullName.Contains((char)Rune.ReplacementChar.Value));
        return ZipFile.Open(path, ZipArchiveMode.Read, isUtf8 ? null : CodePagesEncodingProvider.Instance.GetEncoding(ZIP_CODE_PAGE));
    }

    /// <summary>A folder's ends with a separator. None for what would lie outside the target, or in a hidden folder below it.</summary>
    private static string? FindDestination(string entryName, string archiveName, string target)
    {
        entryName = entryName.Replace('\\', '/');

        // content that sits in a folder of the archive's own name isn't nested twice
        if (entryName.StartsWith(archiveName + "/", StringComparison.Ordinal))
            entryName = entryName[(archiveName.Length + 1)..];
        string inside = Path.TrimEndingDirectorySeparator(target) + Path.DirectorySeparatorChar;
        string destination = Path.GetFullPath(entryName, inside);
        if (Path.IsPathRooted(entryName) || !destination.StartsWith(inside, StringComparison.Ordinal))
            return null;
        return destination[inside.Length..].Split(Path.DirectorySeparatorChar).SkipLast(1).Any(folder => folder.StartsWith('.')) ? null : destination;
    }
}
