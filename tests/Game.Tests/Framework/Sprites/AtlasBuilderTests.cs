namespace Game;

public class AtlasBuilderTests
{
    [Theory]
    [InlineData("S/a10.png S/a2.png T/a1.png", "a1 a2 a10")]
    [InlineData("walk12_b3 walk12_b20 walk9_b100 S/.png", " walk9_b100 walk12_b3 walk12_b20")]
    [InlineData("b.png.png a99999999999.png", "a99999999999 b")]
    public void Pictures_are_named_after_their_files_and_sorted_as_people_count(string paths, string expected)
    {
        var pictures = new KorvoSpriteAtlasBuilderTextureListContainer();
        Array.ForEach(paths.Split(' '), pictures.Add);
        pictures.SortByName();
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, pictures.Count).Select(i => pictures[i].Name)));
    }

    [Fact]
    public void Densities_sort_from_the_largest_and_refuse_impossible_values()
    {
        List<AssetResolution> densities = [new() { Scale = 0f, DicingSize = 1 }, new() { Scale = 4f }, new() { Scale = 1.5f }];
        densities.Sort();
        Assert.Equal(("@4x @1.5x @1x", 64), (string.Join(' ', densities), densities[2].DicingSize));
        Assert.Equal((true, false), (densities[2] == new AssetResolution(), densities.Contains(new AssetResolution())));
        Assert.Equal("1024 x 512, 12.50% of wastage", new AtlasBuilderResolutionAtlas(12.5f, 1024, 512).ToString());
    }

    [Fact]
    public void Older_settings_are_taken_over_once_and_survive_their_text_form()
    {
        using var test = new TestEngine();
        Shaders.Register();
        var builder = new KorvoSpriteAtlasBuilder { m_ScaleFactor = 2f, m_CustomShader = Shader.Find(Shaders.CLIP_WIDTH), Settings = { DiscardColor = Color.Green } };
        builder.OnBeforeSerialize();
        builder.m_ScaleFactor = 3f;
        builder.OnBeforeSerialize();

        var copy = builder.Settings.Copy();
        KorvoSpriteAtlasBuildSettings.DeserializeJson("""{"UseDicing": true}""", copy);
        KorvoSpriteAtlasBuildSettings.DeserializeJson("""{"ScaleFactor": 9, "UseDicing": "no"}""", copy);
        Assert.Equal((2f, builder.m_CustomShader, Color.Green, true), (copy.ScaleFactor, copy.CustomShader, copy.DiscardColor, copy.UseDicing));
        Assert.StartsWith("Error", Assert.Single(test.Lines), StringComparison.Ordinal);
    }
}
