namespace Game;

/// <summary>What the stage and the tray make again and again, besides the items themselves.</summary>
public static class StageTemplates
{
    private const string FOLDER = "Prefabs/MirelleLanvey/";

    public static void Register()
    {
        Resources.AddTemplate(FOLDER + "SparkleParticleSystem", Sparkle);
        Resources.AddTemplate(FOLDER + "DraggableAnimationContainer", StageContainer);
        Resources.AddTemplate(FOLDER + "LockOverlay", () => Overlay("LockOverlay", "Art/UI/Kit/badge-lock"));
        Resources.AddTemplate(FOLDER + "StarOverlay", () => Overlay("StarOverlay", "Art/UI/Effects/sparkle-star"));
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
            m_SFXTouchBegin = Resources.Load<SoundClip>("Audio/SFX/item_lift"),
            m_SFXTouchEnd = Resources.Load<SoundClip>("Audio/SFX/item_drop"),
        });
        container.Add(new DraggableObject());
        return container;
    }

    private static SceneObject Overlay(string name, string picture)
    {
        var overlay = new SceneObject(name) { Layer = Layers.Find("GUI") };
        overlay.Add(new ContentPicture { Path = picture });
        return overlay;
    }
}
