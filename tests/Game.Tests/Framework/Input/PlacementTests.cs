namespace Game;

public class PlacementTests
{
    [Theory]
    [InlineData(AbsolutePositioning.ScreenPositionEnum.TopLeft, 70, 994)]
    [InlineData(AbsolutePositioning.ScreenPositionEnum.TopRight, 698, 994)]
    [InlineData(AbsolutePositioning.ScreenPositionEnum.TopCenter, 384, 994)]
    [InlineData(AbsolutePositioning.ScreenPositionEnum.BottomLeft, 70, 230)]
    [InlineData(AbsolutePositioning.ScreenPositionEnum.BottomRight, 698, 230)]
    [InlineData(AbsolutePositioning.ScreenPositionEnum.BottomCenter, 384, 230)]
    public void Things_stand_at_the_screens_edges_and_above_the_tray(AbsolutePositioning.ScreenPositionEnum where, float x, float y)
    {
        using var stage = new TouchStage();
        AbsolutePositioning.TrayTop = new SceneObject("Tray").Transform;
        AbsolutePositioning.TrayTop.Position = new(0f, -312f, 0f);
        var thing = new SceneObject("Thing");
        thing.Add(new MeshRenderer { Mesh = Mesh.Quad(100f, 40f) });
        thing.Add(new AbsolutePositioning { absolutePosition = where, xDistanceFromBorder = 20f, yDistanceFromBorder = 10f, useTrayAsBottomLimit = true });
        stage.Step();
        Assert.Equal(new Vector3(x, y, 1000f), CameraManager.Instance.MainCamera.WorldToScreen(thing.Transform.Position));
    }

    [Theory]
    [InlineData(true, -400f, -570.67f)]
    [InlineData(true, 400f, 570.67f)]
    [InlineData(false, 300f, 400f)]
    public void A_wider_view_takes_things_along(bool keepsDistance, float start, float expected)
    {
        using var stage = new TouchStage();
        CameraManager.Instance.GUICamera!.OrthographicSize = 512f;
        var thing = new SceneObject("Thing");
        thing.Transform.LocalPosition = new(start, 0f, 0f);
        thing.Add(new RepositionToResizeCam { m_UseAbsolutePosition = keepsDistance, m_DefaultSize = new(1024f, 1024f) });
        CameraManager.Instance.GUICamera.Aspect = 4f / 3f;
        stage.Step();
        Assert.Equal(expected, thing.Transform.LocalPosition.X, 1);
        Assert.Equal(expected, thing.Duplicate().Transform.LocalPosition.X, 1);
    }

    [Fact]
    public void A_scene_grows_until_its_reference_meets_the_edge_and_ends_when_it_never_can()
    {
        using var stage = new TouchStage();
        var scene = new SceneObject("Scene");
        new SceneObject("Wall", scene).Add(new MeshRenderer { Mesh = Mesh.Quad(750f, 100f) });
        SceneAdjuster.ScaleSceneToFitScreenFromReferenceObject(scene, "Wall");
        Assert.Equal(1.024f, scene.Transform.LocalScale.X, 0.003f);

        // on the far side of the middle it only moves away
        scene.Transform.LocalScale = Vector3.One;
        new SceneObject("Flag", scene) { Transform = { Position = new(200f, 0f, 0f) } }.Add(new MeshRenderer { Mesh = Mesh.Quad(20f, 20f) });
        SceneAdjuster.ScaleSceneToFitScreenFromReferenceObject(scene, "Flag");
        Assert.Equal(1f, scene.Transform.LocalScale.X, 0.001f);

        new SceneObject("Elsewhere").Add(new MeshRenderer { Mesh = Mesh.Quad(10f, 10f) });
        SceneAdjuster.ScaleSceneToFitScreenFromReferenceObject(scene, "Elsewhere");
    }
}
