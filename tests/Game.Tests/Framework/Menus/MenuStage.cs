/*
 * Builds a scroll menu on a TouchStage and records what its observers are told, for tests that
 * drag and scroll. The constructor puts all parts together below an inactive object, wakes it,
 * hands over the entries and runs one frame. A test then sends gestures with Play or lets frames
 * pass with Step, and reads the outcome from Events and Shown. Ear, a nested ItemManager that has
 * the menu as its subject, writes the events down.
 */
namespace Game;

/// <summary>A menu of plain boxes on an empty stage, 120 units from one to the next, and what its observers hear.</summary>
internal sealed class MenuStage : IDisposable
{
    private readonly TouchStage m_Stage = new();
    private readonly Ear m_Ear;

    /// <param name="entries">"E01", "E02" and so on. The strip shows five.</param>
    /// <param name="settings">Changes the menu before it wakes.</param>
    /// <param name="isVertical">It runs downwards, else to the right.</param>
    public MenuStage(int entries, Action<DraggableScrollItemController>? settings = null, bool isVertical = false)
    {
        // Inactive until all parts are set, so that the menu does not wake with half of its
        // settings.
        var home = new SceneObject("Menu") { IsActive = false };
        // The clipping points are 620 apart. Five boxes of 100 with four gaps of 20 take 580, so
        // five fit, and the step from one to the next is 120.
        Menu = home.Add(new DraggableScrollItemController
        {
            m_BeginClippingPoint = Point("Begin", isVertical ? new(0f, 310f, 0f) : new(-310f, 0f, 0f), home),
            m_EndClippingPoint = Point("End", isVertical ? new(0f, -310f, 0f) : new(310f, 0f, 0f), home),
            m_ItemContainersManager = new SceneObject("Clones", home).Add(new MirelleDraggableItemContainerManager()),
            m_FixedPadding = 20f,
            m_IsVertical = isVertical,
            m_ScrollBehaviourType = ScrollItemController.eScrollBehaviour.MOMENTUM,
        });
        // Runs after the defaults, so it can replace any of them, and before the menu wakes.
        settings?.Invoke(Menu);
        m_Ear = home.Add(new Ear { m_SubjectsList = [Menu] });
        // The touch area has a depth of its own, -5, while the things in the menu are made without
        // one.
        var area = TouchStage.Thing("Area", 0f, 0f, z: -5f);
        area.Parent = home;
        // Replaces the square that Thing made. With 700 the area is longer than the 620 of the
        // strip, so touches just past its ends still land on it.
        area.Get<BoxCollider>()!.Size = isVertical ? new(120f, 700f, 0f) : new(700f, 120f, 0f);
        area.Add(new ScrollTouchController { m_ScrollItemController = Menu });
        home.IsActive = true;
        // The entries come only after the menu is awake, and the frame that follows lets it work
        // on them before the first gesture.
        Menu.ScrollData = Content(entries);
        m_Stage.Step();
    }

    public DraggableScrollItemController Menu { get; }

    /// <summary>In order; what follows itself is noted once.</summary>
    public string Events => string.Join(", ", m_Ear.Events);

    /// <summary>The numbers of the entries in the containers, from the strip's begin on.</summary>
    public string Shown => string.Join(" ", Menu.ItemContainers.OrderBy(c => Menu.IsVertical ? -c.Transform.Position.Y : c.Transform.Position.X)
        .Select(c => c.Get<ItemContainer>()!).Select(c => c.Item is { IsActiveInHierarchy: true } ? c.m_ItemId[1..].TrimStart('0') : "-"));

    public static ScrollData Content(int entries)
    {
        var content = new SceneObject("Content");
        for (int i = 1; i <= entries; i++)
        {
            // Two digits keep the order as text equal to the order as numbers up to 99; with one
            // digit, E10 would sort before E2.
            var entry = new SceneObject($"E{i:00}", content);
            var thing = new SceneObject("Thing", entry);
            thing.Add(new BoxCollider { Size = new(100f, 100f, 0f) });
            entry.Add(new DraggableScrollDataItem { m_ToBeDisplayed = thing, ItemId = entry.Name });
        }
        // Added last, when all entries are already children of the content.
        return content.Add(new ScrollData());
    }

    /// <summary>See <see cref="Fingers.Play"/>.</summary>
    public void Play(string gesture) => m_Stage.Play(gesture);

    public void Step(int frames = 1) => m_Stage.Step(frames);

    public void Dispose() => m_Stage.Dispose();

    /// <summary>
    /// The place is relative to the parent, so the clipping points belong to the menu and go where
    /// it goes.
    /// </summary>
    private static Transform Point(string name, Vector3 place, SceneObject parent)
        => new SceneObject(name, parent) { Transform = { LocalPosition = place } }.Transform;

    /// <summary>
    /// Turns each call from the menu into a short word. The handlers for button down, button up and
    /// scroll move also run the base class's own handling before they note anything.
    /// </summary>
    private sealed class Ear : ItemManager
    {
        public readonly List<string> Events = [];

        protected override void OnItemTouchBegin(ItemContainer container) => Note($"touch {container.m_ItemId}");

        protected override void OnItemTouchTap(ItemContainer container) => Note($"tap {container.m_ItemId}");

        protected override void OnItemTouchDrag(ItemContainer container) => Note($"drag {container.m_ItemId}");

        protected override void OnItemTouchDrop(ItemContainer container) => Note($"drop {container.m_ItemId}");

        protected override void OnItemTouchCancel(ItemContainer container) => Note($"cancel {container.m_ItemId}");

        protected override void OnButtonDown(UIButton button)
        {
            base.OnButtonDown(button);
            Note("down");
        }

        protected override void OnButtonUp(UIButton button)
        {
            base.OnButtonUp(button);
            Note("up");
        }

        protected override void OnButtonFire(UIButton button) => Note("fire");

        protected override void OnScrollTouchMove(ScrollTouchController touch)
        {
            base.OnScrollTouchMove(touch);
            Note("scroll");
        }

        protected override void OnScrollTouchEnd(ScrollTouchController touch) => Note("let go");

        protected override void OnScrollFinished() => Note("rest");

        /// <summary>
        /// Drops an event that equals the one just before it, as a long scroll would otherwise fill
        /// the list. Scroll, scroll, drag, scroll is kept as scroll, drag, scroll, so tests can
        /// check the order but not how often something was repeated.
        /// </summary>
        private void Note(string what)
        {
            if (Events.Count == 0 || Events[^1] != what)
                Events.Add(what);
        }
    }
}
