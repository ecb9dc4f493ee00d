using Korvo.LegalRequirements.Popup;
using Korvo.LegalRequirements.Popup.UI;

namespace Game;

/// <summary>The notice for parents: the game's dialog, with links between its message and its button.</summary>
public sealed class LegalPromptScene : ISceneLayout
{
    public void Build()
    {
        var view = new LegalPromptView();
        var box = DialogScene.Make(view);
        view.m_ConfirmButton!.Owner.Add<TelemetryEventButtonEffect>();

        var links = view.m_LinkParent = view.m_LinkAnchor = box.AddArea("Links", Rectangle.At(0f, 0f, 500f, 0f));
        links.Transform.SiblingIndex = view.m_ButtonsContainer!.Transform.SiblingIndex;
        links.Add(new ColumnLayout { Padding = new(0f, 0f, 0f, 10f), ChildAlignment = TextAnchor.UpperCenter });
        view.m_LinkTemplate = AddLink(links);

        view.m_ESRBLogo = box.AddImage("Gate/plain-badge", KitParts.Pinned(1f, 0f, -92f, 100f, 88f, 88f));
        view.m_ESRBLogo.IsHitTarget = true;
        view.m_ESRBLogo.Owner.Add(new LayoutElement { IsIgnored = true });
        view.m_ESRBLogo.Owner.Add<KUIButton>();
        view.m_ESRBLogo.Owner.Add<ESRBButtonEffect>();
        view.Owner.ShowOnInterface();
    }

    private static LegalLink AddLink(SceneObject links)
    {
        var link = links.AddArea("Link", Rectangle.At(0f, 0f, 500f, 76f));
        link.IsActive = false;
        link.Add(new LayoutElement { PreferredWidth = 500f, PreferredHeight = 76f });
        link.Add(new KUIImage { Sprite = InterfaceArt.Find("Kit/row") });
        var text = link.AddLabel("Text", Rectangle.Fill(left: 30f, bottom: 14f, right: 84f, top: 10f), 28, TextAnchor.MiddleLeft);
        link.MakeLink();
        return link.Add(new LegalLink { m_Text = text, m_ButtonEffect = link.Add(new OpenLinkButtonEffect { m_Text = text }) });
    }
}
