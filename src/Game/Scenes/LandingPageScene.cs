namespace Game;

/// <summary>The title page: all friends, and one big button that begins the game.</summary>
public sealed class LandingPageScene : ISceneLayout
{
    public void Build()
    {
        var view = new TitlePage();
        var page = ScreenParts.MakeScreen(view);
        var title = AddPictures(page);

        // clear of a drawer that may come at any moment: it must never move under a finger
        float y = FrameworkSettings.Instance?.Get<DataServerClientSettings>() is { ServerUrl.Length: > 0 } ? -235f : -400f;
        var place = page.AddGroup("Continue", 0f, y);
        var button = place.AddButton("ContinueButton", "Menu/play-badge", 0f, 0f, 190f, new ActionUIButton { m_ActionKey = CrossPromoView.NEXT_SCENE });
        place.Add(new Invitation { m_Target = place.Transform, m_Hand = page.AddHand(18f, y + 28f) });
        button.ButtonFiredResponse += () => button.m_ActionKey = AdScenes.ActionAfterTitlePage;
        view.m_CenterContinueButton = button;

        // the picture of the start goes over into this one, while the title rises to its place
        view.m_WhiteScreenRenderer = page.AddPicture("loading-ground");
        view.m_Arrival = title.Owner.Add(new Arrival { m_From = new(0f, 30f, 0f) });
        title.Transform.SiblingIndex = page.Transform.ChildCount - 1;
        page.ShowOnInterface();
    }

    /// <summary>The friends and the game's name, which is answered.</summary>
    public static AnimatedSprite AddPictures(SceneObject page)
    {
        page.AddPicture("splash");
        return page.AddTitle(0f, 322f, 560f);
    }

    /// <summary>Whoever leaves it without the button takes the same road: parents are told of ads, or asked, before there are any.</summary>
    private sealed class TitlePage : CrossPromoView
    {
        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            base.OnViewLoaded(parameters);

            // the film has shown her the button already
            Touches.EndPause();
        }

        protected override void TriggerLandingPageNextAction() => FlowManager.Instance.TriggerAction(AdScenes.ActionAfterTitlePage);
    }
}
