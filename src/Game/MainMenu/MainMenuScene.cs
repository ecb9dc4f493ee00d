using KorvoStudios.Settings.ButtonEffects;
using KorvoStudios.Settings.Initialization;
using static Game.MainMenuView;

namespace Game;

/// <summary>The child's own room, with one big picture that begins to play.</summary>
public sealed class MainMenuScene : ISceneLayout
{
    public void Build()
    {
        var view = new MainMenuView { m_BackgroundMusic = AudioManager.LoadClip("Audio/Music/menu") };
        var menu = ScreenParts.MakeScreen(view);
        menu.AddPicture("dressing-room");
        view.m_TitleTextSprite = menu.AddTitle(0f, 354f, 470f);
        var play = AddPlayButton(menu, 0f, -38f);
        var photo = menu.AddButton("Photo", "Menu/photo", -140f, -374f, 196f, new UIButton { m_UIButtonID = ButtonsIDs.PHOTO_FUN_BUTTON });
        var stickers = menu.AddButton("StickerGame", "Menu/sticker-game", 140f, -374f, 196f, new UIButton { m_UIButtonID = ButtonsIDs.STICKER_GAME_BUTTON });
        var settings = menu.AddButton("Settings", "Menu/settings", 334f, 462f, 76f,
            new MirelleDressUpInfoMenuButton { m_UIButtonID = ButtonsIDs.SETTINGS_BUTTON, m_ActionKey = "GO_TO_SETTINGS", m_ShowLeavingAgeGate = false });
        var privacy = menu.AddButton("Privacy", "Menu/privacy", -338f, -466f, 64f, new UIButton { m_UIButtonID = ButtonsIDs.PRIVACY_POLICY });
        privacy.ButtonFiredResponse += privacy.Owner.Add(new PrivacyPolicyButtonEffect { Configuration = SettingsInitializer.Configuration }).Activate;
        view.m_SubjectsList = [play, photo, stickers, settings, privacy];

        // last, since the hand reaches over the buttons below
        var picture = play.Transform.Parent!;
        picture.Owner.Add(new Invitation { m_Target = picture, m_Hand = menu.AddHand(20f, -238f) });
        menu.ShowOnInterface();
    }

    /// <summary>Everything on the picture belongs to the button and goes down with it.</summary>
    private static UIButton AddPlayButton(SceneObject menu, float x, float y)
    {
        var place = menu.AddGroup("PlayPlace", x, y);
        var play = place.AddButton("Play", "Menu/play", 0f, 0f, 420f, new UIButton { m_UIButtonID = ButtonsIDs.DRESS_UP_BUTTON });
        var things = play.Owner.AddGroup("Things");
        things.AddPicture("menu-dress", -124f, 38f, turn: 10f);
        things.AddPicture("menu-top", 124f, 38f, turn: -10f);
        things.AddPicture("menu-doll", 0f, 16f);
        AddSparkle(-128f, 130f, 34f);
        AddSparkle(-112f, -66f, 26f);
        AddSparkle(150f, -52f, 38f);
        AddSparkle(116f, 156f, 28f);
        AddSparkle(-64f, 170f, 22f);
        things.AddPicture("Menu/play-badge-up", 0f, -196f, 126f);
        play.m_IconObject = things.Transform;
        play.m_IconObjectDownOffset = new(0f, -18f, 0f);
        return play;

        void AddSparkle(float sparkleX, float sparkleY, float width)
            => things.AddPicture("Effects/sparkle-white", sparkleX, sparkleY, width).Owner.Add(new Twinkle { m_Delay = width / 10f });
    }
}
