namespace Bench;

/// <summary>Widgets that move by themselves, in a game whose screens are switched off.</summary>
internal sealed class WidgetsBench : PlayedGame
{
    private WidgetsBench()
    {
        Run(seconds: 1);
        FlowManager.Instance.CurrentView!.Owner.IsActive = false;
        CameraManager.Instance.SetAllCamerasEnabled(false);
        SceneObject.FindAll<Camera>().ForEach(camera => camera.Enabled = false);
    }

    public static void Report()
    {
        using var bench = new WidgetsBench();
        var atlas = KorvoSpriteAtlasData.Load("Art/UI/Gallery");
        var home = new SceneObject("Widgets");
        var clips = home.Add(new KorvoSpriteAnimationData { AnimationClips = [new("All", Enumerable.Range(0, atlas.SpriteCount).Select(id => new KorvoSpriteAnimationFrame(atlas, id))) { FPS = 60f }] });
        Table.Measure("no widget, a frame without its picture", 500, _ => bench.Step());
        for (int i = 0; i < 100; i++)
            home.AddGroup("Sprite").Add(new KorvoAnimatedSprite { AnimationData = clips, PlayAutomaticallyOnStart = true });
        Table.Measure("100 playing sprites", 500, _ => bench.Step());
        home.DestroyNow();

        var wheel = new SceneObject("Wheel").Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 3f) }).Owner;
        var turning = wheel.Add(new LoopingScrollManager
        {
            m_ComponentList = [.. Enumerable.Range(0, 12).Select(_ => wheel.AddGroup("Item").Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 0.6f) }).Owner)],
        });
        var window = new SceneObject("View").Add(new BoxCollider { Size = new(300f, 500f, 0f) }).Owner;
        var view = window.Add(new ScrollableView { m_ScrollingObject = window.AddGroup("Content").Add(new BoxCollider { Size = new(300f, 20_000f, 0f) }).Owner });
        bench.Step();
        Table.Measure("a gliding wheel and a coasting view", 500, frame =>
        {
            turning.MoveComponentsAnimation(1f);
            if (frame % 40 == 0)
                bench.Flick(view);
            bench.Step();
        });
    }

    private void Flick(ScrollableView view)
    {
        view.SnapTopOrLeft();
        view.OnTouchBegan(default);
        view.OnTouchMoved(new() { position = new(0f, 20f) });
        Step();
        view.OnTouchMoved(new() { position = new(0f, 60f) });
        view.OnTouchEnded(default);
    }
}
