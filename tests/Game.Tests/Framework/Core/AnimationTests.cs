using Curve = Framework.InterpolationAnimation.EaseInOutType;

namespace Game;

public class AnimationTests
{
    private static InterpolationAnimation Slide(SceneObject thing, float seconds, Curve curve = Curve.Linear,
        InterpolationAnimation.InterpolationCompleteDelegate? done = null, bool canPause = true)
        => InterpolationAnimation.InterpolateObject(thing, new(64f, 0f, 0f), new(0f, 0f, 10f), new(2f), seconds, curve, done, canPause);

    [Theory]
    [InlineData(Curve.Linear, 0.5)]
    [InlineData(Curve.Quad, 0.5)]
    [InlineData(Curve.Expo, 0.25)]
    [InlineData(Curve.Cubique, 0.125)]
    [InlineData(Curve.QuadEaseOut, 0.75)]
    public void Curves_meet_at_both_ends(Curve curve, float middle)
    {
        Assert.Equal([0f, middle, 1f, 1f],
            new[] { 0f, 1f, 2f, 3f }.Select(time => MathF.Round(InterpolationAnimation.GetInterpolationRatio(0f, 2f, time, curve), 5)));
    }

    [Fact]
    public void A_panel_slides_turns_the_short_way_and_reports()
    {
        using var engine = new TestEngine();
        var panel = new SceneObject("Panel") { Transform = { LocalEulerAngles = new(0f, 0f, 350f) } };
        SceneObject? reported = null;
        var slide = Slide(panel, 1f, done: thing => reported = thing);
        slide.StartAnimation();
        slide.StartAnimation();

        // it leaves from where it stands in the frame after its start
        panel.Transform.LocalPosition = new(-64f, 0f, 0f);
        engine.Step(32);
        Assert.Equal(new(0f, 0f, 0f), panel.Transform.LocalPosition);
        Assert.Equal(0f, panel.Transform.LocalEulerAngles.Z, 0.001f);
        Assert.Equal(1.5f, panel.Transform.LocalScale.X);

        engine.Step(33);
        Assert.Same(panel, reported);
        Assert.Equal((64f, 10f, 2f), (panel.Transform.LocalPosition.X, panel.Transform.LocalEulerAngles.Z, panel.Transform.LocalScale.X));
        Assert.Equal(0, panel.Transform.ChildCount);
    }

    [Fact]
    public void A_camera_moves_and_zooms()
    {
        using var engine = new TestEngine();
        var camera = new SceneObject("Camera").Add<Camera>();
        InterpolationAnimation.InterpolateCamera(camera, new(64f, 0f, 0f), default, 256f, 1f, Curve.Linear, null).StartAnimation();
        engine.Step(32);
        Assert.Equal((32f, 384f), (camera.Transform.LocalPosition.X, camera.OrthographicSize));
        engine.Step(33);
        Assert.Equal((64f, 256f), (camera.Transform.LocalPosition.X, camera.OrthographicSize));
    }

    [Fact]
    public void What_covers_or_pauses_a_slide_only_holds_it()
    {
        using var engine = new TestEngine();
        var tray = new SceneObject("Tray");
        int ends = 0;
        Slide(tray, 1f, done: _ => ends++).StartAnimation();
        var stubborn = new SceneObject("Stubborn");
        Slide(stubborn, 1f, done: _ => ends++, canPause: false).StartAnimation();
        engine.Step(32);

        tray.IsActive = false;
        engine.Step(10);
        Assert.Equal(32f, tray.Transform.LocalPosition.X);
        tray.IsActive = true;

        PauseManager.Instance.Pause();
        engine.Run(1);
        Assert.Equal((32f, 64f, 1), (tray.Transform.LocalPosition.X, stubborn.Transform.LocalPosition.X, ends));
        PauseManager.Instance.Resume();
        engine.Run(1);
        Assert.Equal((64f, 2), (tray.Transform.LocalPosition.X, ends));
    }

    [Fact]
    public void A_slide_goes_on_when_the_pause_ended_while_it_was_covered()
    {
        using var engine = new TestEngine();
        var tray = new SceneObject("Tray");
        Slide(tray, 1f).StartAnimation();
        engine.Step(32);

        PauseManager.Instance.Pause();
        tray.IsActive = false;
        PauseManager.Instance.Resume();
        tray.IsActive = true;
        engine.Run(1);
        Assert.Equal(64f, tray.Transform.LocalPosition.X);
    }

    [Fact]
    public void A_pause_holds_the_clips_that_play_and_switches_no_other_on()
    {
        using var game = new TestGame();
        ClipPlayer Walk(bool isEnabled)
        {
            var player = new SceneObject("Walker").Add(new ClipPlayer { m_Clips = [new("Walk", new ClipKey(1f, X: 64f))], Enabled = isEnabled });
            player.Owner.KeepAcrossScenes();
            player.Play("Walk");
            return player;
        }
        var (playing, off, gone) = (Walk(true), Walk(false), Walk(true));

        PauseManager.Instance.Pause();
        gone.Owner.Destroy();
        game.Run(0.2);
        Assert.Equal(0f, playing.Transform.LocalPosition.X);
        PauseManager.Instance.Resume();
        game.Run(1.1);
        Assert.Equal((64f, 0f), (playing.Transform.LocalPosition.X, off.Transform.LocalPosition.X));
    }

    [Fact]
    public void A_stopped_slide_stays_where_it_is()
    {
        using var engine = new TestEngine();
        var panel = new SceneObject("Panel");
        int ends = 0;
        var slide = Slide(panel, 1f, done: _ => ends++);
        slide.StartAnimation();
        engine.Step(32);
        slide.StopAnimation();
        slide.StopAnimation();
        engine.Run(1);
        Assert.Equal((32f, 1), (panel.Transform.LocalPosition.X, ends));

        Slide(panel, 0f, done: _ => ends++).StartAnimation();
        engine.Step();
        Assert.Equal((64f, 2), (panel.Transform.LocalPosition.X, ends));
    }
}
