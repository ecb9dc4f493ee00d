namespace Game;

internal static class Program
{
    private const string TITLE = "Mirelle Lanvey";

    // whoever clicks a link goes over to the game at once, and the link must lie there by then
    private const int MILLISECONDS_WITH_A_LINK = 500;

    private static int Main(string[] arguments)
    {
        CultureData.Prepare();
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
        catch (StartException e)
        {
            ParentConsole.Complain(TITLE, e.Message);
            return e is WrongOptionException ? 2 : 1;
        }
    }

    private static void Play(Arguments wanted)
    {
        var servers = wanted.ReadServers();
        var options = new EngineOptions
        {
            Title = TITLE,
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
        var knock = new Knock(options);
        try
        {
            using var data = options.Links.Count > 0 ? DataLock.Take(options, MILLISECONDS_WITH_A_LINK) : DataLock.Take(options, knock: knock);
            Run(options, wanted, servers);
        }
        catch (AlreadyRunningException) when (options.Links.Count > 0)
        {
            try
            {
                LeftLinks.Leave(options);
            }
            finally
            {
                // after the link: the game looks for it when it comes forward
                knock.Leave();
            }
        }
        catch (AlreadyRunningException) when (knock.IsAnswered)
        {
            // the running game has come forward, and that is all the player wanted
        }
    }

    private static void Run(EngineOptions options, Arguments wanted, Servers servers)
    {
        using var engine = new Engine(options);
        engine.Run(wanted.Gallery is { } gallery ? Galleries.ByName[gallery]() : GameStart.With(servers));
    }
}
