namespace Game;

/// <summary>"Would you like this one?" without words: an app's icon, a cross and a heart.</summary>
public sealed class UserInterestScene : ISceneLayout
{
    public void Build()
    {
        var view = new KorvoNetworkHubUserInterestView();
        var canvas = KitParts.MakeKitScreen(view);
        canvas.AddHitArea("Background", Rectangle.Fill());
        view.m_Overlay = canvas.AddArea("Dim", Rectangle.Fill()).Add(new KUIImage { Color = Screens.DimColor }).Owner;
        view.m_Overlay.IsActive = false;

        var box = canvas.AddImage("Kit/panel", Rectangle.At(0f, 0f, 620f, 560f)).Owner;
        box.Add<PopIn>();
        var icon = HubViews.AddIcon(box.AddArea("Icon", Rectangle.At(0f, 70f, 260f, 260f)));
        icon.Material = new Material(new Shader("App icon", Effects.Mask));
        icon.Owner.IsActive = false;

        // whatever was tapped, the question shows the app's icon
        foreach (var type in Enum.GetValues<TappableHubAsset.eType>())
            box.Add(new UIUserInterestAsset { m_View = view, m_TargetImage = icon, m_AssetType = type });

        view.m_NoButton = AddAnswer(box, "No", "Kit/button-no", "Kit/picture-cross", -140f, 76f);
        view.m_YesButton = AddAnswer(box, "Yes", "Kit/button-yes", "Hub/picture-heart", 140f, 84f);
        var thanks = box.AddImage("Kit/row", Rectangle.At(0f, -178f, 548f, 128f)).Owner;
        view.m_PayoffText = thanks.AddLabel("Words", Rectangle.Fill(28f, 16f, 28f, 12f), 36);
        view.m_Payoff = thanks;
        thanks.IsActive = false;

        view.m_Particles = view.Owner.AddGroup("Hearts", 0f, 70f, z: -0.5f).Add(new ParticleSystem
        {
            Sprites = [InterfaceArt.Find("Effects/sparkle-heart"), InterfaceArt.Find("Effects/sparkle-star")], Burst = 28, Speed = 420f, Spin = 120f, Lifetime = 1.2f,
        });
        view.Owner.ShowOnInterface();
    }

    private static KUIButton AddAnswer(SceneObject box, string name, string picture, string sign, float x, float signSize)
    {
        var button = box.AddKitButton(name, picture, Rectangle.At(x, -180f, 256f, 108f));
        button.Get<KitButtonFace>()!.m_Content!.Owner.AddImage(sign, Rectangle.At(0f, 4f, signSize, signSize));
        return button;
    }
}
