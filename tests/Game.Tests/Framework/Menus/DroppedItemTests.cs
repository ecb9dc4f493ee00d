/*
 * Checks that DroppedItem loads a thing from a template, takes over its shape for touches and can
 * then be dragged. Loading needs a ScrollItemAssetManager on the stage, and the test runs it
 * without one first.
 */
namespace Game;

public class DroppedItemTests
{
    [Fact]
    public void A_dropped_thing_can_be_moved_by_its_own_shape()
    {
        using var stage = new TouchStage();
        Resources.AddTemplate("Drops/Box", static () =>
        {
            var box = new SceneObject("Box") { Transform = { LocalScale = new(2f, 3f, 1f) } };
            box.Add(new BoxCollider { Size = new(40f, 20f, 0f), Center = new(5f, 0f, 0f) });
            return box;
        });
        var dropped = new SceneObject("Dropped").Add(new DroppedItem());
        Assert.False(dropped.LoadDropItem("Box"));
        Assert.Contains(stage.Lines, line => line.Contains("ScrollItemAssetManager must exist"));

        new SceneObject("Assets").Add(new ScrollItemAssetManager { m_PrefabPath = "Drops" });
        Assert.True(dropped.LoadDropItem("Box"));
        // The size takes in the scale of the template, 40 × 2 and 20 × 3, while the centre stays
        // at 5.
        var shape = dropped.Get<BoxCollider>()!;
        Assert.Equal((new Vector3(80f, 60f, 0f), new Vector3(5f, 0f, 0f)), (shape.Size, shape.Center));
        stage.Step();
        // The touch at Y 20 lies within the scaled half height of 30 but beyond the unscaled 10.
        stage.Play("0+(30,20) 0>(130,20) 0-");
        Assert.Equal(100f, dropped.Transform.Position.X, 0.01f);

        var unknown = new SceneObject("Unknown").Add(new DroppedItem());
        Assert.False(unknown.LoadDropItem("Ball"));
        // An unknown name destroys the object, whereas the missing manager above left it usable
        // for a second try.
        Assert.False(unknown.Exists());
    }
}
