namespace Game;

/// <summary>What "--gallery" can show, by the name that follows it.</summary>
internal static class Galleries
{
    /// <summary>Runs the real game, so it must not get the player's data folder.</summary>
    public const string WIDGETS = "widgets";

    public static readonly IReadOnlyDictionary<string, Func<StartList>> ByName = new Dictionary<string, Func<StartList>>
    {
        [""] = () => Alone(GalleryScene.NAME, () => new GalleryScene()),
        ["toolbox"] = () => Alone(ToolboxScene.NAME, () => new ToolboxScene()),
        [WIDGETS] = () => WidgetGallery.Start,
    };

    private static StartList Alone(string name, Func<ISceneLayout> scene) => new(name) { BeforeFirstScene = [() => Scenes.Register(name, scene)] };
}
