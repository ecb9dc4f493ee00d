namespace Game;

/// <summary>The row in the tray in which the things of a sub-category lie side by side. It runs out of the screen on the right.</summary>
public static class ItemStrip
{
    private const float WIDTH = 690f;
    private const float HEIGHT = 140f;
    private const float BEGIN = -339f;
    private const float END = 310f;
    private const float LEFT_END_WIDTH = 50f;

    /// <summary>Its middle stands where the parent stands.</summary>
    public static DraggableScrollItemController Build(SceneObject parent)
    {
        var strip = parent.AddGroup("ItemStrip");
        strip.Add(new SpriteRenderer { Size = new(WIDTH, HEIGHT) });
        strip.Add(new ContentPicture { Path = "Art/UI/DressUp/strip" });

        var begin = strip.AddGroup("Begin", BEGIN);
        var end = strip.AddGroup("End", END);
        var manager = strip.AddGroup("Containers", 0f, 1f, -1f).Add(new MirelleDraggableItemContainerManager());

        var menu = strip.AddGroup("ItemMenu").Add(new DraggableScrollItemController
        {
            m_ScrollBehaviourType = ScrollItemController.eScrollBehaviour.MOMENTUM,
            m_ItemContainersManager = manager,
            m_BeginClippingPoint = begin.Transform,
            m_EndClippingPoint = end.Transform,
            m_FixedPadding = 0f,
            m_HandleTouchesOutOfBounds = false,
            IgnoreTapOnScrollingMomentum = true,
        });
        // its other end is beyond the edge of the screen
        strip.Add(new StripWindow { m_Begin = begin.Transform });

        // its round corners lie over the things, and under one that is pulled out
        strip.AddGroup("LeftEnd", (LEFT_END_WIDTH - WIDTH) / 2f, 0f, -1.005f).Add(new ContentPicture { Path = "Art/UI/DressUp/strip-end" });

        // nearer than the containers: a touch comes here first and goes on to them
        var area = strip.AddGroup("TouchArea", z: -2f);
        area.Add(new BoxCollider { Size = new(WIDTH, HEIGHT, 0f) });
        area.Add(new ScrollTouchController { m_ScrollItemController = menu });
        strip.ShowOnInterface();
        return menu;
    }
}
