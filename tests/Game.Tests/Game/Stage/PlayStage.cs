using static Game.AssetsManager;

namespace Game;

/// <summary>The stage as the play screens have it, without doll and tray.</summary>
internal sealed class PlayStage : IDisposable
{
    private readonly TestEngine m_Engine = new();
    private readonly Fingers m_Fingers;

    public PlayStage()
    {
        m_Fingers = new Fingers(m_Engine);
        GameData.Register();
        CameraManager.Init();
        TouchManager.PrewarmInstance();

        Hook = new SceneObject("Hook") { Transform = { Position = new(220f, 260f, 0f), LocalScale = new(1.1f, 1.1f, 1f) } };
        Things = new SceneObject("Things").Add(new DraggableObjectsManager
        {
            draggableObjectsHook = Hook,
            assetSlideOutStartPoint = new SceneObject("Start") { Transform = { Position = new(-225f, -150f, 0f) } },
        });
        var deletionArea = TouchStage.Thing("DeletionArea", 0f, -432f);
        deletionArea.Get<BoxCollider>()!.Size = new(768f, 160f, 0f);
        deletionArea.Add(new SelectorObjectCollider());
        var touchArea = TouchStage.Thing("FullScreenTouchArea", 0f, 0f, z: 100f, size: 1024f);
        touchArea.Tag = "FullScreenTouchArea";
        touchArea.Add(new FullScreenTouchArea());
        Tray = new SceneObject("Tray").Add(new MirelleDraggableItemContainerManager());
        m_Engine.Step();
    }

    /// <summary>What was pulled out of the menu, and the copies in it.</summary>
    public MirelleDraggableItemContainerManager Tray { get; }

    public DraggableObjectsManager Things { get; }

    public SceneObject Hook { get; }

    public IEnumerable<string> Errors => m_Engine.Errors;

    /// <summary>The things on the stage, in the order in which they came.</summary>
    public List<DraggableObject> Shown => [.. Hook.GetAllInChildren<DraggableObject>().Where(thing => thing.Exists())];

    /// <summary>Drops an item of the first pack on the stage, as if it came from its menu.</summary>
    public DraggableObject? Drop(AssetsSubCategories subCategory, int number, float x = 0f, float y = 0f)
    {
        int before = Shown.Count;
        Send(GameMessageIds.Msg_AssetDragged, subCategory, number, new(x, y, 0f));
        return Shown.Count > before ? Shown[^1] : null;
    }

    /// <summary>Taps an item in its menu: it will slide out.</summary>
    public SceneObject Tap(AssetsSubCategories subCategory, int number)
    {
        var container = new SceneObject("Container", Tray.Owner) { Transform = { LocalPosition = new(0f, -430f, 0f) } };
        container.Add(new DraggableItemContainer());
        Send(GameMessageIds.Msg_AssetTapped, subCategory, number, container: container);
        return container;
    }

    public static void Send(int message, AssetsSubCategories subCategory, int number, Vector3 place = default, SceneObject? container = null)
    {
        var item = new SceneAssetData(DLCPacksManager.DLCPacks.MirellePack, subCategory, number) { WorldPosition = place, ScrollerItemContainerObj = container };
        AssetsManager.Instance.InitAssetsCategory(item.Category);
        AssetsManager.Instance.SetCurrentAssetsSubCategory(subCategory);
        GameMessaging.Instance.SendMessage(message, item);
    }

    /// <summary>See <see cref="Fingers.Play"/>.</summary>
    public void Play(string gesture) => m_Fingers.Play(gesture);

    public void Press(int finger, Vector2 place) => m_Fingers.Press(finger, place);

    public void Move(int finger, Vector2 place) => m_Fingers.Move(finger, place);

    public void Release(int finger) => m_Fingers.Release(finger);

    public void Step(int frames = 1) => m_Engine.Step(frames);

    public void Run(double seconds) => m_Engine.Run(seconds);

    public void Dispose() => m_Engine.Dispose();
}
