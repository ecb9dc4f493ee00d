namespace Vantor;

/// <summary>
/// Lets one game at a time use a data folder. Two would each write what they know over what the other has saved.
/// </summary>
public static class DataLock
{
    private const string FILE = "lock";
    private const int PAUSE = 50;

    // .NET has no exception for it, only the system's number; elsewhere it is EWOULDBLOCK
    private static readonly int s_HeldByAnother = OperatingSystem.IsWindows() ? SafeFile.SHARING_VIOLATION : OperatingSystem.IsLinux() ? 11 : 35;

    /// <summary>
    /// Waits while another game uses the folder: a player who closes the game and starts it at once finds the last one still
    /// saving. The folder is free again when the result is disposed, or the program ends in whatever way. None where nothing
    /// can be written.
    /// </summary>
    /// <param name="knock">Is left for the other game; its answer ends the waiting.</param>
    /// <exception cref="AlreadyRunningException">The other game goes on.</exception>
    public static IDisposable? Take(EngineOptions options, int patienceMilliseconds = 5000, Knock? knock = null)
    {
        string folder = Folders.ChooseData(options);
        if (folder.Length == 0)
            return null;
        string path = Path.Combine(folder, FILE);
        for (int waited = 0; ; waited += PAUSE)
        {
            try
            {
                Folders.MakeData(options);
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException e) when (e.HResult == s_HeldByAnother)
            {
                knock?.Leave();
                if (waited >= patienceMilliseconds || knock is { IsAnswered: true })
                    throw new AlreadyRunningException(folder);
                Thread.Sleep(PAUSE);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return null;
            }
        }
    }
}

public sealed class AlreadyRunningException(string folder) : StartException($"The game is open already and uses {folder}.");
