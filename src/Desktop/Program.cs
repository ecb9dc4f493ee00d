namespace Game;

internal static class Program
{
    // whoever clicks a link goes over to the game at once, and the link must lie there by then
    private const int MILLISECONDS_WITH_A_LINK = 500;

    private static int Main(string[] arguments)
    {
        ParentConsole.Join();
        try
        {
            var wanted = Arguments.Read(arguments);
            if (wanted.ShowsHelp)
                Console.WriteLine(Arguments.HELP);
            else
                Play(wanted);
            return 0;
        }
        catch (Exception e) when (e is WrongOptionException or NoDisplayException or AlreadyRunningException)
        {
            Console.Error.WriteLine(e.Message);
            return e is WrongOptionException ? 2 : 1;
        }
    }

    private static void Play(Arguments wanted)
    {
        var servers = wanted.ReadServers();
        var options = new EngineOptions
        {
            Title = "Mirelle Lanvey",
            Package = "com.korvo.mirellelanvey",
            Icon = "Art/UI/icon",
            StartPicture = StartScreen.Describe,
            Window = true,
            WindowSize = wanted.Size,
            InsistsOnOpenGl = wanted.InsistsOnOpenGl,
            DataFolder = wanted.Gallery == Galleries.WIDGETS ? Folders.MakePassing() : wanted.DataFolder,
            Links = wanted.Links,
            DrawsMarkers = wanted.Gallery != null,
            ConsoleLevel = LogLevel.Warning,
        };
        try
        {
            using var data = options.Links.Count > 0 ? DataLock.Take(options, MILLISECONDS_WITH_A_LINK) : DataLock.Take(options);
            Run(options, wanted, servers);
        }
        catch (AlreadyRunningException) when (options.Links.Count > 0)
        {
            LeftLinks.Leave(options);
        }
    }

    private static void Run(EngineOptions options, Arguments wanted, Servers servers)
    {
        using var engine = new Engine(options);
        engine.Run(wanted.Gallery is { } gallery ? Galleries.ByName[gallery]() : GameStart.With(servers));
    }
}
