using static Game.AssetsManager;
using static Game.DLCPacksManager;

namespace Game;

public class ItemTests
{
    [Fact]
    public void An_item_of_each_kind_takes_the_place_of_what_its_container_shows()
    {
        using var game = new TestGame();
        game.Run(0.5);
        foreach (var item in ItemCatalogue.Instance.Items.GroupBy(item => item.SubCategory).Select(items => items.Last()))
        {
            var container = new SceneObject("Container");
            PutOn(item with { Number = 1 }, container);
            game.Step();
            PutOn(item, container);
            game.Step();
            var thing = container.Transform.GetChild(0).Owner;
            Assert.Equal((1, $"Res_{item.Name}(Clone)", "PhotoItems"), (container.Transform.ChildCount, thing.Name, thing.Tag));
            Assert.True(thing.GetInChildren<Renderer>()!.Bounds.Size.X > 10f, item.Name);
            Assert.Equal(item.Category is AssetsCategories.Accessories or AssetsCategories.EnvironmentalElements or AssetsCategories.CharacterStickers
                || item.SubCategory == AssetsSubCategories.TextBubbles, thing.Get<MeshCollider>() is { Bounds.Size.X: > 10f });
        }
        Assert.True(SceneObject.FindFirst<ParticleSystem>() is { IsAlive: true });
        game.Run(1.0);
        Assert.Null(SceneObject.FindFirst<ParticleSystem>());
    }

    [Fact]
    public void An_item_without_artwork_changes_nothing_but_counts_as_put_on()
    {
        using var game = new TestGame();
        var container = new SceneObject("Container");
        var top = new CatalogueItem(DLCPacks.MirellePack, AssetsSubCategories.Tops, 1);
        var heard = new List<string>();
        AssetLoader.m_AssetLoadedSuccess += loaded => heard.Add($"{loaded.m_AssetName} {loaded.m_AssetNameWithIndex}");
        PutOn(top, container);
        PutOn(top with { Number = 77 }, container);
        game.Step();
        Assert.Equal("Res_MirellePack_Clothes_Tops_01(Clone)", container.Transform.GetChild(0).Owner.Name);
        Assert.Equal(["MirellePack_Clothes_Tops MirellePack_Clothes_Tops_01", "MirellePack_Clothes_Tops MirellePack_Clothes_Tops_77"], heard);
        Assert.Contains(game.Lines, line => line.StartsWith("Warning") && line.Contains("Prefabs/Res/MirellePack/Clothes/Tops/Res_MirellePack_Clothes_Tops_77"));
    }

    [Theory]
    [InlineData("0,0 4,0 4,3 0,3", 12f)]
    [InlineData("0,3 4,3 4,0 0,0", 12f)]
    [InlineData("0,0 6,0 6,6 4,6 4,2 2,2 2,6 0,6", 28f)]
    [InlineData("0,0 5,1 10,0 6,4 5,10 4,4", 25f)]
    public void Triangles_fill_exactly_the_outline(string outline, float area)
    {
        Vector2[] points = [.. outline.Split(' ').Select(p => p.Split(',')).Select(p => new Vector2(int.Parse(p[0]), int.Parse(p[1])))];
        float sum = 0f;
        foreach (int[] t in SpriteMeshes.Triangulate(points).Chunk(3))
        {
            var (a, b) = (points[t[1]] - points[t[0]], points[t[2]] - points[t[0]]);
            sum += Math.Abs(a.X * b.Y - a.Y * b.X) / 2f;
        }
        Assert.Equal(area, sum, 3);
    }

    private static void PutOn(CatalogueItem item, SceneObject container)
        => AssetLoader.Instance.LoadAsset(new SceneAssetData(item.Pack, item.SubCategory, item.Number) { AssetContainer = container });
}
