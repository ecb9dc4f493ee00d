using static Game.AssetsManager;
using static Game.AssetsManager.AssetsSubCategories;

namespace Game;

public class DecorationTests
{
    [Fact]
    public void Frame_background_and_banner_are_replaced_taken_off_and_begun_anew()
    {
        using var stage = new PlayStage();
        var places = new[] { Frames, Backgrounds, Banners }.ToDictionary(kind => kind, Place);
        new SceneObject("Decorations").Add(new StaticObjectsManager { assetsContainersObjList = [.. places.Values] });
        stage.Step();

        Tap(Backgrounds, 3);
        Tap(Frames, 1);
        Tap(Frames, 2);
        Tap(Banners, 1);
        Assert.Equal("Frames_02 Backgrounds_03 Banners_01", Shown());
        var frame = places[Frames].Transform.GetChild(0).Owner;
        Tap(Frames, 2);
        Assert.True(frame.Exists());
        // in another menu a frame is nothing to put on
        AssetsManager.Instance.InitAssetsCategory(AssetsCategories.Clothes);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetTapped, new SceneAssetData { SubCategory = Frames, AssetNameWithIndex = "other" });
        Assert.True(frame.Exists());

        PlayStage.Send(GameMessageIds.Msg_ResetCategory, Frames, 0);
        PlayStage.Send(GameMessageIds.Msg_ResetCategory, Backgrounds, 0);
        Assert.Equal("- Backgrounds_03 Banners_01", Shown());
        Tap(Frames, 1);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets, this);
        stage.Step();
        Assert.Equal("- Backgrounds_01 -", Shown());

        void Tap(AssetsSubCategories kind, int number)
        {
            PlayStage.Send(GameMessageIds.Msg_AssetTapped, kind, number);
            stage.Step();
        }

        string Shown() => string.Join(" ", places.Values.Select(place => place.Transform.ChildCount == 0 ? "-" : place.Transform.GetChild(0).Owner.Name[..^7][^(place.Name.Length + 3)..]));
    }

    [Fact]
    public void The_first_frame_fits_the_picture_above_the_tray_and_so_do_all_others()
    {
        using var stage = new PlayStage();
        var place = Place(Frames);
        place.Transform.Position = new(30f, 40f, -300f);
        place.Add(new FrameScaleToScreen());
        new SceneObject("Decorations").Add(new StaticObjectsManager { assetsContainersObjList = [place] });
        stage.Step();
        foreach (int number in new[] { 1, 2 })
        {
            PlayStage.Send(GameMessageIds.Msg_AssetTapped, Frames, number);
            stage.Step();
            var box = place.GetInChildren<Renderer>()!.Bounds;
            Assert.Equal([-384f, -352f, 384f, 512f], [MathF.Round(box.Min.X), MathF.Round(box.Min.Y), MathF.Round(box.Max.X), MathF.Round(box.Max.Y)]);
            Assert.Equal(-300f, place.Transform.Position.Z);
        }
    }

    [Fact]
    public void The_bubble_of_the_screen_comes_back_to_its_place_with_its_greeting()
    {
        using var stage = new PlayStage();
        new SceneObject("Special").Add(new SpecialObjectsManager { m_DraggableObjectsHook = stage.Hook });
        stage.Step();
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets);
        stage.Step();
        var bubble = SceneObject.FindWithTag("SpecialTextBubble")!;
        var (place, size) = (bubble.Transform.LocalPosition, bubble.Transform.LocalScale);
        stage.Play($"0+({bubble.Transform.Position.X},{bubble.Transform.Position.Y}) 1+(0,0) 1>(-200,0) 0>(0,100) . 0- 1-");
        bubble.GetInChildren<MirelleUITextField>()!.SetText("mine");
        Assert.True(bubble.Transform.LocalPosition != place && bubble.Transform.LocalScale != size);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets);
        Assert.Equal((place, size, "Hello!"), (bubble.Transform.LocalPosition, bubble.Transform.LocalScale, bubble.GetInChildren<MirelleUITextField>()!.Text));
    }

    [Fact]
    public void A_thing_can_wait_just_outside_the_picture()
    {
        using var stage = new PlayStage();
        var thing = new SceneObject("Thing") { Transform = { Position = new(7f, 7f, 3f) } };
        thing.Add(new SpriteRenderer { Sprite = new Sprite(new Texture(100, 50)) });
        var anchor = thing.Add(new MirelleAnchor { m_Horizontal = MirelleAnchor.eHorizontalAnchor.RIGHT });
        Assert.Equal(new(434f, 7f, 3f), thing.Transform.Position);
        (anchor.m_Horizontal, anchor.m_Vertical) = (MirelleAnchor.eHorizontalAnchor.CENTER, MirelleAnchor.eVerticalAnchor.BOTTOM);
        stage.Step();
        Assert.Equal(new(0f, -537f, 3f), thing.Transform.Position);
    }

    private static SceneObject Place(AssetsSubCategories kind)
    {
        var place = new SceneObject(kind.EnumToString());
        place.Add(new AssetsContainer { assetSubCategory = kind });
        return place;
    }
}
