namespace Vantor;

public class SceneObjectTests
{
    [Fact]
    public void A_destroyed_object_is_gone_for_callers_at_once_and_whole_until_the_frame_ends()
    {
        using var test = new TestEngine();
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        var tag = child.Add(new Tag());
        child.Destroy();
        child.Destroy();
        Assert.False(child.Exists());
        Assert.False(tag.Exists());
        Assert.Same(child.Transform, parent.Transform.GetChild(0));

        test.Step();
        Assert.Equal(0, parent.Transform.ChildCount);
        Assert.Equal(1, tag.Destroyed);

        parent.DestroyNow();
        parent.DestroyNow();
        Assert.Null(SceneObject.Find("parent"));
        Assert.NotNull(SceneObject.Find("made while dying"));
    }

    [Fact]
    public void A_copy_takes_what_was_authored_and_points_into_itself()
    {
        using var test = new TestEngine();
        var outside = new SceneObject("outside");
        var root = new SceneObject("root");
        var leaf = new SceneObject("leaf", root) { IsActive = false };
        leaf.Transform.LocalPosition = new(1, 2, 3);
        var original = root.Add(new Links { Inside = leaf, Outside = outside, Many = [leaf, outside], Set = [leaf, outside], Own = { Value = 5 }, Running = 7 });

        var copy = root.Duplicate().Get<Links>()!;
        Assert.Equal("root(Clone)", copy.Name);
        var copiedLeaf = copy.Transform.GetChild(0).Owner;
        Assert.NotSame(leaf, copiedLeaf);
        Assert.Equal((copiedLeaf, outside, 0), (copy.Inside, copy.Outside, copy.Running));
        Assert.Equal([copiedLeaf, outside], copy.Many);
        Assert.Equal([copiedLeaf, outside], copy.Set);
        Assert.False(copiedLeaf.IsActive);
        Assert.Equal(new Vector3(1, 2, 3), copiedLeaf.Transform.LocalPosition);
        copy.Own.Value = 6;
        Assert.Equal(5, original.Own.Value);
        Assert.True(copy.SawInside);
    }

    [Fact]
    public void An_object_is_on_its_parents_layer_until_it_has_one_of_its_own()
    {
        using var test = new TestEngine();
        var home = new SceneObject("home") { Layer = 7 };
        var template = new Template("thing", () => new SceneObject("child", new SceneObject("thing")).Parent!);
        Assert.Equal(7, template.Instantiate(home).Transform.GetChild(0).Owner.Layer);
        Assert.Equal(0, template.Instantiate().Layer);
        Assert.Equal(0, new SceneObject("apart", home) { Layer = 0 }.Duplicate(home).Layer);
    }

    [Fact]
    public void What_replaces_a_destroyed_component_stays()
    {
        using var test = new TestEngine();
        var thing = new SceneObject("thing");
        thing.Add(new Button()).Rectangle.Destroy();
        thing.Get<Button>()!.Destroy();
        var (area, button) = (thing.Add(Rectangle.At(5f, 0f, 10f, 10f)), thing.GetOrAdd<Button>());
        Assert.Equal((area, button), (thing.Get<Rectangle>(), thing.Get<Button>()));
        test.Step();
        Assert.Equal([area, button], thing.GetAll<Component>());
    }

    [Fact]
    public void Templates_sleep_and_their_copies_wake_complete()
    {
        using var test = new TestEngine();
        Resources.AddTemplate("Prefabs/Thing", () =>
        {
            var thing = new SceneObject("Thing");
            thing.Add(new Links { Inside = new SceneObject("leaf", thing) });
            return thing;
        });
        var template = Resources.Load<Template>("Prefabs/Thing")!;
        Assert.Same(template, Resources.Load<Template>("Prefabs/Thing"));
        Assert.False(template.Root.Get<Links>()!.SawInside);
        Assert.Null(SceneObject.Find("Thing"));
        Assert.True(template.Instantiate<Links>().SawInside);
        Assert.NotNull(SceneObject.Find("Thing(Clone)"));
        Assert.Null(Resources.Load<TextAsset>("Prefabs/Thing"));
        Assert.Null(Resources.Load<TextAsset>("../Thing"));
    }

    [Theory]
    [InlineData(0, 0, 30)]
    [InlineData(0, 180, 30)]
    [InlineData(20, 40, 300)]
    public void Angles_survive_the_way_through_the_world(float x, float y, float z)
    {
        using var test = new TestEngine();
        var parent = new SceneObject("parent").Transform;
        parent.LocalEulerAngles = new(0, 0, 50);
        parent.LocalScale = new(2, 2, 1);
        parent.LocalPosition = new(10, 0, 0);
        var child = new SceneObject("child").Transform;
        child.EulerAngles = new(x, y, z);
        child.Position = new(5, 6, 7);
        child.SetParent(parent);
        Near(new(5, 6, 7), child.Position);
        Near(new(x, y, z), child.EulerAngles);
        Near(Vector3.One, child.LossyScale);
        Near(new(1, 2, 3), child.ToLocal(child.ToWorld(new(1, 2, 3))));
        child.SetParent(null, keepWorld: false);
        Near(new(0.5f, 0.5f, 1), child.LocalScale);
    }

    [Fact]
    public void Positive_turns_go_counter_clockwise_and_leave_x_and_y_alone()
    {
        using var test = new TestEngine();
        var t = new SceneObject().Transform;
        for (int i = 1; i <= 100; i++)
            t.EulerAngles = new(t.EulerAngles.X, t.EulerAngles.Y, i * 7.3f);
        Assert.Equal((0f, 0f), (t.EulerAngles.X, t.EulerAngles.Y));
        t.EulerAngles = new(0, 0, 90);
        Near(new(0, 1, 0), t.Right);
        t.Position = new(1, 0, 0);
        t.RotateAround(Vector3.Zero, 90);
        Near(new(0, 1, 0), t.Position);
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.002f, $"{expected} is not {actual}");

    private sealed class Tag : Component
    {
        public int Destroyed;

        protected internal override void OnDestroy()
        {
            Destroyed++;
            _ = new SceneObject("made while dying");
        }
    }

    private sealed class Links : Component
    {
        [Authored] public SceneObject? Inside;
        [Authored] public SceneObject? Outside { get; set; }
        [Authored] public List<SceneObject> Many = [];
        [Authored] public HashSet<SceneObject> Set = [];
        [Authored] public readonly Settings Own = new();
        public int Running;
        public bool SawInside;

        protected internal override void OnCreate() => SawInside = Inside != null && Inside.Parent == Owner;
    }

    [Authored]
    private sealed class Settings
    {
        public int Value;
    }
}
