using static Game.AssetsManager;

namespace Game;

public class NamedPictureTests
{
    // an unknown name shows the first picture of its atlas, which nobody notices until a child presses the button
    [Fact]
    public void Every_screen_and_template_names_pictures_that_are_there()
    {
        using var game = new TestGame();
        game.Step();
        var names = new List<(KorvoSprite? Face, string Name)>();
        foreach (var root in MakeEverything())
        {
            names.AddRange(root.GetAllInChildren<KorvoSprite>(includeInactive: true).Select(face => ((KorvoSprite?)face, face.CurrentSprite)));
            foreach (var button in root.GetAllInChildren<UIButton>(includeInactive: true))
            {
                var face = button.m_Sprite ?? button.GetInChildren<KorvoSprite>(includeInactive: true);
                names.AddRange([(face, button.m_ButtonUpSpriteName), (face, button.m_ButtonDownSpriteName), (face, button.m_ButtonDisableSpriteName)]);
                names.AddRange([(button.m_IconSprite, button.m_IconEnableSpriteName), (button.m_IconSprite, button.m_IconDisableSpriteName)]);
            }
        }
        names.RemoveAll(use => use.Name.Length == 0);
        Assert.True(names.Count > 50);
        Assert.DoesNotContain(names, use => use.Face?.AtlasData?.Sprites.Contains(use.Name) != true);
    }

    /// <summary>Where nothing runs, so that all names are still as they were written. A picture that is loaded by name throws when it is missing.</summary>
    private static IEnumerable<SceneObject> MakeEverything()
    {
        var engine = Engine.Current;
        var tabs = Enum.GetValues<AssetsCategories>().Where(c => c != AssetsCategories.Unknown).Select(AssetLoader.Instance.GetSubCategoriesButtonsPrefabPath);
        foreach (string path in engine.Resources.RegisteredPaths.Concat(tabs).ToArray())
            _ = Resources.Load<Template>(path)?.Root;
        using (engine.BuildIn(engine.Scenes.Limbo))
            foreach (var layout in engine.Scenes.Layouts.Values)
                layout().Build();
        return engine.Scenes.Limbo.Roots.Select(root => root.Owner);
    }
}
