namespace Vantor;

public sealed class ColliderTests : IDisposable
{
    private readonly TestEngine m_Test = new();

    [Theory]
    [InlineData("box")]
    [InlineData("mesh")]
    public void A_shape_is_hit_where_it_stands_now(string kind)
    {
        var thing = new SceneObject();
        thing.Add(kind == "box" ? new BoxCollider { Size = new(100, 20, 0) } : (Collider)new MeshCollider { Mesh = Mesh.Quad(100, 20) });
        Assert.True(IsHit(0, 0) && IsHit(45, 0) && !IsHit(0, 45));

        thing.Transform.LocalEulerAngles = new(0, 0, 90);
        Assert.True(IsHit(0, 0) && !IsHit(45, 0) && IsHit(0, 45));

        thing.Transform.LocalEulerAngles = new(0, 0, 45);
        Assert.True(IsHit(30, 30) && !IsHit(30, -30));

        thing.Transform.LocalPosition = new(200, 0, 5);
        thing.Transform.LocalScale = new(2, 2, 1);
        Assert.True(IsHit(260, 60) && !IsHit(30, 30));
        Assert.Equal(new Vector3(200, 0, 5), thing.Get<Collider>()!.Bounds.Center);
        Assert.Equal(240 / MathF.Sqrt(2), thing.Get<Collider>()!.Bounds.Size.X, 0.01f);
    }

    [Fact]
    public void Hits_come_nearest_first_from_the_layers_that_the_camera_sees()
    {
        var camera = new SceneObject { Transform = { Position = new(0, 0, -100) } }.Add(new Camera { LayerMask = 0b11 });
        Box("far", z: 20);
        Box("near", z: -20);
        Box("other layer", z: -30).Layer = 2;
        Box("behind the camera", z: -200);
        Box("under far", z: 20).Transform.SetAsFirstSibling();
        Box("switched off", z: 0).IsActive = false;

        var hits = new List<ColliderHit>();
        Colliders.FindHits(camera, new(384, 512), hits);
        Assert.Equal(["near", "under far", "far"], hits.Select(h => h.Collider.Name));
        Assert.Equal(80, hits[0].Distance);
    }

    [Fact]
    public void A_polygon_answers_to_points_alone()
    {
        // a "U": its middle is outside
        new SceneObject("U").Add(new PolygonCollider
        {
            Points = [new(-30, -30), new(30, -30), new(30, 30), new(20, 30), new(20, -20), new(-20, -20), new(-20, 30), new(-30, 30)],
            Offset = new(100, 0),
        });
        var found = new List<Collider>();
        Colliders.FindOver(new(125, 25), Layers.ALL, found);
        Assert.Equal("U", Assert.Single(found).Name);
        Colliders.FindOver(new(100, 0), Layers.ALL, found);
        Assert.Empty(found);
        Assert.False(IsHit(125, 25));
    }

    [Fact]
    public void A_box_without_a_size_fits_its_picture()
    {
        var thing = new SceneObject { Transform = { LocalEulerAngles = new(0, 0, 30), LocalScale = new(3, 3, 3) } };
        thing.Add(new MeshRenderer { Mesh = Mesh.Quad(40, 60) });
        var size = thing.Add<BoxCollider>().Size;
        Assert.Equal(40, size.X, 0.001f);
        Assert.Equal(60, size.Y, 0.001f);
        Assert.Equal(30, thing.Transform.EulerAngles.Z);
    }

    [Fact]
    public void An_area_tells_once_when_something_is_moved_over_it()
    {
        var entered = new List<string>();
        var area = new SceneObject("bin").Add(new BoxCollider { Size = new(100, 100, 0) }).Owner.Add<TriggerArea>();
        area.Entered += other => entered.Add(other.Name);

        // turned by 45 degrees, so that only the boxes around them touch at first
        var item = Box("item", z: -50);
        item.Get<Collider>()!.EntersAreas = true;
        item.Transform.LocalEulerAngles = new(0, 0, 45);
        item.Transform.Position = new(105, 105, -50);
        Box("a thing that no area notices", z: 0);
        m_Test.Step();
        Assert.Empty(entered);

        item.Transform.Position = new(60, 60, -50);
        m_Test.Step(3);
        Assert.Equal(["item"], entered);

        item.Transform.Position = new(300, 0, -50);
        m_Test.Step();
        item.Transform.Position = new(0, 0, -50);
        m_Test.Step();
        Assert.Equal(["item", "item"], entered);
    }

    public void Dispose() => m_Test.Dispose();

    private static SceneObject Box(string name, float z)
    {
        var thing = new SceneObject(name) { Transform = { Position = new(0, 0, z) } };
        thing.Add(new BoxCollider { Size = new(100, 100, 0) });
        return thing;
    }

    private static bool IsHit(float x, float y)
    {
        var hits = new List<ColliderHit>();
        Colliders.FindHits(new(x, y, -100), Layers.ALL, hits);
        return hits.Count == 1;
    }
}
