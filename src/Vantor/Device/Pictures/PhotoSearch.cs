using System.IO.Enumeration;

namespace Vantor;

/// <summary>All files among the player's pictures that are here, and hers to see.</summary>
internal sealed class PhotoSearch(string folder) : FileSystemEnumerator<FileInfo?>(folder, s_Options)
{
    // What lies on OneDrive's server comes over the network when it is opened, or when it is read. A folder of the second kind may hold files
    // that are here.
    private const FileAttributes FETCHED_WHEN_OPENED = (FileAttributes)0x40000, FETCHED_WHEN_READ = (FileAttributes)0x400000;

    private const int MILLISECONDS_TO_ANSWER = 5000;

    private static readonly EnumerationOptions s_Options = new()
    {
        RecurseSubdirectories = true,
        MaxRecursionDepth = 3,
        AttributesToSkip = FileAttributes.Hidden | FileAttributes.System | FileAttributes.Offline | FETCHED_WHEN_OPENED,
    };

    private readonly List<string> m_SilentDisks = FindSilentDisks(folder);

    public IEnumerable<FileInfo> Files()
    {
        while (MoveNext())
        {
            if (Current is { } file)
                yield return file;
        }
    }

    protected override FileInfo? TransformEntry(ref FileSystemEntry found) => Describe(ref found) as FileInfo;

    protected override bool ShouldIncludeEntry(ref FileSystemEntry found) => !found.IsDirectory && !found.Attributes.HasFlag(FETCHED_WHEN_READ);

    protected override bool ShouldRecurseIntoEntry(ref FileSystemEntry found)
    {
        // in "Photos Library.photoslibrary" and its like a Mac keeps also what the parents have hidden or deleted
        if (Path.GetExtension(found.FileName).EndsWith("library", StringComparison.OrdinalIgnoreCase) || m_SilentDisks.Contains(found.ToFullPath()))
            return false;

        // OneDrive marks all that it keeps like links, but only real ones have a target
        return Describe(ref found) is { LinkTarget: null };
    }

    // what can't be read hides nothing else: a folder here, and whatever the disk doesn't tell of below
    protected override bool ContinueOnError(int error) => true;

    private static FileSystemInfo? Describe(ref FileSystemEntry found)
    {
        try
        {
            return found.ToFileSystemInfo();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    // Other disks may be mounted among the pictures. To look into one that no longer answers might never end.
    private static List<string> FindSilentDisks(string folder)
    {
        if (!OperatingSystem.IsLinux())
            return [];
        var looks = DriveInfo.GetDrives().Select(disk => disk.Name).Where(place => place.StartsWith(folder + '/', StringComparison.Ordinal))
            .Select(place => (Place: place, Look: Task.Run(() => Directory.EnumerateFileSystemEntries(place).Any()))).ToList();
        return [.. looks.Where(disk => Task.WaitAny([disk.Look], MILLISECONDS_TO_ANSWER) < 0).Select(disk => disk.Place)];
    }
}
