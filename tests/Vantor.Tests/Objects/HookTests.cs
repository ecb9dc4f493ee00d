namespace Vantor;

/// <summary>What hooks may do to the tree while it wakes, dies, or is left.</summary>
public class HookTests
{
    [Fact]
    public void Nobody_stays_asleep_when_a_hook_takes_others_out_of_the_row()
    {
        using var test = new TestEngine();
        var awake = new List<string>();
        Scenes.Register("Scene", () => new Layout(() =>
        {
            new SceneObject("kept").Add(new Hook { Woken = h => h.Owner.KeepAcrossScenes() });
            var parent = new SceneObject("parent");
            parent.Add(new Hook { Woken = h => h.DestroyNow() });
            parent.Add(new Hook { Woken = h => awake.Add(h.Name) });
            new SceneObject("mover", parent).Add(new Hook { Woken = h => h.Transform.SetParent(null) });
            new SceneObject("short-lived", parent).Add(new Hook { Woken = h => h.Owner.DestroyNow() });
            new SceneObject("child", parent).Add(new Hook { Woken = h => awake.Add(h.Name) });
        }));
        Scenes.Load("Scene");
        test.Step();
        Assert.Equal(["parent", "child"], awake);
    }

    [Fact]
    public void What_a_dying_scene_leaves_behind_lives_in_the_next()
    {
        using var test = new TestEngine();
        Scenes.Register("Scene", () => new Layout(() => new SceneObject("old").Add(new Hook { Dying = _ => new SceneObject("heir") })));
        Scenes.Load("Scene");
        test.Step();
        Scenes.Unload(Scenes.Active);
        test.Step();
        Assert.True(SceneObject.Find("heir").Exists());
    }

    [Fact]
    public void The_game_ends_although_each_dying_object_makes_another()
    {
        int made = 0;
        using (new TestEngine())
            Make();
        Assert.InRange(made, 2, 4);

        void Make()
        {
            if (++made < 100)
                new SceneObject("again").Add(new Hook { Dying = _ => Make() });
        }
    }

    [Fact]
    public void What_is_taken_apart_joins_nothing_again()
    {
        using var test = new TestEngine();
        var home = new SceneObject("home");
        Action<SceneObject>[] moves = [o => o.Parent = null, o => o.Parent = home, o => o.KeepAcrossScenes(), o => o.Transform.SetAsLastSibling()];
        foreach (var move in moves)
        {
            var parent = new SceneObject("parent");
            var child = new SceneObject("child", parent);
            child.Add(new Hook { Dying = hook => move(hook.Owner) });
            parent.DestroyNow();
            move(parent);
            move(child);
        }
        // else the scene could never be emptied
        Assert.Equal([home.Transform], Engine.Current.Scenes.Live.SelectMany(scene => scene.Roots));
        Assert.Equal(0, home.Transform.ChildCount);
    }

    [Fact]
    public void A_child_can_be_saved_from_a_parent_that_goes_at_the_frames_end()
    {
        using var test = new TestEngine();
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        parent.Destroy();
        child.Parent = null;
        test.Step();
        Assert.Same(child, SceneObject.Find("child"));
    }

    private sealed class Layout(Action build) : ISceneLayout
    {
        public void Build() => build();
    }

    private sealed class Hook : Component
    {
        public Action<Hook>? Woken;
        public Action<Hook>? Dying;

        protected internal override void OnCreate() => Woken?.Invoke(this);
        protected internal override void OnDestroy() => Dying?.Invoke(this);
    }
}
