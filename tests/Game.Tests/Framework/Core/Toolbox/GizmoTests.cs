using KorvoStudios.Math;

namespace Game;

public sealed class GizmoTests
{
    private static Camera Watch()
        => new SceneObject("Camera") { Transform = { Position = new(0, 0, -10) } }.Add(new Camera { OrthographicSize = 50f, TargetTexture = new Texture(100, 100) });

    private static Color ColourAt(Camera camera, int x, int y) => camera.TargetTexture!.GetPixel(50 + x, 50 + y);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Markers_show_where_the_engine_is_asked_for_them_but_not_to_an_ignored_camera(bool areAskedFor)
    {
        using var engine = new TestEngine(new EngineOptions { DrawsMarkers = areAskedFor });
        var (camera, ignored) = (Watch(), Watch());
        Gizmo.IgnoredCameras.Add(ignored);
        var home = new SceneObject("Markers") { Transform = { Position = new(20, -30, 0) } };
        home.Add(new GizmoDot { Position = new(-20, 30, 0), Color = Color.Red });
        home.Add(new GizmoLine { BeginPosition = new(0, 10, 0), EndPosition = new(30, 10, 0), Color = Color.Green });
        home.Add(new GizmoPolygon { Pollygon2D = home.Add(new PolygonCollider { Points = [new(0, 0), new(10, 10), new(10, 0)] }), Color = Color.Blue });
        home.Add(new GizmoPolygon { Pollygon2D = home.Add<PolygonCollider>() });
        new SceneObject("Shape").Add(new Polygon { m_Vertices = [new(-40, -40, 0), new(-20, -20, 0), new(-10, -40, 0)], m_Visible = true, m_Color = Color.Yellow });
        engine.Step();

        Color[] Seen(Camera by) => [ColourAt(by, -20, 33), ColourAt(by, 15, 10), ColourAt(by, 25, -30), ColourAt(by, -20, 37)];
        Color[] nothing = [Color.Black, Color.Black, Color.Black, Color.Black];
        Assert.Equal(areAskedFor ? [Color.Red, Color.Green, Color.Blue, Color.Black] : nothing, Seen(camera));
        Assert.Equal(nothing, Seen(ignored));
        Assert.Equal(areAskedFor ? Color.Yellow : Color.Black, ColourAt(camera, -25, -40));
        Assert.Empty(engine.Lines);
    }

    [Fact]
    public void A_marker_hides_and_ends_by_the_time_in_which_the_game_is_not_paused()
    {
        using var engine = new TestEngine(new EngineOptions { DrawsMarkers = true });
        var camera = Watch();
        var home = new SceneObject("Dot");
        var dot = home.Add(new GizmoDot { Color = Color.Red });
        dot.Hide(2f);
        engine.Run(0.25);
        dot.Hide(0.5f);
        PauseManager.Instance.Pause();
        engine.Run(3);
        PauseManager.Instance.Resume();
        engine.Run(0.45);
        Assert.Equal(Color.Black, ColourAt(camera, 0, 0));
        engine.Run(0.25);
        Assert.Equal((Color.Red, true), (ColourAt(camera, 0, 0), home.Exists()));
        engine.Run(0.1);
        Assert.False(home.Exists());
    }
}
