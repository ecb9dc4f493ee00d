namespace Vantor;

/// <summary>
/// Lets one game at a time use a data folder. Two would each write what they know over what the other has saved.
/// </summary>
public static class DataLock
{
    private const string FILE = "lock";
    private const int PAUSE = 50;

    /// <summary>
    /// Waits while another game uses the folder: a player who closes the game and starts it at once finds the last one still
    /// saving. The folder is free again when the result is disposed, or the program ends in whatever way. None where nothing
    /// can be written.
    /// </summary>
    /// <exception cref="AlreadyRunningException">The other game goes on.</exception>
    public static IDisposable? Take(EngineOptions options, int patienceMilliseconds = 5000)
    {
        string folder = Folders.ChooseData(options);
        if (folder.Length == 0)
            return null;
        string path = Path.Combine(folder, FILE);
        for (int waited = 0; ; waited += PAUSE)
        {
            try
            {
                Directory.CreateDirectory(folder);
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (UnauthorizedAccessException)
            {
                return null;
            }
            catch (IOException)
            {
                // a file that is there can always be opened, unless somebody holds it
                if (!File.Exists(path))
                    return null;
                if (waited >= patienceMilliseconds)
                    throw new AlreadyRunningException(folder);
                Thread.Sleep(PAUSE);
            }
        }
    }
}

public sealed class AlreadyRunningException(string folder) : Exception($"The game is open already and uses {folder}.");
