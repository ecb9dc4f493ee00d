using System.Globalization;

namespace Game;

/// <summary>The hub's frame, and the names of all its templates. Closing is the brightest thing to press in it.</summary>
internal static class HubTemplates
{
    /// <summary>Nearer than everything else that takes touches.</summary>
    private const float DEPTH = -300f;

    private const float PORTRAIT_HEIGHT = 900f;

    /// <summary>Lying on its side, the panel is no higher than a film needs it: those views don't shrink it, and the grid scrolls.</summary>
    private const float LANDSCAPE_HEIGHT = PORTRAIT_HEIGHT + MoreKorvoPortraitVideoView.CONTENT_SCREEN_OFF_POSITION;

    public static void Register()
    {
        Register(KorvoNetworkHubMoreKorvoAdService.PORTRAIT_PLAYER_PATH, KorvoNetworkHubMoreKorvo.PORTRAIT_LAYOUT_PATH, "_3x4", PORTRAIT_HEIGHT,
            () => new MoreKorvoPortraitImagePopupView(), () => new MoreKorvoPortraitVideoView());
        Register(KorvoNetworkHubMoreKorvoAdService.LANDSCAPE_PLAYER_PATH, KorvoNetworkHubMoreKorvo.LANDSCAPE_LAYOUT_PATH, "_4x3", LANDSCAPE_HEIGHT,
            () => new MoreKorvoImagePopupView(), () => new MoreKorvoVideoTriggerView());
        Add(HubViews.TILE_PATH, HubViews.BuildTile);
        Scenes.Register("UserInterestPopup", () => new UserInterestScene());
    }

    /// <summary>A place that keeps to the upper edge of its parent, which may shrink.</summary>
    public static Rectangle AtTop(float x, float y, float width, float height)
        => new() { AnchorMin = new(0.5f, 1f), AnchorMax = new(0.5f, 1f), Position = new(x, y), Size = new(width, height) };

    private static void Register(string screenPath, string viewsPath, string aspect, float height,
        Func<MoreKorvoImagePopupView> makePoster, Func<MoreKorvoVideoPopupView> makeFilm)
    {
        Add(string.Format(CultureInfo.InvariantCulture, screenPath, aspect), () => BuildFrame(height));
        Add($"{viewsPath}{aspect}/ImagePopup", () => HubViews.BuildPoster(makePoster()));
        Add($"{viewsPath}{aspect}/VideoPopupTrigger", () => HubViews.BuildFilm(makeFilm()));
        Add($"{viewsPath}{aspect}/LargeIcons", HubViews.BuildGrid);
    }

    private static void Add(string path, Func<SceneObject> build) => Resources.AddTemplate(path, () =>
    {
        var root = build();
        root.SetLayerOfTree(KorvoNetworkHubInitializer.HUB_LAYER);
        return root;
    });

    private static SceneObject BuildFrame(float height)
    {
        var root = new SceneObject("KorvoNetworkHubMoreKorvo") { Transform = { Position = new(0f, 0f, DEPTH) } };
        var screen = root.Add<KorvoNetworkHubMoreKorvo>();
        screen.m_HubCamera = root.AddGroup(KorvoNetworkHubMoreKorvo.HUB_CAMERA_NAME, z: -1000f - DEPTH)
            .Add(new Camera { LayerMask = 1 << KorvoNetworkHubInitializer.HUB_LAYER, ClearMode = ClearMode.DepthOnly, Order = 2f });
        screen.m_HubCamera.Owner.Add(new CameraSetup { m_AddToTouchManager = true });
        root.AddGroup("Blocker").AddBlocker();

        var canvas = root.AddArea("Canvas", Rectangle.At(0f, 0f, Screen.Width, Screen.Height));
        screen.m_CanvasGroup = canvas.Add<CanvasGroup>();
        screen.m_EventSystem = root.Add(new KUIEventSystem { TakesKeys = false, m_Canvas = canvas.Add(new Canvas { Camera = screen.m_HubCamera }) });
        canvas.AddHitArea("Dim", Rectangle.Fill()).Color = Screens.DimColor;

        var frame = canvas.AddArea("Frame", Rectangle.At(0f, -20f, 0f, 0f));
        var box = frame.AddArea("Box", Rectangle.At(0f, 0f, 0f, 0f));
        box.Add<PopIn>();
        var panel = box.AddImage("Kit/panel", Rectangle.At(0f, 0f, 680f, height));
        var edge = box.AddArea("Edge", Rectangle.At(0f, 0f, 680f, height));
        screen.m_LayoutContainer = panel.Owner.AddArea("Views", Rectangle.Fill());
        screen.m_LayoutContainer.Add(new UIContentContainer { m_PanelTransform = panel.Rectangle, m_BlurbTransform = edge.Get<Rectangle>() });

        screen.m_BlurbHeader = edge.AddImage("Kit/ribbon", AtTop(0f, -12f, 430f, 92f));
        var header = edge.AddImage("Hub/header", AtTop(0f, -5f, 300f, 56f));
        header.PreservesAspect = true;
        screen.m_Header = header.Owner.Add(new UIMoreKorvoHeader { m_HeaderImage = header });

        var pill = edge.AddImage("Hub/ad-pill", AtTop(-262f, -16f, 76f, 44f));
        var word = pill.Owner.AddLabel("Word", Rectangle.Fill(10f, 4f, 10f, 4f), 22);
        (word.LocalizationKey, word.FontData) = ("AD_WORD", word.FontData with { Wraps = false });
        screen.m_LocalizedAdText = pill.Owner.Add(new UILocalizedAdText { m_AdText = word, m_Fill = pill });

        screen.m_CloseButton = edge.AddKitButton("CloseHub", "Buttons/close", AtTop(316f, -18f, 104f, 104f));

        // a small finger that misses it would open the poster's store
        screen.m_CloseButton.Owner.AddHitArea("Around", Rectangle.Fill(-24f, -24f, -24f, -24f));
        screen.m_CloseButtonFade = screen.m_CloseButton.Owner.Add(new UIImageAlpha { m_TargetImage = screen.m_CloseButton.Get<KUIImage>(), m_Speed = 0.12f });
        return root;
    }
}
