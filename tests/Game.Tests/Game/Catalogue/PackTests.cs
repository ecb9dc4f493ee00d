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
