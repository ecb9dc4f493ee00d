/*
 * Tests the generic pool with its callbacks, and the pool of scene objects built from a template.
 * Both hand out waiting objects before making new ones. CountAll tells how many were made and is
 * not lowered by clearing or by a destroyed copy; CountInactive tells how many are waiting.
 */
using KorvoStudios.Patterns.Pooling.Generic;

namespace Game;

public class PoolTests
{
    [Fact]
    public void A_pool_makes_only_what_is_missing()
    {
        var told = new List<string>();
        var pool = new Pool<object>(() => new object(), _ => told.Add("created"), _ => told.Add("taken"), _ => told.Add("back"));
        object a = pool.Get()!;
        Assert.Equal(["created", "taken"], told);
        object b = pool.Get()!;
        pool.Release(a);
        Assert.Throws<InvalidOperationException>(() => pool.Release(a));
        pool.Release(b);
        // The last one returned is the first to go out again.
        Assert.Same(b, pool.Get());
        pool.Release(b);

        // Two are waiting already, so filling up to 3 makes a single new one.
        pool.Fill(3);
        Assert.Equal((3, 3, 0), (pool.CountAll, pool.CountInactive, pool.CountActive));
        pool.Clear();
        Assert.Equal((3, 0), (pool.CountAll, pool.CountInactive));
    }

    [Fact]
    public void Copies_wait_switched_off_and_come_little_by_little()
    {
        using var engine = new TestEngine();
        var pool = new SceneObject("Home").Add(new GameObjectPool { Prefab = new Template("Star", () => new SceneObject("Star") { Transform = { LocalPosition = Vector3.One } }) });
        pool.ContainerName = "Stars";
        // The copies come at intervals of half a second: none after 0.25 seconds, both after two
        // more.
        pool.TemporalFill(2, 0.5f);
        engine.Run(0.25);
        Assert.Equal(0, pool.CountAll);
        engine.Run(2);
        Assert.Equal(2, pool.CountInactive);

        var star = pool.Get();
        // The template puts its star at (1, 1, 1), but a taken copy stands at the origin without a
        // parent.
        Assert.Equal(("Star", true, null, Vector3.Zero), (star.Name, star.IsActive, star.Parent, star.Transform.Position));
        star.Get<GameObjectPoolTag>()!.Release();
        Assert.Equal((false, "Stars"), (star.IsActive, star.Parent!.Name));

        var taken = pool.Get();
        // Clearing concerns the waiting copies; one that is out must survive, even after a frame
        // has passed.
        pool.Clear();
        engine.Step();
        Assert.True(taken.Exists());
        Assert.Equal(0, pool.CountInactive);
    }

    [Fact]
    public void A_destroyed_copy_neither_comes_back_nor_goes_out()
    {
        using var engine = new TestEngine();
        var pool = new SceneObject("Home").Add<GameObjectPool>();
        var (waiting, taken, dead) = (pool.Get(), pool.Get(), pool.Get());
        dead.DestroyNow();
        // The destroyed copy is among those given back and must be left out without an exception.
        pool.Release([waiting, taken, dead]);
        Assert.Equal(2, pool.CountInactive);

        taken.Destroy();
        Assert.Equal(1, pool.CountInactive);
        Assert.Same(waiting, pool.Get());
        pool.Release(waiting);
        // The pool now holds a destroyed copy. Clear has to cope with it, and the next Get has to
        // make a living one.
        waiting.Destroy();
        pool.Clear();
        Assert.Equal(3, pool.CountAll);
        Assert.True(pool.Get().Exists());
    }
}
