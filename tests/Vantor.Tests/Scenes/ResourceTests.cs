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
}
