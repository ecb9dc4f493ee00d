namespace Game;

internal static class Program
{
    private static int Main(string[] arguments)
    {
        if (Arguments.Read(arguments) is not { } wanted)
        {
            Console.Error.WriteLine(Arguments.HELP);
            return 2;
        }

        try
        {
            var options = new EngineOptions
            {
                Title = "Mirelle Lanvey",
                Package = "com.korvo.mirellelanvey",
                Icon = "Art/UI/icon",
                Window = true,
                WindowSize = wanted.Size,
                DataFolder = wanted.DataFolder,
            };
            using var data = DataLock.Take(options);
            using var engine = new Engine(options);
            Scenes.Register(GalleryScene.NAME, () => new GalleryScene());
            engine.Run(wanted.ShowsGallery ? new StartList(GalleryScene.NAME) : GameStart.List);
            return 0;
        }
        catch (Exception e) when (e is NoDisplayException or AlreadyRunningException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
