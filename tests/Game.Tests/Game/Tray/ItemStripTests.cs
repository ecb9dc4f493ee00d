using static Game.AssetsManager;

namespace Game;

public class ItemStripTests
{
    [Fact]
    public void Every_menu_fills_with_the_things_of_all_packs()
    {
        using var game = new TestGame();
        game.Run(0.5);
        var menu = ItemStrip.Build(new SceneObject("Tray"));
        var ear = new Ear();
        var packs = DLCPacksManager.Instance.OrderedPacks;
        foreach (var items in ItemCatalogue.Instance.Items.GroupBy(item => item.SubCategory))
        {
            var content = Load(items.First().Category, items.Key);
            game.Step();
            menu.ScrollData = content;

            var expected = items.OrderBy(item => packs.IndexOf(item.Pack)).ThenBy(item => item.Number).Select(item => (item.Name, item.Number, item.Pack)).ToList();
            if (items.Key is AssetsSubCategories.Legs or AssetsSubCategories.Frames or AssetsSubCategories.Banners)
                expected.Insert(0, ($"{expected[0].Name[..^3]}_00", ItemData.RESET, expected[0].Pack));
            var shown = content.ComponentList.Select(entry => (entry.ItemId, entry.m_ToBeDisplayed!.Get<ItemData>()!)).Select(entry => (entry.ItemId, entry.Item2.AssetIndex, entry.Item2.DLCPack));
            Assert.Equal(expected, shown);
            Assert.All(menu.ItemContainers, container => Assert.NotNull(container.Get<ItemContainer>()!.Item!.Get<SpriteRenderer>()!.Sprite));
            menu.ScrollData = Load(AssetsCategories.Unknown, AssetsSubCategories.Unknown);
            content.Owner.DestroyNow();
        }
        Assert.Equal(17, ear.Loaded);
        Assert.Empty(game.Complaints);
    }

    [Fact]
    public void No_finger_falls_between_two_things()
    {
        using var game = new TestGame();
        game.Run(0.5);
        var menu = ItemStrip.Build(new SceneObject("Tray"));
        var content = Load(AssetsCategories.Clothes, AssetsSubCategories.Tops);
        game.Step();
        menu.ScrollData = content;
        var places = menu.ItemContainers.Select(container => container.Get<BoxCollider>()!.Bounds).ToList();
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.Equal(pair.First.Max.X, pair.Second.Min.X, 0.01f));
    }

    private static MirelleScrollData Load(AssetsCategories category, AssetsSubCategories subCategory)
    {
        var loader = AssetLoader.Instance;
        string path = category == AssetsCategories.Unknown ? loader.GetEmptyScrollDataPrefabPath() : loader.GetScrollDataPrefabPath(category, subCategory);
        return loader.LoadPrefab(path, null, 0f, 0f, 0f)!.Get<MirelleScrollData>()!;
    }

    private sealed class Ear : IMessageHandler
    {
        public int Loaded;

        public Ear() => GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_ScrollDataLoaded);

        public void HandleMessage(int msg, object? param) => Loaded++;
    }
}
