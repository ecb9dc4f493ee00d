namespace Game;

/// <summary>What "--gallery" can show, by the name that follows it.</summary>
internal static class Galleries
{
    public static readonly IReadOnlyDictionary<string, Func<StartList>> ByName = new Dictionary<string, Func<StartList>>
    {
        [""] = () => Alone(GalleryScene.NAME, () => new GalleryScene()),
        ["toolbox"] = () => Alone(ToolboxScene.NAME, () => new ToolboxScene()),
    };

    private static StartList Alone(string name, Func<ISceneLayout> scene) => new(name) { BeforeFirstScene = [() => Scenes.Register(name, scene)] };
}
