using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Vantor;

/// <summary>
/// Finds all files among the player's pictures that are here, and hers to see. A disk that no longer answers keeps whoever asks it for ever: so each
/// search has a thread of its own, and when that hangs, another search begins and leaves the folder out.
/// </summary>
internal sealed partial class PhotoSearch
{
    private const int DEEPEST = 3;

    // a disk that sleeps needs seconds to wake up
    private const int MILLISECONDS_TO_ANSWER = 10_000;

    // the process's and not an engine's, as are the threads that still wait there
    private static readonly ConcurrentDictionary<string, Task> s_Silent = [];

    private readonly string m_Root;
    private readonly CancellationToken m_End;
    private volatile string m_Asked;
    private long m_AskedAt = Environment.TickCount64;

    private PhotoSearch(string root, CancellationToken end) => (m_Root, m_Asked, m_End) = (root, root, end);

    private int Patience => (int)(Volatile.Read(ref m_AskedAt) + MILLISECONDS_TO_ANSWER - Environment.TickCount64);

    /// <param name="find">Is called anew when a disk doesn't answer.</param>
    public static async Task<T> Run<T>(string root, Func<PhotoSearch, T> find, CancellationToken cancel)
    {
        while (true)
        {
            // without this folder there is nothing to see, so it may take its time
            if (s_Silent.TryGetValue(root, out var waiting))
                await waiting.WaitAsync(cancel).ConfigureAwait(false);
            using var end = CancellationTokenSource.CreateLinkedTokenSource(cancel);
            var search = new PhotoSearch(root, end.Token);
            var finding = Task.Factory.StartNew(() => find(search), TaskCreationOptions.LongRunning);
            for (int patience; !finding.IsCompleted && (patience = search.Patience) > 0;)
                await Task.WhenAny(finding, Task.Delay(patience, CancellationToken.None)).ConfigureAwait(false);
            if (finding.IsCompleted)
                return await finding.ConfigureAwait(false);
            s_Silent[search.m_Asked] = finding;
            end.Cancel();
        }
    }

    /// <summary>Comes before each question to the disk. False: it would not be answered, or nobody waits for the answer any more.</summary>
    public bool MayAsk(string folder)
    {
        m_Asked = folder;
        Volatile.Write(ref m_AskedAt, Environment.TickCount64);
        return !m_End.IsCancellationRequested && (!s_Silent.TryGetValue(folder, out var waiting) || waiting.IsCompleted);
    }

    public IEnumerable<FileInfo> Files()
    {
        var folders = new Queue<(string Path, int Depth)>([(m_Root, 0)]);
        while (folders.TryDequeue(out var folder))
        {
            if (!MayAsk(folder.Path))
                continue;
            foreach (var found in PhotoFolder.List(folder.Path))
            {
                if (found is FileInfo file)
                    yield return file;
                else if (folder.Depth < DEEPEST && !MacLibrary.IsMatch(found.Name))
                    folders.Enqueue((found.FullName, folder.Depth + 1));

                // whoever took the file may have asked for others meanwhile
                if (!MayAsk(folder.Path))
                    break;
            }
        }
    }

    // In "Photos Library.photoslibrary" and its like a Mac keeps also what the parents have hidden or deleted. "St. Mary's Library" is a place.
    [GeneratedRegex(@"^iPhoto Library$|\.\w+library$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex MacLibrary { get; }
}
