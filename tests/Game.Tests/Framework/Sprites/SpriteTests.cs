namespace Game;

public class SpriteTests
{
    [Theory]
    [InlineData(3f, true, 2f)]
    [InlineData(2f, true, 2f)]
    [InlineData(0.8f, true, 1f)]
    [InlineData(5f, true, 4f)]
    [InlineData(3f, false, 1f)]
    public void A_sprite_takes_the_largest_resolution_that_has_it_and_suits_the_screen(float screen, bool isInSecond, float expected)
    {
        using var stage = new TouchStage();
        var atlas = Atlas("a", "b");
        if (!isInSecond)
            atlas.Resolutions[1].SpriteDataList["b"].material = "";
        KorvoSprite.ScreenScale = screen;
        KorvoSprite.ScreenScale = 0f;
        var sprite = new SceneObject("Sprite").Add(new KorvoSprite { AtlasData = atlas, CurrentSprite = "b" });
        Assert.Equal(expected, sprite.Resolution!.Scale);
    }

    [Fact]
    public void An_unknown_name_shows_the_first_picture_and_a_copy_has_a_mesh_of_its_own()
    {
        using var stage = new TouchStage();
        var sprite = new SceneObject("Sprite").Add(new KorvoSprite { AtlasData = Atlas("a", "b"), CurrentSprite = "b" });
        sprite.SwitchSprite("nothing");
        Assert.Equal("a", sprite.CurrentSprite);
        sprite.SpriteId = 2;
        Assert.Equal(0, sprite.SpriteId);

        var copy = sprite.Owner.Duplicate<KorvoSprite>();
        copy.Alpha = 0.5f;
        Assert.Equal((1f, 0.5f), (sprite.SpriteMesh!.Colors[0].A, copy.SpriteMesh!.Colors[0].A));

        copy.SwitchCollectionAndSprite(Atlas("c", "d"), "d");
        Assert.Equal("d", copy.CurrentSprite);
    }

    [Fact]
    public void A_material_that_the_game_put_there_stays_and_shows_the_new_picture()
    {
        using var stage = new TouchStage();
        Resources.Add("page", () => new Material { MainTexture = new Texture(4, 4) });
        Resources.Add("other", () => new Material { MainTexture = new Texture(4, 4) });
        var atlas = Atlas("a", "b");
        foreach (var resolution in atlas.Resolutions)
            resolution.SpriteDataList["b"].material = "other";
        var sprite = new SceneObject("Sprite").Add(new KorvoSprite { AtlasData = atlas });
        Assert.Same(Resources.Load<Material>("page"), sprite.MeshRenderer.SharedMaterial);

        var grey = new Material { MainTexture = sprite.MeshRenderer.SharedMaterial!.MainTexture };
        sprite.MeshRenderer.SharedMaterial = grey;
        sprite.CheckForOriginalMaterial();
        sprite.SwitchSprite("b");
        Assert.NotSame(Resources.Load<Material>("other"), sprite.MeshRenderer.SharedMaterial);
        Assert.Same(Resources.Load<Material>("other")!.MainTexture, sprite.MeshRenderer.SharedMaterial!.MainTexture);
    }

    [Fact]
    public void A_sprite_between_words_stays_clipped_at_its_next_picture()
    {
        using var stage = new TouchStage();
        Resources.Add("page", () => new Material { MainTexture = new Texture(4, 4) });
        var sprite = new SceneObject("Sprite").Add(new KorvoSprite { AtlasData = Atlas("a", "b") });
        var clipping = new Shader("Clipping", Effects.None);
        new SceneObject("Area").Add(new TextArea { defaultText = "#0", m_TextObjects = [sprite.Owner], m_ClippingImageShader = clipping });
        sprite.SwitchSprite("b");
        Assert.Same(clipping, sprite.MeshRenderer.SharedMaterial!.Shader);
    }

    [Fact]
    public void A_clip_goes_round_and_stands_still_while_the_game_is_paused()
    {
        using var stage = new TouchStage();
        var atlas = Atlas("a", "b", "c", "d");
        var clips = new SceneObject("Clips").Add(new KorvoSpriteAnimationData
        {
            AnimationClips = [new("wave", [.. atlas.Sprites.Select(name => new KorvoSpriteAnimationFrame(atlas, name))]) { FPS = 16f }],
        });
        var playing = new SceneObject("Playing").Add(new KorvoAnimatedSprite { AnimationData = clips });
        var still = new SceneObject("Still").Add(new KorvoAnimatedSprite { AnimationData = clips });
        playing.Play(0);
        still.Play(0);
        still.Pause();
        Assert.Equal("a", playing.CurrentSprite);
        stage.Step(4 * 6);
        Assert.Equal(("c", "a"), (playing.CurrentSprite, still.CurrentSprite));

        PauseManager.Instance.Pause();
        stage.Step(4);
        Assert.Equal("c", playing.CurrentSprite);
        PauseManager.Instance.Resume();
        stage.Step(4);
        Assert.Equal(("d", "a"), (playing.CurrentSprite, still.CurrentSprite));
    }

    private static KorvoSpriteAtlasData Atlas(params string[] names)
    {
        var resolutions = new[] { 4f, 2f, 1f }.Select(scale => new AtlasDataResolution(scale)).ToList();
        foreach (var resolution in resolutions)
            foreach (string name in names)
                resolution.SpriteDataList.Add(name, new SpriteData { name = name, vertices = new Vector3[4], uvs = new Vector2[4], material = "page" });
        return new SceneObject("Atlas").Add(new KorvoSpriteAtlasData { Sprites = names, Resolutions = resolutions });
    }
}
