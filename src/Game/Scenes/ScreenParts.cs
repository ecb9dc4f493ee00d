using Korvo.UIComponents.Effects;

namespace Game;

/// <summary>
/// What screens are put together from. Places are units from the middle of the parent, y up; of things at the same depth, the one
/// that is added later lies in front. Pictures are named by their path below "Art/UI/".
/// </summary>
public static class ScreenParts
{
    public static readonly Color TextColor = Color.Parse("#5c2e49");

    /// <summary>The screen's root with its view. It takes the scene's name, by which the flow finds it.</summary>
    public static SceneObject MakeScreen(View view)
    {
        var screen = new SceneObject();
        screen.Name = screen.Scene.Name;
        return screen.Add(view).Owner;
    }

    /// <summary>Hands everything on the screen to the camera of the interface. The last line of a screen.</summary>
    public static void ShowOnInterface(this SceneObject screen) => screen.SetLayerOfTree(Layers.Find("GUI"));

    /// <param name="z">Below 0: nearer than the parent.</param>
    public static SceneObject AddGroup(this SceneObject parent, string name, float x = 0f, float y = 0f, float z = 0f)
        => new(name, parent) { Transform = { LocalPosition = new(x, y, z) } };

    /// <param name="width">None: the picture's own; the height follows it.</param>
    public static SpriteRenderer AddPicture(this SceneObject parent, string picture, float x = 0f, float y = 0f, float? width = null, float turn = 0f)
    {
        var sprite = InterfaceArt.Find(picture);
        var home = parent.AddGroup(picture, x, y);
        home.Transform.LocalEulerAngles = new(0f, 0f, turn);
        return home.Add(new SpriteRenderer { Sprite = sprite, Size = width is { } w ? sprite.Size * (w / sprite.Size.X) : null });
    }

    /// <summary>One colour over the whole screen.</summary>
    public static SpriteRenderer AddCover(this SceneObject parent, string name, Color color, float z = 0f)
    {
        var white = new Texture(1, 1) { Name = "White" };
        white.Fill(Color.White);
        return parent.AddGroup(name, z: z).Add(new SpriteRenderer { Sprite = new Sprite(white), Size = new(Screen.Width, Screen.Height), Color = color });
    }

    /// <summary>The game's name. Its second line speaks the player's language.</summary>
    public static AnimatedSprite AddTitle(this SceneObject parent, float x, float y, float width)
    {
        string locale = CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? StartScreen.FindLanguage(Engine.Current.Options);
        var sprite = Resources.Load<Sprite>($"{InterfaceArt.FOLDER}title-{locale.Split('-')[0]}") ?? InterfaceArt.Find("title-en");
        var title = parent.AddGroup("Title", x, y);
        title.Transform.LocalScale = new(width / sprite.Size.X);
        return title.Add(new AnimatedSprite { Sprite = sprite, Clips = [new(MainMenuView.GetTitleClip(locale), sprite)] });
    }

    /// <summary>A button that shows the pictures "…-up" and "…-down" of an atlas.</summary>
    /// <param name="picture">Such as "Menu/photo".</param>
    public static T AddButton<T>(this SceneObject parent, string name, string picture, float x, float y, float width, T button) where T : UIButton
    {
        int slash = picture.IndexOf('/');
        string up = picture[(slash + 1)..] + "-up", down = picture[(slash + 1)..] + "-down";
        var size = InterfaceArt.Find(picture + "-up").Size;
        var home = parent.AddGroup(name, x, y);
        var face = home.AddGroup("Face");
        face.Transform.LocalScale = new(width / size.X, width / size.X, 1f);
        button.m_Sprite = face.Add(new KorvoSprite { AtlasData = KorvoSpriteAtlasData.Load(InterfaceArt.FOLDER + picture[..slash]), CurrentSprite = up });
        button.m_ButtonUpSpriteName = up;
        button.m_ButtonDownSpriteName = down;
        button.m_ButtonDownSFX = AudioManager.LoadClip("Audio/SFX/button_down");
        button.m_ButtonFireSFX = AudioManager.LoadClip("Audio/SFX/button_fire");
        home.Add(new BoxCollider { Size = new(size * (width / size.X), 0f) });
        home.Add(button);
        home.Add<ButtonSpring>();
        return button;
    }

    /// <summary>
    /// Takes every touch on the screen, however important things are to what lies behind. Touch buttons in front of it need the
    /// highest priority, too. With a lower one, more important things get through.
    /// </summary>
    public static void AddBlocker(this SceneObject parent, TouchHandler.Priority priority = TouchHandler.HIGHEST_PRIORITY)
    {
        parent.Add(new BoxCollider { Size = new(Screen.Width, Screen.Height, 0f) });
        parent.Add(new TouchBlocker { m_Priority = priority });
    }

    /// <summary>A pointing hand with its fingertip on that place, for an <see cref="Invitation"/>.</summary>
    public static Transform AddHand(this SceneObject parent, float x, float y)
    {
        var hand = parent.AddGroup("Hand", x, y);
        hand.AddPicture("Effects/hand-ring");
        hand.AddPicture("Effects/hand", 24f, -56f);
        return hand.Transform;
    }

    /// <summary>A text that stays inside its box.</summary>
    public static T AddText<T>(this SceneObject parent, string name, float x, float y, float width, float height, int size, Color color, T text)
        where T : BoundedText
    {
        var home = parent.AddGroup(name, x, y);
        home.Add(new TextMesh { FontSize = size, FontStyle = FontStyle.Bold, Anchor = TextAnchor.MiddleCenter, Alignment = TextAlignment.Center });
        home.Add(new BoxCollider { Size = new(width, height, 0f) });
        text.m_TextColor = color;
        text.m_CharacterSizeMin = 0.4f;
        text.m_MultilineCharacterSizeStep = 0.05f;
        return home.Add(text);
    }
}
