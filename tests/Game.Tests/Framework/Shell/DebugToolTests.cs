using KorvoStudios.Cameras.DebugTools.GrayscaleContrast;

namespace Game;

public sealed class DebugToolTests : IDisposable
{
    private readonly TestGame m_Game = new();

    public DebugToolTests() => m_Game.Run(1.0);

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void The_grey_view_leaves_no_colour_and_goes_again_however_often_it_was_activated()
    {
        GrayscaleContrastRendering.Activate();
        GrayscaleContrastRendering.Activate();
        var grey = m_Game.Picture().GetPixels();
        Assert.DoesNotContain(grey, IsColoured);
        Assert.True(grey.Max(pixel => pixel.R) - grey.Min(pixel => pixel.R) > 0.9f);

        GrayscaleContrastRendering.Toggle();
        m_Game.Step();
        Assert.Contains(m_Game.Picture().GetPixels(), IsColoured);

        static bool IsColoured(Color pixel) => pixel.R != pixel.G || pixel.G != pixel.B;
    }

    [Theory]
    [InlineData(true, true, "DIALOG_PROMPT")]
    [InlineData(true, false, null)]
    [InlineData(false, true, null)]
    public void The_reset_button_is_there_only_for_testers(bool isForThisBuild, bool showsDebug, string? popup)
    {
        DisplayDebugButtons.DisplayDebugButton = showsDebug;
        string? before = CurrentView;
        new SceneObject().Add(new KNCloudStorageDebugButtons { m_ShowOnProdBuild = isForThisBuild });
        m_Game.Step(2);
        m_Game.Tap(-284f, -487f);
        m_Game.Run(0.5);
        Assert.Equal(popup ?? before, CurrentView);
    }

    [Fact]
    public void The_busy_sign_turns_over_a_dim_ground_and_keeps_fingers_off()
    {
        var before = m_Game.Picture().GetPixel(20, 900);
        Utils.ShowSpinner(true, useOverlay: true, "");
        var first = m_Game.Picture();
        m_Game.Run(0.3);
        Assert.NotEqual(first.GetPixels(334, 462, 100, 100), m_Game.Picture().GetPixels(334, 462, 100, 100));
        Assert.Equal(before.R / 2f, first.GetPixel(20, 900).R, 0.02f);
        Assert.False(TouchManager.Instance.IsHandlingTouches);

        GenericFunctions.DismissLoadingScreen();
        m_Game.Step();
        Assert.Equal(before.R, m_Game.Picture().GetPixel(20, 900).R, 0.02f);
        Assert.True(TouchManager.Instance.IsHandlingTouches);
    }

    [Theory]
    [InlineData(0.75f, false)]
    [InlineData(1f, true)]
    public void Only_a_tall_screen_keeps_its_frames(float cameraAspect, bool isKept)
    {
        CameraManager.Instance.MainCamera.Aspect = cameraAspect;
        FlowManager.Instance.TriggerAction("GO_TO_POST_SPLASH");
        m_Game.Run(2.0);
        Assert.Equal((false, isKept, isKept), (m_Game.Has("PostSplash"), m_Game.Has("TopFrame"), m_Game.Has("BottomFrame")));
    }
}
