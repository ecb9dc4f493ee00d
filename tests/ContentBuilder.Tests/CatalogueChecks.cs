namespace ContentBuilder.Tests;

public class CatalogueChecks
{
    [Theory]
    [InlineData("MirellePack Backgrounds 1, MirellePack Hats 1, MirellePack Hats 2", null)]
    [InlineData("MirellePack Hats 1", "MirellePack needs a first background")]
    [InlineData("MirellePack Backgrounds 1, MirellePack Backgrounds 3", "Backgrounds of MirellePack have no number 2, but a number 3.")]
    [InlineData("MirellePack Backgrounds 1, CowgirlPack Hats 2", "Hats of CowgirlPack have no number 1, but a number 2.")]
    [InlineData("MirellePack Backgrounds 1, MirellePack Backgrounds 1", "MirellePack_Backgrounds_Backgrounds_01 is there twice.")]
    [InlineData("MirellePack Backgrounds 1, CowgirlPack Tops 1", "CowgirlPack has tops but no bottoms")]
    [InlineData("MirellePack Backgrounds 1, CowgirlPack Bottoms 1", "CowgirlPack has bottoms but no tops")]
    [InlineData("MirellePack Backgrounds 1, CowgirlPack Characters 1, CowgirlPack HairStyles 1, CowgirlPack Dresses 1", "CowgirlPack has a character but no Shoes")]
    [InlineData("MirellePack Backgrounds 1, PiratePack Hats 1", "'PiratePack' is no pack")]
    [InlineData("MirellePack Backgrounds 1, MirellePack Gloves 1", "'Gloves' of MirellePack is no sub-category")]
    [InlineData("MirellePack Backgrounds 1, MirellePack Unknown 1", "'Unknown' of MirellePack is no sub-category")]
    [InlineData("MirellePack Backgrounds 1, MirellePack TextBubbles 1", "MirellePack_TextBubbles_TextBubbles_01: text bubbles have a room for their text")]
    [InlineData("MirellePack Backgrounds \"1\"", "cannot be read")]
    public void A_fault_is_told_in_a_sentence(string items, string? fault)
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, $"[{string.Join(",", items.Split(", ").Select(i => i.Split(' ')).Select(i =>
            $$"""{"pack": "{{i[0]}}", "subCategory": "{{i[1]}}", "number": {{i[2]}}, "recipe": "any"}"""))}]");
        var error = Record.Exception(() => new Catalogue(file, ["MirellePack", "CowgirlPack"]));
        File.Delete(file);

        Assert.Equal(fault is null, error is null);
        Assert.StartsWith(fault ?? "", error?.Message ?? "");
    }
}
