namespace Game;

/// <summary>A question or a message, with the kitten behind it.</summary>
public sealed class DialogScene : ISceneLayout
{
    public void Build()
    {
        var view = new DialogView();
        var screen = ScreenParts.MakeScreen("DialogPrompt", view);
        var kitten = screen.AddPicture("Loading/kitten", 0f, 174f, 190f);
        kitten.Owner.Add(new Arrival { m_From = new(0f, 94f, 0f) });

        var box = screen.AddGroup("Box", 0f, -62f);
        box.AddStretched("Kit/panel", 0f, 0f, 620f, 390f);
        view.m_SingleMessage = AddText("SingleMessage", 54f, 150f, 44);
        view.m_Title = AddText("Title", 124f, 60f, 44);
        view.m_Message = AddText("Message", 30f, 110f, 32);

        // the way out is never the green one
        var (confirm, confirmText) = AddButton("Confirm", "button-no", "picture-cross", -140f);
        var (cancel, cancelText) = AddButton("Cancel", "button-yes", "picture-play", 140f);
        var (only, onlyText) = AddButton("Only", "button-yes", "picture-check", 0f);
        view.m_YesButton = confirmText;
        view.m_NoButton = cancelText;
        screen.Add(new DialogButtons { m_Confirm = confirm, m_Cancel = cancel, m_Only = only, m_OnlyText = onlyText });
        box.Add<PopIn>();
        screen.ShowAsPopup();

        BoundedText AddText(string name, float y, float height, int size)
            => box.AddText(name, 0f, y, 500f, height, size, ScreenParts.TextColor, new BoundedText { m_IsMultiline = true });

        (UIButton Button, BoundedText Text) AddButton(string name, string picture, string icon, float x)
        {
            var button = box.AddButton(name, "Kit/" + picture, x, -98f, 210f, new UIButton());
            var face = button.Owner.AddGroup("Words");
            face.AddPicture("Kit/" + icon, -62f, 4f, 50f);
            var text = face.AddText("Text", 22f, 4f, 110f, 60f, 40, ScreenParts.LightTextColor, new BoundedText());
            button.m_IconObject = face.Transform;
            button.m_IconObjectDownOffset = new(0f, -8f, 0f);
            return (button, text);
        }
    }
}
