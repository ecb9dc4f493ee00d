using System.IO.Compression;
using static Framework.KorvoSpriteAnimationClip;

namespace Game;

public sealed class SpriteAnimationTests : IDisposable
{
    private readonly TouchStage m_Stage = new();
    private readonly List<string> m_Told = [];

    public void Dispose() => m_Stage.Dispose();

    // Four frames, 1 to 4; a step is so many of them. "!" is the end of the clip.
    [Theory]
    [InlineData(eWrapMode.LOOP, false, 1f, "1 2 3 4 1 2")]
    [InlineData(eWrapMode.LOOP, true, 1f, "1 3 2 1 4 3")]
    [InlineData(eWrapMode.LOOP, false, 2.4f, "1 3 1 4")]
    [InlineData(eWrapMode.ONCE, false, 1f, "1 2 3 4 ! 4 4")]
    [InlineData(eWrapMode.ONCE, true, 0.5f, "1 4 3 3 2 2 ! 1 1")]
    [InlineData(eWrapMode.ONCE, false, 9f, "1 ! 4")]
    [InlineData(eWrapMode.SINGLE, false, 0.1f, "1 ! 1 1")]
    [InlineData(eWrapMode.PING_PONG, false, 1f, "1 2 3 4 3 2 1 2 3 4 3")]
    [InlineData(eWrapMode.PING_PONG, false, 8f, "1 3 3 1")]
    [InlineData(eWrapMode.PING_PONG_ONCE, false, 1f, "1 2 3 4 3 2 1 ! 1 1")]
    [InlineData(eWrapMode.PING_PONG_ONCE, false, 3f, "1 4 1 ! 1")]
    [InlineData(eWrapMode.PING_PONG_ONCE, false, 10f, "1 ! 1")]
    [InlineData(eWrapMode.PING_PONG_ONCE, true, 1f, "1 3 2 1 2 3 4 ! 4")]
    public void A_clip_shows_its_frames_as_its_wrap_mode_says(eWrapMode mode, bool isReversed, float step, string expected)
    {
        var sprite = Add(Clip(mode, step));
        sprite.Play(0, isReversed);
        m_Told.Add(sprite.CurrentSprite);
        while (m_Told.Count < expected.Split(' ').Length)
        {
            m_Stage.Step();
            m_Told.Add(sprite.CurrentSprite);
        }
        Assert.Equal((expected, !expected.Contains('!')), (string.Join(' ', m_Told), sprite.IsPlaying));
    }

    [Theory]
    [InlineData(0, 0.5f, 2, "0 1")]
    [InlineData(1, 2f, 1, "1 2 3")]
    [InlineData(3, 2f, 1, "3 0 1")]
    public void Every_frame_that_is_passed_raises_its_event(int first, float step, int steps, string expected)
    {
        var sprite = Add(Clip(eWrapMode.LOOP, step));
        sprite.m_AnimationEventDelegate += (_, _, _, index) => m_Told.Add($"{index}");
        sprite.PlayFromFrame("Count", first);
        m_Stage.Step(steps);
        Assert.Equal(expected, string.Join(' ', m_Told));
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(2, 0)]
    [InlineData(1, 0)]
    [InlineData(0, 4)]
    public void What_cannot_be_played_ends_the_clip_and_counts_as_completed(int clip, int frame)
    {
        var sprite = Add(Clip(eWrapMode.LOOP, 1f), new("Empty"));
        sprite.Play(0);
        sprite.PlayFromFrame(clip, frame);
        m_Stage.Step(2);
        Assert.Equal(("!", "1", null), (Assert.Single(m_Told), sprite.CurrentSprite, sprite.CurrentClip));
    }

    [Theory]
    [InlineData("started")]
    [InlineData("frame")]
    [InlineData("completed")]
    public void A_listener_can_lead_on_to_another_clip(string when)
    {
        var sprite = Add(Clip(eWrapMode.ONCE, 9f), Clip(eWrapMode.ONCE, 0.01f));
        sprite.m_AnimationStartedDelegate += (_, id) => sprite.ClipId = when == "started" ? 1 : id;
        sprite.m_AnimationEventDelegate += (_, _, _, index) => Lead(when == "frame" && index == 2);
        sprite.m_AnimationCompleteDelegate += (_, _) => Lead(when == "completed");
        sprite.Play(0);
        m_Stage.Step(3);
        Assert.Equal((sprite.AnimationData!.AnimationClips[1], true, "1"), (sprite.CurrentClip, sprite.IsPlaying, sprite.CurrentSprite));

        void Lead(bool isTime)
        {
            if (isTime)
                sprite.Play(1);
        }
    }

    [Fact]
    public void A_clip_that_is_chosen_before_the_sprite_is_attached_stays_chosen_and_can_be_scrubbed()
    {
        var clips = Add(Clip(eWrapMode.LOOP, 1f), new("Other", [new(Cell.Atlas, "5"), new(Cell.Atlas, "6")])).AnimationData;
        var sprite = new SceneObject("Sprite").Add(new KorvoAnimatedSprite { ClipId = 1, AnimationData = clips });
        Assert.Equal("5", sprite.CurrentSprite);
        sprite.Play(sprite.ClipId);
        sprite.SetRatio(1f);
        Assert.Equal(("6", 2f), (sprite.CurrentSprite, sprite.ClipTime));
    }

    [Fact]
    public void A_pulse_may_begin_at_any_time_and_again_and_comes_back_to_its_size()
    {
        var pulse = new SceneObject("Pulse") { Transform = { LocalScale = new(2f) } }.Add<AnimationEffects>();
        for (int i = 0; i < 2; i++)
        {
            pulse.StartAnimation();
            Assert.Equal(2f, pulse.Transform.LocalScale.X);
            m_Stage.Step(17);
            Assert.Equal(2.5f, pulse.Transform.LocalScale.X, 0.01f);
        }
        pulse.StopAnimation();
        m_Stage.Step(5);
        Assert.InRange(pulse.Transform.LocalScale.X, 2.2f, 2.3f);
        m_Stage.Step(6);
        Assert.Equal(new(2f), pulse.Transform.LocalScale);
    }

    [Theory]
    [InlineData(AnimationLoopManager.LoopType.FixedLoop, 1, "^10$")]
    [InlineData(AnimationLoopManager.LoopType.FixedLoop, 0, "^00$")]
    [InlineData(AnimationLoopManager.LoopType.InfiniteLoop, 1, "^(10{2,7}){9,}(10{0,7})$")]
    public void A_loop_plays_its_moving_clip_first_and_then_now_and_then(AnimationLoopManager.LoopType type, int moving, string pattern)
    {
        var picture = InterfaceArt.Find("Gallery/1");
        var sprite = new SceneObject("Loop").Add(new AnimatedSprite { Clips = [new("idle", picture), new("moving", picture)] });
        sprite.Completed += (_, clip) => m_Told.Add($"{clip}");
        sprite.Owner.Add(new AnimationLoopManager
        {
            loopAnimation = sprite, loopType = type, clipToPlayAfterRandomInterval = moving, afterLoopBehaviour = AnimationLoopManager.AfterLoopBehaviour.Hide,
            loopIntervalType = AnimationLoopManager.LoopIntervalType.FixedLoopInterval,
        });
        m_Stage.Step(400);
        Assert.Matches(pattern, string.Concat(m_Told));
        Assert.True(type == AnimationLoopManager.LoopType.InfiniteLoop || !sprite.Enabled);
    }

    [Fact]
    public void A_sprite_of_the_older_format_is_drawn_once_its_number_is_a_name()
    {
        var sprite = new SceneObject("Old").Add(new KorvoSprite { AtlasData = Cell.Atlas, m_SpriteId = 2 });
        Assert.Null(sprite.SpriteMesh);
        sprite.OnBeforeSerialize();
        Assert.Equal((Cell.Atlas.Sprites[2], 4), (sprite.CurrentSprite, sprite.SpriteMesh!.VertexCount));
        Assert.Equal((1f, 2f), (KorvoSprite.ScreenScaleOf("IPHONE4,1", 326f), KorvoSprite.ScreenScaleOf("Tablet", 264f)));
    }

    [Fact]
    public void An_atlas_takes_its_material_from_its_bundle_and_the_shader_from_the_game()
    {
        Shaders.Register();
        using var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        {
            Add("bundle.json", """{"assets": [{"name": "Gallery", "kind": "material", "file": "m"}, {"name": "Gallery", "kind": "texture", "file": "t"}]}"""u8);
            Add("m", """{"shader": "Korvo Studios/Shine", "texture": "Gallery"}"""u8);
            Add("t", new Texture(3, 3).ToPng());

            void Add(string name, ReadOnlySpan<byte> content)
            {
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(content);
            }
        }
        Cell.Atlas.SourceBundle = AssetBundle.LoadFromMemory(file.ToArray());
        var material = new SceneObject("Sprite").Add(new KorvoSprite { AtlasData = Cell.Atlas }).MeshRenderer.SharedMaterial!;
        Assert.Equal((3, Effects.Shine), (material.MainTexture!.Width, material.Shader.Effects));
    }

    private static KorvoSpriteAnimationClip Clip(eWrapMode mode, float framesAStep)
        => new("Count", "1234".Select(name => new KorvoSpriteAnimationFrame(Cell.Atlas, $"{name}") { TriggerEvent = true })) { WrapMode = mode, FPS = framesAStep / (float)TestEngine.FRAME };

    private KorvoAnimatedSprite Add(params KorvoSpriteAnimationClip[] clips)
    {
        var home = new SceneObject("Sprite");
        return home.Add(new KorvoAnimatedSprite { AnimationData = home.Add(new KorvoSpriteAnimationData { AnimationClips = clips }), m_AnimationCompleteDelegate = (_, _) => m_Told.Add("!") });
    }
}
