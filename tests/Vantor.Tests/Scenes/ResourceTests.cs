namespace Vantor;

public sealed class ResourceTests
{
    [Fact]
    public void Files_that_nobody_holds_any_more_are_let_go()
    {
        using var game = new TestEngine();
        Engine.Current.Resources.Unloads = true;
        var held = Resources.Load<Sprite>("Art/UI/splash");
        var dropped = Load("Art/UI/dressing-room");
        Resources.UnloadUnused();
        Assert.False(dropped.IsAlive);
        Assert.Same(held, Resources.Load<Sprite>("Art/UI/splash"));

        // whatever a method has touched may live until it ends: this one has to be another
        static WeakReference Load(string path) => new(Resources.Load<Sprite>(path)!.Texture);
    }

    [Fact]
    public void An_asset_that_fails_to_unload_is_logged_and_the_frame_goes_on()
    {
        using var game = new TestEngine();
        var next = new SceneObject("next");
        new Failing { Name = "bad" }.Destroy();
        next.Destroy();
        game.Step();
        Assert.True(next.IsDemolished);
        Assert.Contains(game.Lines, line => line.Contains("'bad'", StringComparison.Ordinal));
    }

    private sealed class Failing : Asset
    {
        protected override void OnUnload() => throw new IOException("no");
    }
}
