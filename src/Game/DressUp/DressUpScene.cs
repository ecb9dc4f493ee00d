namespace Game;

/// <summary>The room: the doll in the middle, all that it can wear in the tray below.</summary>
public sealed class DressUpScene : ISceneLayout
{
    public void Build()
    {
        var view = new DressUpView { m_BackgroundMusic = AudioManager.LoadClip("Audio/Music/dressup") };
        var screen = ScreenParts.MakeScreen(view);
        var anchor = view.m_BottomAnchorObject = screen.AddGroup("BottomAnchor");
        var tray = anchor.AddTray(AssetsSelectorCategories.eViews.DRESS_UP);
        anchor.ShowOnInterface();
        var camera = screen.AddPictureCamera();
        view.m_StaticMenuObject = screen.AddStaticMenu(camera, tray).Owner;

        screen.AddCharacter(0f, 40f, scale: 1.1f);
        screen.AddDecorations(hasBackground: true);
        view.m_ItemManager = screen.AddStage(264f, 270f, tray);
        view.m_DressupEditMode = screen.AddGroup("EditMode").Add(new DressUpEditMode { m_PictureCamera = camera });
    }
}
