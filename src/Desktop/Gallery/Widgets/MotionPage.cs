/*
 * Demonstrates frame animation and the effects around it, one per cell. Count makes a clip of the
 * pictures 1 to 6, and AddPlayer puts a clip on a sprite that reports its start and end and plays
 * again on a tap; the cells for wrap modes, reverse play and events differ only in what they
 * change on these two. The other cells build their own sprite or picture and drive it by a tween,
 * a manager or a button.
 */
using static Framework.KorvoSpriteAnimationClip;

namespace Game;

internal static class MotionPage
{
    /// <summary>
    /// There is a cell for each wrap mode. The other seven take 14 of the grid's 24 places, which
    /// leaves room for five modes at most.
    /// </summary>
    public static Cell[] Cells() =>
    [
        .. Enum.GetValues<eWrapMode>().Select(mode => new Cell($"KorvoAnimatedSprite: {mode}", cell => AddPlayer(cell, mode.ToString(), Count(mode)))),
        new("KorvoAnimatedSprite: in reverse", cell => AddPlayer(cell, "Reverse", Count(eWrapMode.LOOP)).PlayReverseOnStart = true),
        new("KorvoAnimatedSprite: events", FrameEvents),
        new("KorvoAnimationCurveSprite", Curve),
        new("AnimationEffects", Pulse),
        new("AnimationLoopManager", LoopWithSound),
        new("UIShineEffect", Shine),
        new("PauseManager", Pause),
    ];

    /// <summary>From one to six.</summary>
    public static KorvoSpriteAnimationClip Count(eWrapMode mode)
        => new("Count", Enumerable.Range(1, 6).Select(number => new KorvoSpriteAnimationFrame(Cell.Atlas, $"{number}"))) { FPS = 4f, WrapMode = mode };

    // a tap plays it again
    private static KorvoAnimatedSprite AddPlayer(Cell cell, string name, KorvoSpriteAnimationClip clip)
    {
        var clips = cell.Owner.Add(new KorvoSpriteAnimationData { AnimationClips = [clip] });
        var sprite = cell.AddSprite(name, "1", 0f, 0f, 1.3f, new KorvoAnimatedSprite { AnimationData = clips, PlayAutomaticallyOnStart = true });
        sprite.m_AnimationStartedDelegate += (_, _) => cell.Say("started");
        sprite.m_AnimationCompleteDelegate += (_, _) => cell.Say("completed; tap it");
        // The button needs a collider on its object to be touched.
        sprite.Owner.Add<BoxCollider>();
        // The direction is read at the tap and not when the player is made, because the reverse
        // cell sets it only after AddPlayer has returned.
        sprite.Owner.Add<UIButton>().ButtonFiredResponse += () => sprite.Play(0, sprite.PlayReverseOnStart);
        return sprite;
    }

    private static void FrameEvents(Cell cell)
    {
        var clip = Count(eWrapMode.LOOP);
        // Indices start at 0 and pictures at 1, so index 2 is the three and 5 the six. Count makes
        // new frames on each call, so the marks don't reach other cells' clips.
        foreach (var (index, word) in new[] { (2, "three"), (5, "six") })
            (clip.ClipFrames[index].TriggerEvent, clip.ClipFrames[index].EventInfo) = (true, word);
        AddPlayer(cell, "Events", clip).m_AnimationEventDelegate += (_, _, frame, _) => cell.Say(frame.EventInfo);
    }

    // it counts up while it fades in, and is gone for a moment before it begins again
    private static void Curve(Cell cell)
    {
        var sprite = cell.AddSprite("Curve", "1", 0f, 0f, 1.3f, new KorvoAnimationCurveSprite { IsAnimatingSpriteId = true, IsAnimatingAlpha = true, IsAnimatingRenderer = true });
        // Looked up once, as the tween writes a sprite's id and not its name in every step.
        int[] ids = [.. Enumerable.Range(1, 6).Select(number => sprite.GetSpriteIdFromName($"{number}"))];
        cell.Shown += Run;
        cell.Say("driven by Tweens");

        // Passes itself as what to do at the end, so the count starts over each time; the sprite
        // is the owner.
        void Run() => Tweens.Start(0f, 7f, 3f, Write, Ease.Linear, Run, owner: sprite);

        // The count runs from 0 to 7. At 2.5 it shows ids[2], the three, with an alpha of 0.55;
        // from 5 on, the index is held at 5, the last. The renderer's value falls below zero after
        // 6.5, which makes the gap before the next round.
        void Write(float count) => (sprite.m_AnimationSpriteId, sprite.Alpha, sprite.m_IsRendererEnabled) = (ids[Math.Min((int)count, 5)], 0.3f + count / 10f, 6.5f - count);
    }

    private static void Pulse(Cell cell)
    {
        var pulse = cell.Owner.AddPicture("Effects/sparkle-heart", -45f, 0f, 90f).Owner.Add<AnimationEffects>();
        cell.Shown += Switch;
        cell.AddButton("Pulse", "Film/pause", 65f, 0f, Switch);

        // The line is the state: as it doesn't say "pulsing" at first, the call from Shown starts
        // the effect. It is read again after Say, so the second test sees the new word.
        void Switch()
        {
            cell.Say(cell.Line == "pulsing" ? "at rest" : "pulsing");
            if (cell.Line == "pulsing")
                pulse.StartAnimation();
            else
                pulse.StopAnimation();
        }
    }

    private static void LoopWithSound(Cell cell)
    {
        SpriteFrame Frame(int number, string mark = "") => new(InterfaceArt.Find($"Gallery/{number}"), mark);
        var sprite = cell.Owner.AddGroup("Loop").Add(new AnimatedSprite
        {
            Sprite = Frame(1).Sprite, Size = new(104f),
            Clips = [new("idle", [Frame(1), Frame(2), Frame(1)], 5f), new("moving", [Frame(3), Frame(4), Frame(5), Frame(6, "triggerSound"), Frame(1)], 5f)],
        });
        sprite.Completed += (_, id) => cell.Say($"{sprite.Clips[id].Name} clip completed");
        sprite.Owner.Add(new AnimationLoopManager
        {
            loopAnimation = sprite, clipToPlayAfterRandomInterval = 1, minWaitTimeBetweenLoop = 0.5f, maxWaitTimeBetweenLoop = 1.5f,
            minNumberOfLoopsBeforeAnimation = 1, maxNumberOfLoopsBeforeAnimation = 2, sfxListToPlayOnAnimationTrigger = [Cell.Sound("sparkle")],
        });
    }

    private static void Shine(Cell cell)
    {
        var sprite = cell.AddSprite("Shine", "hello_EN", 0f, 0f, 1.1f, new KorvoSprite());
        // A material of its own, so the shader doesn't spread to other sprites of the atlas.
        sprite.MeshRenderer.SharedMaterial = new(Shader.Find(Shaders.SHINE));
        sprite.Owner.Add(new UIShineEffect { m_Renderer = sprite.MeshRenderer, m_ShiningTime = 1f });
        cell.Say("every four seconds");
    }

    private static void Pause(Cell cell) => cell.AddButton("Pause", "Film/pause", 0f, 0f, width: 110f, fired: () =>
    {
        if (PauseManager.Instance.IsPaused)
            PauseManager.Instance.Resume();
        else
            PauseManager.Instance.Pause();
        // Asks the manager again after the switch, so the line tells the state that really holds.
        cell.Say(PauseManager.Instance.IsPaused ? "clips and tweens wait" : "all goes on");
    });
}
