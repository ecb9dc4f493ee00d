using static Game.DLCPacksManager;

namespace Game;

public class PackTests
{
    [Fact]
    public void The_shipped_packs_come_in_their_order_and_bundles_stay_out_of_the_menus()
    {
        using var engine = new TestEngine();
        int announced = 0;
        onPacksDataParsed += () => announced++;
        DLCPacksManager.Instance.Init();

        Assert.Equal(
        [
            DLCPacks.MirellePack, DLCPacks.TessalyPack, DLCPacks.QuenbyPack, DLCPacks.OlvineJamPack, DLCPacks.DravinPack,
            DLCPacks.ChristmasPack, DLCPacks.BallerinaPack, DLCPacks.PrincessPack, DLCPacks.SummerFunPack, DLCPacks.CowgirlPack,
        ], DLCPacksManager.Instance.OrderedPacks);
        Assert.Equal(15, DLCPacksManager.Instance.Packs.Count);
        Assert.Equal(4, DLCPacksManager.Instance.FriendsPackContents.Count);
        Assert.Equal(1, announced);
    }

    [Fact]
    public void A_hidden_pack_is_offered_nowhere_but_kept_pictures_keep_its_things()
    {
        using var game = new TestGame();
        game.Run(0.5);
        DLCPacksManager.Instance.Packs.Single(pack => pack.DLCPack == DLCPacks.MirellePack).PackIndex = HIDDEN;
        FlowManager.Instance.TriggerAction("GO_TO_STICKER_GAME");
        game.Run(2);
        var stickers = StickerScreen.Tabs.m_SubjectsList.Cast<StickerTab>().SelectMany(tab => tab.m_ScrollData!.ComponentList).Select(entry => entry.ItemId).ToList();
        Assert.NotNull(StickerScreen.Put(StickerScreen.KITTEN).GetInChildren<SpriteRenderer>()!.Sprite);

        FlowManager.Instance.TriggerAction("GO_TO_PHOTO_FUN");
        game.Run(2);
        game.OpenAlbum();
        Assert.All([stickers, SceneObject.FindFirst<AlbumGrid>()!.Pictures.Select(picture => Path.GetFileName(picture.File))], offered =>
        {
            Assert.Contains(offered, name => name.Contains("TessalyPack", StringComparison.Ordinal));
            Assert.DoesNotContain(offered, name => name.Contains("MirellePack", StringComparison.Ordinal));
        });
    }

    [Fact]
    public void A_bad_entry_costs_only_itself()
    {
        using var engine = new TestEngine();
        DLCPacksManager.Instance.LoadDLCPacks("""
            {"packs": [
              {"packName": "QuenbyPack", "packIndex": 3, "isPurchasable": true, "isDownloadable": true, "collections": ["friends", "NONE"]},
              {"packName": "NoSuchPack", "packIndex": 1, "isPurchasable": true, "isDownloadable": true, "collections": []},
              {"packName": "PrincessPack", "packIndex": -999, "isPurchasable": true, "isDownloadable": true, "collections": ["THEMES", "ALLPACKS"]},
              {"packName": "AllThemesPack", "packIndex": -999, "isPurchasable": true, "isDownloadable": true, "collections": ["THEMES"]},
              {"packName": "TessalyPack", "packIndex": 2, "collections": []},
              7,
              {"packName": "MirellePack", "isPurchasable": false, "isDownloadable": false, "collections": []}
            ]}
            """);
        var packs = DLCPacksManager.Instance;

        Assert.Equal([DLCPacks.MirellePack, DLCPacks.QuenbyPack], packs.OrderedPacks);
        Assert.Equal([DLCPacks.PrincessPack], packs.ThemesPackContents);
        Assert.Equal([false, true, true, false], new[] { DLCPacks.QuenbyPack, DLCPacks.PrincessPack, DLCPacks.AllThemesPack, DLCPacks.DravinPack }.Select(packs.IsBundlePack));
        Assert.Equal(3, engine.Lines.Count(line => line.Contains("left out", StringComparison.Ordinal)));
    }
}
