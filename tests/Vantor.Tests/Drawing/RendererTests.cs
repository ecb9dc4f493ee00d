namespace Vantor;

public sealed class RendererTests : IDisposable
{
    private readonly TestEngine m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Bounds_follow_at_once_on_inactive_objects_too()
    {
        var holder = new SceneObject("Holder") { IsActive = false };
        // 10 × 10 pixels of a picture of 40 × 20, cut out at its upper right corner
        var sprite = new Sprite(new Texture(64, 64), new Rect(5f, 5f, 10f, 10f), pixelsPerUnit: 2f) { FullSize = new(40f, 20f), Offset = new(30f, 10f) };
        var renderer = new SceneObject("Thing", holder).Add(new SpriteRenderer { Sprite = sprite });
        Assert.Equal(Bounds.FromMinMax(new(5f, 0f, 0f), new(10f, 5f, 0f)), renderer.Bounds);

        holder.Transform.Position = new(100f, 0f, 3f);
        renderer.Transform.LocalEulerAngles = new(0f, 0f, 90f);
        renderer.Transform.LocalScale = new(2f, 2f, 1f);
        AssertNear(new(95f, 15f, 3f), renderer.Bounds.Center);
        AssertNear(new(10f, 10f, 0f), renderer.Bounds.Size);
    }

    [Fact]
    public void A_stretched_sprite_keeps_its_borders()
    {
        var sprite = new Sprite(new Texture(40, 40)) { Border = new(10f, 10f, 10f, 10f) };
        var (_, _, x, _) = sprite.Stretch(new(100f, 40f));
        Assert.Equal(new SpriteStretch(-50f, -40f, 40f, 50f), x);
        (_, _, x, _) = sprite.Stretch(new(10f, 40f));
        Assert.Equal(new SpriteStretch(-5f, 0f, 0f, 5f), x);
    }

    [Fact]
    public void The_first_look_at_ones_own_material_makes_a_copy()
    {
        var shared = new Material { Color = Color.Red };
        var one = new SceneObject("One").Add(new SpriteRenderer { SharedMaterial = shared });
        var two = new SceneObject("Two").Add(new SpriteRenderer { SharedMaterial = shared });
        one.Material.Color = Color.Green;
        Assert.Same(one.Material, one.SharedMaterial);
        Assert.Same(shared, two.SharedMaterial);
        Assert.Equal(Color.Red, shared.Color);

        var copy = one.Owner.Duplicate<SpriteRenderer>();
        Assert.Equal(Color.Green, copy.SharedMaterial!.Color);
        one.Material.Color = Color.Blue;
        Assert.Equal(Color.Green, copy.Material.Color);
    }

    [Fact]
    public void Screen_points_and_world_points_match_in_any_viewport()
    {
        var camera = new SceneObject("Camera").Add(new Camera { Viewport = new(0.5f, 0.25f, 0.5f, 0.5f), OrthographicSize = 100f });
        camera.Transform.Position = new(10f, 20f, -30f);
        Assert.Equal(new Rect(384f, 256f, 384f, 512f), camera.PixelRect);
        AssertNear(new(576f, 512f, 35f), camera.WorldToScreen(new(10f, 20f, 5f)));
        AssertNear(new(85f, 120f, 0f), camera.ScreenToWorld(new(768f, 768f, 30f)));
        AssertNear(new(-0.5f, 0.5f, 0f), camera.ScreenToViewport(new(192f, 512f, 0f)));
        AssertNear(new(10f, 120f, -30f), camera.ViewportToWorld(new(0.5f, 1f, 0f)));

        camera.Aspect = 2f;
        AssertNear(new(210f, 120f, 0f), camera.ScreenToWorld(new(768f, 768f, 30f)));
    }

    [Fact]
    public void Clips_run_through_their_frames_and_tell_of_events_and_their_end()
    {
        var sprites = new[] { "a", "b", "c" }.Select(n => new Sprite(new Texture(1, 1)) { Name = n }).ToArray();
        var wave = new SpriteClip("wave", [new(sprites[0]), new(sprites[1], "sound"), new(sprites[2])], FramesPerSecond: 10f);
        var sprite = new SceneObject("Sprite").Add(new AnimatedSprite { Sprites = sprites, Clips = [new("still", sprites[2]), wave] });
        var heard = new List<string>();
        sprite.FrameEvent += (_, clip, frame, index) => heard.Add($"{clip.Name} {index} {frame.Event}");
        sprite.Completed += (_, id) => heard.Add($"{id} done");

        sprite.Play("wave");
        m_Game.Run(0.11);
        Assert.Equal("b", sprite.Sprite!.Name);
        m_Game.Run(0.25);
        Assert.Equal(["wave 1 sound", "1 done"], heard);

        sprite.SetSprite(0);
        sprite.Play("unknown");
        sprite.SetSprite("unknown");
        Assert.Equal(("a", false), (sprite.Sprite.Name, sprite.IsPlaying));
    }

    [Fact]
    public void Particles_fly_on_after_the_stop_until_the_last_is_gone()
    {
        var particles = new SceneObject("Sparks").Add(new ParticleSystem { Sprites = [new Sprite(new Texture(2, 2))], Burst = 3, Rate = 100f, Lifetime = 0.5f });
        particles.Play();
        m_Game.Run(0.3);
        Assert.True(particles.Bounds.Size.X > 10f);
        particles.Stop();
        m_Game.Run(0.4);
        Assert.True(particles.IsAlive);
        m_Game.Run(0.2);
        Assert.False(particles.IsAlive);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual)
        => Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"expected {expected}, is {actual}");
}
