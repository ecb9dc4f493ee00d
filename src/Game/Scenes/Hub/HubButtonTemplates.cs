using System.Globalization;
using Korvo.UIComponents.Effects;
using static Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonConfiguration;
using Balloon = Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonUIBlurbBalloon.ANIMATION;
using Bubble = Korvo.KorvoNetwork.Hub.Button.KorvoNetworkHubButtonUIBlurbWave.ANIMATION;

namespace Game;

/// <summary>The hub button in its six ways of moving: in the main menu's corner, below the play screens' left buttons, and at its parent's place.</summary>
public static class HubButtonTemplates
{
    private const float SIZE = 90f;

    // before the screen's own things, behind its popups
    private const float DEPTH = -1f;

    private static readonly Shader s_Icon = new("Korvo Studios/Hub Button", Effects.Mask | Effects.Shine);

    public static void Register()
    {
        (string Name, Func<SceneObject, Look> Build)[] animations =
        [
            ("Icon_Sparkle", face => Square(face, icon => new KorvoNetworkHubButtonUISparkle { m_Renderer = icon, m_SparkleParticleSystem = AddSparkles(face) })),
            ("Icon_Shine", face => Square(face, icon => new KorvoNetworkHubButtonUIShine { m_Renderer = icon })),
            ("Icon_Spinner", face => Square(face, _ => new KorvoNetworkHubButtonUISpinner())),
            ("Icon_Punch", face => Square(face, _ => new KorvoNetworkHubButtonUIPunchScale())),
            ("Blurb_Wave", InBubble),
            ("Blurb_Balloon", OnBalloon),
        ];
        foreach (var (place, x, y) in new[] { (LOCATION_MAIN_MENU, -334f, 462f), (LOCATION_INGAME, -334f, 226f), ("", 0f, 0f) })
        {
            foreach (var (name, build) in animations)
                Resources.AddTemplate(string.Format(CultureInfo.InvariantCulture, KorvoNetworkHubButtonManager.DEFAULT_BUTTON_PREFAB_PATH, place, name), () => Build(x, y, build));
        }
    }

    // effect, slide and press each move an object of their own, so that none undoes another
    private static SceneObject Build(float x, float y, Func<SceneObject, Look> buildLook)
    {
        var home = new SceneObject("HubButton") { Transform = { LocalPosition = new(x, y, DEPTH) } };
        var slide = home.AddGroup("Slide");
        var face = slide.AddGroup("HubButtonFace");
        var look = buildLook(face);
        var button = home.Add(new KorvoNetworkHubButton
        {
            m_ButtonCollider = face.Add(new BoxCollider { Size = new(SIZE, SIZE, 0f) }),
            m_Button = face.Add(new KorvoNetworkHubButtonUI
            {
                m_TouchPriority = PlayParts.BUTTON_PRIORITY,
                m_ButtonDownSFX = AudioManager.LoadClip("Audio/SFX/button_down"),
                m_ButtonFireSFX = AudioManager.LoadClip("Audio/SFX/button_fire"),
                m_IconObject = look.Icon.Transform.Parent,
                m_IconObjectDownOffset = new(0f, -4f, 0f),
            }),
            m_ButtonRenderer = look.Icon,
        });
        face.Add<ButtonSpring>();
        button.m_KorvoNetworkHubButtonUIEffect = home.Add(look.Effect);
        button.m_KorvoNetworkHubButtonUIPanel = slide.Add(new KorvoNetworkHubButtonUIPanel
        {
            m_KorvoNetworkHubButton = button,
            m_HiddenPositionDiff = new(-Screen.Width / 2f - x - SIZE, 0f, 0f),
            m_AnimationDuration = 0.4f,
            m_HideOnStart = true,
        });
        home.ShowOnInterface();
        return home;
    }

    private static Look Square(SceneObject face, Func<Renderer, KorvoNetworkHubButtonUIEffect> makeEffect)
    {
        var body = face.AddGroup("Body");
        var icon = AddIcon(body, SIZE);
        AddAdWord(body, 0f, -42f);
        return new(icon, makeEffect(icon));
    }

    /// <summary>It rocks about the tip of its tail, and is swallowed by that when the icon changes.</summary>
    private static Look InBubble(SceneObject face)
    {
        const float CHANGE = KorvoNetworkHubButtonUIBlurbWave.SECONDS_BEFORE_CHANGE;
        var (clips, body) = AddMovingBody(face, about: new(-38f, -50f),
            new(Bubble.BLURB_IN, new(0f, Width: 0.3f, Height: 0.3f), new(0.25f, Width: 0.3f, Height: 0.3f), new(0.55f, Turn: -5f, Width: 1.06f, Height: 1.03f), new(0.75f)),
            new(Bubble.BLURB_OUT, new ClipKey(0.3f, Width: 0.3f, Height: 0.3f)),
            new(Bubble.STILL, new ClipKey(0.1f)),
            new(Bubble.IDLE_BLINK_ICON, new(0.1f, Height: 0.9f), new(0.25f)),
            new(Bubble.IDLE_SHAKE_ICON, new(0.15f, Turn: -6f), new(0.35f, Turn: 2f), new(0.55f, Turn: -4f), new(0.75f)),
            new(Bubble.CHANGE_ICONS, new(0.2f, Turn: -3f), new(CHANGE, Width: 0.1f, Height: 0.1f), new(0.8f, Turn: -4f, Width: 1.06f, Height: 1.03f), new(1f)));
        body.AddPicture("HubButton/bubble", 0f, -4f);
        var icon = AddIcon(body, 68f, y: 3f);
        AddAdWord(body, 12f, -40f);
        return new(icon, new KorvoNetworkHubButtonUIBlurbWave { m_Animation = clips, m_IntroSparkles = AddSparkles(face) });
    }

    /// <summary>It floats up, and sways about the end of its string.</summary>
    private static Look OnBalloon(SceneObject face)
    {
        var (clips, body) = AddMovingBody(face, about: new(0f, -90f),
            new(Balloon.BLURB_IN, new(0f, Y: -30f, Turn: 16f), new(0.5f, Y: -8f, Turn: -8f), new(1f)),
            new(Balloon.BLURB_OUT, new ClipKey(0.3f, Turn: -16f)),
            new(Balloon.STILL, new ClipKey(0.3f)),
            new(Balloon.IDLE_SHORT_WAVE, new(0.12f, Y: -3f, Width: 1.08f, Height: 0.94f), new(0.35f, Turn: -5f), new(0.7f, Turn: 2f), new(1f)),
            new(Balloon.IDLE_LONG_WAVE, new(1.6f, Y: -4f, Turn: -3f), new(3.2f, Turn: 1f)) { Loops = true },
            new(Balloon.CHANGE_ICONS, new(0.2f, Width: 1.1f, Height: 0.9f), new(0.5f)));
        body.AddPicture("HubButton/balloon", 0f, -22f);
        var icon = AddIcon(body, 60f);
        AddAdWord(body, 0f, -70f);
        return new(icon, new KorvoNetworkHubButtonUIBlurbBalloon { m_Animation = clips });
    }

    private static (ClipPlayer Clips, SceneObject Body) AddMovingBody(SceneObject face, Vector2 about, params MotionClip[] clips)
    {
        var joint = face.AddGroup("Place", about.X, about.Y).AddGroup("Joint");
        return (joint.Add(new ClipPlayer { m_Clips = clips }), joint.AddGroup("Body", -about.X, -about.Y));
    }

    private static MeshRenderer AddIcon(SceneObject body, float size, float y = 0f)
        => body.AddGroup("Icon", 0f, y).Add(new MeshRenderer { Mesh = Mesh.Quad(size, size), SharedMaterial = new Material(s_Icon) });

    private static void AddAdWord(SceneObject body, float x, float y)
    {
        var pill = body.AddPicture("Hub/ad-pill", x, y);
        pill.Size = new(124f, 44f);
        pill.Transform.LocalScale = new(0.5f);
        body.AddText("AdWord", x, y, 52f, 18f, 13, ScreenParts.TextColor, new LocalizedText { m_LocalizedKey = "AD_WORD", m_DefaultText = "AD" });
    }

    private static ParticleSystem AddSparkles(SceneObject face) => face.AddGroup("Sparkles").Add(new ParticleSystem
    {
        Sprites = [InterfaceArt.Find("HubButton/sparkle-sun"), InterfaceArt.Find("HubButton/sparkle-white")],
        Rate = 24f,
        Lifetime = 0.7f,
        Speed = 130f,
        Spin = 120f,
    });

    private readonly record struct Look(Renderer Icon, KorvoNetworkHubButtonUIEffect Effect);
}
