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
            using var engine = new Engine(new EngineOptions
            {
                Title = "Mirelle Lanvey",
                Package = "com.korvo.mirellelanvey",
                Icon = "Art/UI/icon",
                Window = true,
                WindowSize = wanted.Size,
                DataFolder = wanted.DataFolder,
            });
            Scenes.Register(GalleryScene.NAME, () => new GalleryScene());
            engine.Run(wanted.ShowsGallery ? new StartList(GalleryScene.NAME) : GameStart.List);
            return 0;
        }
        catch (NoDisplayException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
