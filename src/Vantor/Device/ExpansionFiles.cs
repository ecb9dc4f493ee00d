using System.IO.Compression;

namespace Vantor;

/// <summary>Content that comes beside the program, in zip files.</summary>
public interface IExpansionFiles
{
    /// <summary>"mounted" while the storage for them is there.</summary>
    string StorageState { get; }

    /// <summary>May not exist yet.</summary>
    string Folder { get; }

    /// <summary>
    /// Fetches the main file to that path. Answers by a message: "DownloadCompleted", or "DownloadFailed" with "2" when there is
    /// no address for it, else with "1".
    /// </summary>
    void Download(string path, string objectName);
}

public sealed class DesktopExpansionFiles : IExpansionFiles
{
    private const string TAG = "Expansion";
    private const float TIMEOUT_SECONDS = 30f * 60f;

    private bool m_IsDownloading;

    public string StorageState => Directory.Exists(Folders.Data) ? "mounted" : "removed";

    public string Folder => Path.Combine(Folders.Data, Folders.EXPANSIONS);

    public void Download(string path, string objectName)
    {
        if (Engine.Current.Options.ExpansionFileAddress is not { Length: > 0 } address)
        {
            PluginMessages.Send(objectName, "DownloadFailed", "2");
            return;
        }
        if (m_IsDownloading)
            return;
        m_IsDownloading = true;

        var request = WebRequest.Get(address);
        request.TimeoutSeconds = TIMEOUT_SECONDS;
        request.MostBytes = WebRequest.MOST_ARCHIVE_BYTES;
        request.Completed += () => Task.Run(() =>
        {
            bool isKept = Keep(request, path);
            MainThread.Current.Post(() =>
            {
                m_IsDownloading = false;
                PluginMessages.SendNow(objectName, isKept ? "DownloadCompleted" : "DownloadFailed", isKept ? "" : "1");
            });
        });
        request.Send();
    }

    private static bool Keep(WebRequest request, string path)
    {
        try
        {
            if (request.Error is { } error)
                throw new IOException(error);
            using var zip = new ZipArchive(new MemoryStream(request.Body));
            foreach (var entry in zip.Entries)
            {
                using var content = entry.Open();
                content.CopyTo(Stream.Null);
            }
            SafeFile.Write(path, request.Body);
            return true;
        }
        catch (Exception e)
        {
            // whatever it was: somebody waits for the answer
            Log.Warning(TAG, $"The main expansion file has not come whole: {e.Message}");
            return false;
        }
    }
}
