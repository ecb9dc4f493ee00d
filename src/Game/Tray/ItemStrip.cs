namespace Game;

/// <summary>The row in the tray in which the things of a sub-category lie side by side. It runs out of the screen on the right.</summary>
public static class ItemStrip
{
    private const float BEGIN_MARGIN = 6f;
    private const float END_MARGIN = 35f;
    private const float LEFT_END_WIDTH = 50f;

    /// <summary>So far a small finger rolls sideways as it taps.</summary>
    private const float TAP_ROLL = 24f;

    /// <summary>The one of the screens on which a character is dressed.</summary>
    public static DraggableScrollItemController Build(SceneObject parent) => Build(parent, new(690f, 140f), new MirelleDraggableItemContainerManager());

    /// <summary>Its middle stands where the parent stands.</summary>
    public static DraggableScrollItemController Build(SceneObject parent, Vector2 size, DraggableItemContainerManager manager)
    {
        var strip = parent.AddGroup("ItemStrip");
        strip.Add(new SpriteRenderer { Size = size });
        strip.Add(new ContentPicture { Path = "Art/UI/DressUp/strip" });

        var begin = strip.AddGroup("Begin", BEGIN_MARGIN - size.X / 2f);
        var end = strip.AddGroup("End", size.X / 2f - END_MARGIN);
        strip.AddGroup("Containers", 0f, 1f, -1f).Add(manager);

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

        // a stroke that would scroll, were the row not at its end, pulls nothing out either
        menu.m_LeastPullAngleInDegrees = menu.m_MaxScrollableAngleInDegrees;

        // its other end is beyond the edge of the screen
        strip.Add(new StripWindow { m_Begin = begin.Transform });

        // its round corners lie over the things, and under one that is pulled out
        var leftEnd = strip.AddGroup("LeftEnd", (LEFT_END_WIDTH - size.X) / 2f, 0f, -1.005f);
        leftEnd.Add(new SpriteRenderer { Size = new(LEFT_END_WIDTH, size.Y) });
        leftEnd.Add(new ContentPicture { Path = "Art/UI/DressUp/strip-end" });

        // nearer than the containers: a touch comes here first and goes on to them
        var area = strip.AddGroup("TouchArea", z: -2f);
        area.Add(new BoxCollider { Size = new(size, 0f) });
        area.Add(new ScrollTouchController { m_ScrollItemController = menu, m_DragDeltaTolerance = new(TAP_ROLL) });
        strip.ShowOnInterface();
        return menu;
    }
}
