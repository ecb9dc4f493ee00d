namespace Game;

/// <summary>What the stage and the tray make again and again, besides the items themselves.</summary>
public static class StageTemplates
{
    private const string FOLDER = "Prefabs/MirelleLanvey/";

    public static void Register()
    {
        Resources.AddTemplate(SparkleManager.PARTICLE_SYSTEM_PREFAB_PATH, Sparkle);
        Resources.AddTemplate(DraggableObjectsManager.CONTAINER_PATH, StageContainer);
        Resources.AddTemplate(SpecialObjectsManager.SPECIAL_TEXT_BUBBLE_PREFAB_PATH, SpecialBubble);
        Resources.AddTemplate(FOLDER + "LockOverlay", () => Overlay("LockOverlay", "Art/UI/Kit/badge-lock"));
        Resources.AddTemplate(FOLDER + "StarOverlay", () => Overlay("StarOverlay", "Art/UI/Effects/sparkle-star"));
        Resources.AddTemplate(FOLDER + "ProgressBar", Bar);
    }

    /// <summary>Twelve little things fly off from what was put on, and are gone in half a second.</summary>
    private static SceneObject Sparkle()
    {
        var sparkle = new SceneObject("SparkleParticleSystem");
        sparkle.Add(new ParticleSystem
        {
            Sprites = [.. new[] { "star", "heart", "twinkle", "dot" }.Select(shape => InterfaceArt.Find("Effects/sparkle-" + shape))],
            Burst = 12,
            Lifetime = 0.5f,
            Speed = 240f,
            Spin = 180f,
        });
        return sparkle;
    }

    /// <summary>Holds one thing on the stage, by which it is moved, turned and scaled.</summary>
    private static SceneObject StageContainer()
    {
        var container = new SceneObject("DraggableAnimationContainer");
        container.Add(new MeshCollider());
        container.Add(new TransformableController
        {
            m_SFXTouchBegin = AudioManager.LoadClip("Audio/SFX/item_lift"),
            m_SFXTouchEnd = AudioManager.LoadClip("Audio/SFX/item_drop"),
        });
        container.Add(new DraggableObject());
        return container;
    }

    /// <summary>What the character says from the start. It doesn't come from the tray, but is moved like all that does.</summary>
    private static SceneObject SpecialBubble()
    {
        var item = ItemCatalogue.Instance.Items.First(item => item.Text != null);
        var artwork = ItemTemplates.Artwork(item);
        var writing = artwork.Get<TextBubble>()!;

        var container = StageContainer();
        container.Name = SpecialTextBubble.TAG;
        container.Tag = SpecialTextBubble.TAG;
        artwork.Parent = container;
        var bubble = container.Add(new SpecialTextBubble
        {
            containerObject = container,
            uiTextField = writing.uiTextField,
            textBubbleTextField = writing.textBubbleTextField,
            m_textBoxTextField = writing.m_textBoxTextField,
            // beside the doll's hair and not over it, before the doll and behind all things
            m_InitialPosition = new(0.45f, 0.5f, -4f),
            m_InitialScale = new(0.7f, 0.7f, 1f),
        });
        writing.DestroyNow();
        (container.Transform.LocalPosition, container.Transform.LocalScale) = (bubble.m_InitialPosition, bubble.m_InitialScale);
        container.SetLayerOfTree(Layers.Find(GameConstants.PICTURE_ITEM_LAYER));
        return container;
    }

    /// <summary>The filling hangs at its left end, so that it grows from there.</summary>
    private static SceneObject Bar()
    {
        var frame = Overlay("ProgressBar", "Art/UI/Kit/slider-track");
        float half = InterfaceArt.Find("Kit/slider-fill").Size.X / 2f;
        var bar = new SceneObject("Bar", frame) { Transform = { LocalPosition = new(-half, 0f, -0.1f) } };
        var filling = Overlay("Filling", "Art/UI/Kit/slider-fill");
        filling.Transform.SetParent(bar.Transform, keepWorld: false);
        filling.Transform.LocalPosition = new(half, 0f, 0f);
        frame.Add(new ProgressBar { m_ProgressRenderer = frame.Get<Renderer>(), m_Bar = bar });
        return frame;
    }

    private static SceneObject Overlay(string name, string picture)
    {
        var overlay = new SceneObject(name) { Layer = Layers.Find("GUI") };
        overlay.Add(new ContentPicture { Path = picture });
        return overlay;
    }
}
