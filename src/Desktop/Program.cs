namespace Game;

internal static class Program
{
    private static int Main(string[] arguments)
    {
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
            Window = true,
            WindowSize = wanted.Size,
            DataFolder = wanted.DataFolder,
            ConsoleLevel = LogLevel.Warning,
        };
        using var data = DataLock.Take(options);
        using var engine = new Engine(options);
        Scenes.Register(GalleryScene.NAME, () => new GalleryScene());
        engine.Run(wanted.ShowsGallery ? new StartList(GalleryScene.NAME) : GameStart.With(servers));
    }
}
