namespace Game;

public class CameraTests
{
    // the limits are 4:3 and 16:9
    [Theory]
    [InlineData(1024, 768, CameraAspect.eDimension.WIDTH, 4f / 3f, 0f, 0f, 1f, 1f, 288f)]
    [InlineData(2100, 900, CameraAspect.eDimension.WIDTH, 16f / 9f, 0.119f, 0f, 0.762f, 1f, null)]
    [InlineData(500, 1000, CameraAspect.eDimension.WIDTH, 4f / 3f, 0f, 0.3125f, 1f, 0.375f, 288f)]
    [InlineData(500, 1000, CameraAspect.eDimension.HEIGHT, 4f / 3f, 0f, 0.3125f, 1f, 0.375f, 288f)]
    [InlineData(1600, 1000, CameraAspect.eDimension.HEIGHT, 1.6f, 0f, 0f, 1f, 1f, null)]
    public void Cameras_keep_within_the_limits(float width, float height, CameraAspect.eDimension fitTo, float aspect, float x, float y, float viewWidth, float viewHeight, float? size)
    {
        var limits = new CameraAspect { m_ScreenSizeTallest = new(4f, 3f), m_ScreenSizeWidest = new(16f, 9f), m_FitTo = fitTo };
        var (foundAspect, view, foundSize) = new CameraSizeCalculator().CalculateAspect(limits, new(width, height));
        Assert.Equal(aspect, foundAspect, 3);
        Assert.Equal((x, y, viewWidth, viewHeight), (MathF.Round(view.X, 3), MathF.Round(view.Y, 4), MathF.Round(view.Width, 3), MathF.Round(view.Height, 3)));
        Assert.Equal(size, foundSize);
    }

    [Fact]
    public void Listed_screens_are_shown_closer_and_names_are_given_once()
    {
        using var stage = new TouchStage();
        var cameras = CameraManager.Instance;
        Assert.Null(cameras.CameraSetup);
        var setup = new SceneCameraSetup { m_SceneKeys = ["NEAR"] };
        setup.RefreshCamerasForScene("NEAR");
        Assert.Equal((320f, 320f), (cameras.MainCamera.OrthographicSize, cameras.GUICamera!.OrthographicSize));
        setup.RefreshCamerasForScene("OTHER");
        Assert.Equal(384f, cameras.MainCamera.OrthographicSize);

        cameras.RegisterCamera("GUICamera", cameras.MainCamera, applyAspect: false);
        Assert.NotSame(cameras.MainCamera, cameras.GUICamera);
        Assert.Null(cameras["Nobody"]);
        Assert.Contains(stage.Lines, l => l.Contains("Camera is not registered"));

        cameras.SetAllCamerasEnabled(false, ["GUICamera"]);
        Assert.Equal((false, true), (cameras.MainCamera.Enabled, cameras.GUICamera.Enabled));
    }
}
