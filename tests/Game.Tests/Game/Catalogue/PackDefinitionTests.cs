namespace Game;

public class PackDefinitionTests
{
    [Fact]
    public void Packs_and_items_find_each_other_and_bad_entries_are_left_out()
    {
        using var engine = new TestEngine();
        var definition = PackDefinition.Instance;
        definition.Configuration.LoadFromJsonString("""{"PACKS": {"MirellePack": ["A_01", "", 7, null, "A_01"], "QuenbyPack": "none", "B": ["B_01"]}}""");
        var pack = definition.GetPack("MirellePack")!;
        Assert.Equal(["A_01", "A_01"], pack.Items.Select(item => item.Name));
        Assert.Equal(["MirellePack", "MirellePack"], definition.Configuration.ItemToPackNameMap["A_01"]);
        Assert.Equal("MirellePack", Assert.Single(definition.Configuration.ItemToPackNameMap[""]));
        Assert.Equal("MirellePack", Assert.Single(definition.Configuration.ItemToPackNameMap["7"]));
        Assert.Empty(definition.GetPack("QuenbyPack")!.Items);
        Assert.Equal("QuenbyPack", definition.GetPackForItem("QuenbyPack")!.Name);
        Assert.Null(definition.GetPackForItem("C_01"));
        Assert.Equal(2, engine.Lines.Where(line => line.Contains("[PackDefinition]")).Distinct().Count());

        definition.Configuration.MoveItemToPack("A_01", "MirellePack", "B");
        Assert.Equal(["B_01", "A_01"], definition.GetPack("B")!.Items.Select(item => item.Name));
        Assert.Equal(["MirellePack", "B"], definition.GetPacksForItem("A_01").Select(p => p.Name));
        Assert.Equal("QuenbyPack", definition.Configuration.TrimPackNameFromSwrve("PACKS.QuenbyPack[2]"));
    }
}
