using System.IO.Enumeration;
using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>What lies in one folder among the player's pictures. What is hidden, a link to a folder, or on a server stays out.</summary>
internal static unsafe partial class PhotoFolder
{
    // What lies on OneDrive's server comes over the network when it is opened, or when it is read. A folder of the second kind may hold files
    // that are here.
    private const FileAttributes FETCHED_WHEN_OPENED = (FileAttributes)0x40000, FETCHED_WHEN_READ = (FileAttributes)0x400000;

    private static readonly EnumerationOptions s_Options = new()
    {
        AttributesToSkip = FileAttributes.Hidden | FileAttributes.System | FileAttributes.Offline | FETCHED_WHEN_OPENED,
    };

    private enum Kind : byte
    {
        Unknown = 0,
        Folder = 4,
        File = 8,
    }

    /// <summary>Nothing when it can't be read.</summary>
    public static IEnumerable<FileSystemInfo> List(string folder) => OperatingSystem.IsLinux() ? ListByName(folder) : ListByInfo(folder);

    private static IEnumerable<FileSystemInfo> ListByInfo(string folder)
    {
        using var reader = new Reader(folder);
        while (reader.TryMoveNext())
        {
            if (reader.Current is { } found)
                yield return found;
        }
    }

    // .NET asks each link for its target, which may lie on a disk that no longer answers
    private static IEnumerable<FileSystemInfo> ListByName(string folder)
    {
        nint reader = Open(folder);
        if (reader == 0)
            yield break;
        try
        {
            while (ReadNext(reader, out var kind) is { } name)
            {
                string path = Path.Join(folder, name);

                // some disks tell only of names
                if (kind == Kind.Unknown && new FileInfo(path).LinkTarget is null)
                    kind = Directory.Exists(path) ? Kind.Folder : Kind.File;
                if (kind is Kind.Folder or Kind.File && !name.StartsWith('.'))
                    yield return kind == Kind.Folder ? new DirectoryInfo(path) : new FileInfo(path);
            }
        }
        finally
        {
            _ = Close(reader);
        }
    }

    private static string? ReadNext(nint reader, out Kind kind)
    {
        var entry = Read(reader);
        kind = entry is null ? default : entry->Kind;
        return entry is null ? null : Marshal.PtrToStringUTF8((nint)(&entry->Name));
    }

    [LibraryImport("libc", EntryPoint = "opendir", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string folder);

    [LibraryImport("libc", EntryPoint = "readdir64")]
    private static partial Entry* Read(nint reader);

    [LibraryImport("libc", EntryPoint = "closedir")]
    private static partial int Close(nint reader);

    /// <summary>The same on all processors, unlike that of plain readdir.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct Entry
    {
        [FieldOffset(18)] public Kind Kind;
        [FieldOffset(19)] public byte Name;
    }

    private sealed class Reader(string folder) : FileSystemEnumerator<FileSystemInfo?>(folder, s_Options)
    {
        /// <summary>False also when the disk is gone meanwhile.</summary>
        public bool TryMoveNext()
        {
            try
            {
                return MoveNext();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return false;
            }
        }

        protected override FileSystemInfo? TransformEntry(ref FileSystemEntry found)
        {
            try
            {
                // OneDrive marks all that it keeps like links, but only real ones have a target
                return found.ToFileSystemInfo() is var info && found.IsDirectory && info.LinkTarget is not null ? null : info;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return null;
            }
        }

        protected override bool ShouldIncludeEntry(ref FileSystemEntry found) => found.IsDirectory || !found.Attributes.HasFlag(FETCHED_WHEN_READ);

        // what the disk doesn't tell of hides nothing else
        protected override bool ContinueOnError(int error) => true;
    }
}
