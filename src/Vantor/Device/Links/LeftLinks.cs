namespace Vantor;

/// <summary>Links that wait in the data folder for the game that uses it: a file each, named so that they keep their order.</summary>
public static class LeftLinks
{
    private const string ENDING = ".link";

    /// <summary>For a program that finds the game running already.</summary>
    /// <exception cref="StartException">The disk refuses them.</exception>
    public static void Leave(EngineOptions options)
    {
        string name = $"{DateTime.UtcNow.Ticks}-{Environment.ProcessId}";
        try
        {
            foreach (var (index, link) in options.Links.Index())
                SafeFile.Write(Path.Combine(Folders.ChooseData(options), Folders.LINKS, $"{name}-{index:0000}{ENDING}"), link);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new StartException($"The game is open already, and the link cannot be handed to it: {e.Message}");
        }
    }

    internal static List<string> Take(string dataFolder)
    {
        var links = new List<string>();
        string folder = Path.Combine(dataFolder, Folders.LINKS);
        try
        {
            foreach (string file in Folders.List(folder).Where(file => Path.GetExtension(file) == ENDING).Order(StringComparer.Ordinal).ToList())
            {
                // a link that can't be taken away would come again and again
                string link = File.ReadAllText(file);
                File.Delete(file);
                links.Add(link);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("Links", $"What waits in {folder} cannot be taken: {e.Message}");
        }
        return links;
    }
}
