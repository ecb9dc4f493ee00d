namespace Game;

/// <summary>The gate with the parts of all its challenges. As it is built here, it is the one with number keys.</summary>
public sealed class AgeGateScene : ISceneLayout
{
    private const float APP_IMAGE_SIZE = 160f;

    public void Build()
    {
        var frame = GateParts.MakeGate(new AgeGate());
        var (box, keypad) = (frame.Background!.Owner, frame.Keypad!);
        keypad.m_ResetInputButton = frame.KeypadNumbers!.AddEraseKey();
        keypad.m_OKButton = frame.KeypadNumbers!.AddTickKey("Kit/key-ok");
        AddShapes(box, frame, keypad);
        AddExitGate(box, frame, keypad);
        GateParts.Finish(frame);
    }

    private static void AddShapes(SceneObject box, AgeGateViewUI frame, AgeGateKeypad keypad)
    {
        frame.m_KeypadShapes = AddPictureKeypad(box, "Shapes");
        frame.m_KeypadShapes.Add<NavigationGroup>();
        frame.m_KeypadShapes.IsActive = false;
        frame.m_KeypadBackground = frame.m_KeypadShapes.Add(new KUIGrayscaleImage { Sprite = InterfaceArt.Find("Gate/tray"), Enabled = false });
        foreach (var (key, image) in AddPictureKeys(frame.m_KeypadShapes, "Shape", keypad, 124f))
            key.TargetGraphic = image;

        frame.m_AppImage = AddAppImage(frame.m_ChallengeMessage!, Rectangle.Fill(), new KUIImage()).Image;
        KeepRoom(frame.m_AppImage.Owner);
    }

    /// <summary>The pictures hide the panel with its close button, so they bring their own, behind the title.</summary>
    private static void AddExitGate(SceneObject box, AgeGateViewUI frame, AgeGateKeypad keypad)
    {
        var content = frame.m_ExitGateContent = box.AddImage("Kit/panel", Rectangle.Fill()).Owner;
        content.Transform.SetAsFirstSibling();
        content.Add<NavigationGroup>();
        content.IsActive = false;
        content.AddRibbon();
        frame.m_KeypadTShirt = AddPictureKeypad(content, "Pictures");
        frame.m_KeypadTShirt.IsActive = false;
        foreach (var (key, image) in AddPictureKeys(frame.m_KeypadTShirt, "Picture", keypad, 144f))
            key.Owner.Add(new ExitGateShirtGraphic { m_TargetImage = image });
        frame.m_ExitGateBackButton = content.AddKitButton("Back", "Buttons/back", KitParts.Pinned(0f, 1f, 16f, -24f, 104f, 104f));
        frame.m_ExitGateFailSFX = AudioManager.LoadClip("Audio/SFX/wrong_picture");
        frame.m_ExitGateESRBLogo = content.AddImage("Gate/plain-badge", KitParts.Pinned(1f, 0f, -34f, 42f, 96f, 96f)).Owner;
        frame.m_ExitGateESRBLogo.IsActive = false;

        // without the app's picture, the words stand in the middle
        var place = content.AddArea("App", Rectangle.Fill(left: 44f, bottom: GateParts.KEYS_TOP, right: 44f, top: 66f));
        var row = place.AddArea("Row", Rectangle.Fill());
        row.Add(new RowLayout { Spacing = 16f, ChildAlignment = TextAnchor.MiddleCenter });
        var words = row.AddColumn("AppTitle").Owner;
        words.IsActive = false;
        frame.m_ExitGateTitleText = words.Add(new ExitGateTitleText
        {
            m_FirstPartText = words.AddLine("First", 42f, 30),
            m_AppName = words.AddLine("AppName", 72f, 40, KitParts.Berry),
            m_MiddlePart = words.AddLine("Middle", 42f, 30),
            m_EndPart = words.AddLine("End", 48f, 34),
        });
        var room = row.AddArea("Room", Rectangle.Fill());
        KeepRoom(room);
        (frame.m_ExitGateAppImage, frame.m_ExitGateAppImageOutline)
            = AddAppImage(place, KitParts.Pinned(0f, 0.5f, 12f + APP_IMAGE_SIZE / 2f, 0f, APP_IMAGE_SIZE, APP_IMAGE_SIZE), new LeadingImage { m_Follower = room });
        room.Get<LayoutElement>()!.MinWidth += 12f;
    }

    private static SceneObject AddPictureKeypad(SceneObject panel, string name)
        => panel.AddArea(name, KitParts.Pinned(0.5f, 0f, 0f, GateParts.KEYS_TOP - 220f, 528f, 432f));

    private static IEnumerable<(KUIButton Key, KUIImage Image)> AddPictureKeys(SceneObject parent, string name, AgeGateKeypad keypad, float imageSize)
    {
        for (int i = 0; i < 4; i++)
        {
            var key = parent.AddKitButton($"{name}{i}", "Gate/picture-key", Rectangle.At(i % 2 * 252f - 126f, 101f - i / 2 * 204f, 240f, 192f));

            // the key reports what its challenge has written here; nobody may read it
            key.m_Text = key.Face().AddLabel("Name", Rectangle.Fill(), 14);
            key.m_Text.Owner.IsActive = false;
            keypad.m_Buttons.Add(key);
            yield return (key, key.Face().AddArea("Image", Rectangle.At(0f, 12f, imageSize, imageSize)).Add(new KUIImage { IsHitTarget = false }));
        }
    }

    /// <summary>Shows when a request brings a picture.</summary>
    private static (KUIImage Image, KUIImage Outline) AddAppImage(SceneObject parent, Rectangle place, KUIImage image)
    {
        (image.IsHitTarget, image.PreservesAspect, image.Material) = (false, true, new Material(new Shader("Masked", Effects.Mask)));
        var home = parent.AddArea("AppImage", place);
        home.IsActive = false;
        return (home.Add(image), home.AddImage("Gate/app-frame", Rectangle.Fill(-12f, -12f, -12f, -12f)));
    }

    /// <summary>For an app's picture, at the beginning of a row.</summary>
    private static void KeepRoom(SceneObject place)
    {
        place.Add(new LayoutElement { MinWidth = APP_IMAGE_SIZE, PreferredWidth = APP_IMAGE_SIZE, PreferredHeight = APP_IMAGE_SIZE });
        place.Transform.SetAsFirstSibling();
        place.IsActive = false;
    }
}
