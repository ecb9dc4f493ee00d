namespace Game;

/// <summary>The empty stage, until there is something to dress up.</summary>
public sealed class DressUpStandInScene : ISceneLayout
{
    public void Build()
    {
        var screen = ScreenParts.MakeScreen("DressUp", new View());
        screen.AddPicture("dressing-room");
        screen.AddButton("Home", "Buttons/home", -326f, 454f, 104f, new ActionUIButton { m_ActionKey = "ACTION_GO_TO_MAIN_MENU" });
        screen.ShowOnInterface();
    }
}
