using KorvoStudios.Videos.Output.Audio;
using KorvoStudios.Videos.Output.Video;
using static Framework.TappableHubAsset;
using static Game.HubTemplates;

namespace Game;

/// <summary>What fills the hub's panel: a poster, a film, or the grid of icons.</summary>
internal static class HubViews
{
    public const string TILE_PATH = "Prefabs/Layouts/LargeIcon";

    private const float PICTURE_WIDTH = 600f;
    private const float PICTURE_HEIGHT = 338f;

    // the rim's line runs so far inside its picture
    private const float RIM = 7f;

    public static SceneObject BuildPoster(MoreKorvoImagePopupView view)
    {
        var place = BuildPopup("ImagePopup", view, eType.Img, top: 72f, row: 114f);
        view.m_StaticImage = place.AddArea("Poster", Rectangle.Fill(RIM, RIM, RIM, RIM)).Add(new KUIImage { IsHitTarget = false, PreservesAspect = true });
        place.AddImage("Hub/picture-rim", Rectangle.Fill());
        return view.Owner;
    }

    public static SceneObject BuildFilm(MoreKorvoVideoPopupView view)
    {
        var place = BuildPopup("VideoPopup", view, eType.Vid, top: 88f, row: 126f);

        // a film is no part of a canvas: it lies just in front of it, and its rim in front of that
        var content = place.AddGroup("Content", z: -1f);
        var picture = content.AddGroup("Film");
        picture.Transform.LocalScale = new(PICTURE_WIDTH - 2f * RIM, PICTURE_HEIGHT - 2f * RIM, 1f);
        var quad = picture.Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 1f), SharedMaterial = new() { MainTexture = new(1, 1) } });
        var player = picture.Add(new KorvoVideoPlayer
        {
            m_Player = picture.Add<FilmPlayer>(),
            m_VideoTarget = picture.Add(new MeshRendererVideoTarget { m_Renderer = quad }),
            m_AudioTarget = picture.Add<AudioManagerTarget>(),
        });
        place.AddGroup("Rim", z: -2f).Add(new SpriteRenderer { Sprite = InterfaceArt.Find("Hub/picture-rim"), Size = new(PICTURE_WIDTH, PICTURE_HEIGHT) });
        view.m_VideoPlayer = place.Add(new KorvoNetworkVideoPlayer
        {
            m_Content = content,
            m_ScreenLoader = content.Add(new PlayerScreenLoader { PlayableScreen = picture.Add(new UIScreen { VidePlayer = player }) }),
        });
        return view.Owner;
    }

    /// <summary>Six fill it; of a seventh the upper edge shows.</summary>
    public static SceneObject BuildGrid()
    {
        var root = new SceneObject("LargeIcons").Add(Rectangle.Fill()).Owner;
        var window = root.AddHitArea("Window", Rectangle.Fill(40f, 40f, 40f, 66f)).Owner;
        window.Add<KUIRectMask2D>();
        var tiles = window.AddArea("Tiles", new() { Pivot = new(0.5f, 1f), AnchorMin = new(0f, 1f), AnchorMax = Vector2.One, OffsetMin = default, OffsetMax = default });
        tiles.Add(new GridLayout
        {
            CellSize = new(280f, 240f), Spacing = new(20f, 10f), Padding = new(0f, 0f, 39f, 0f), ChildAlignment = TextAnchor.UpperCenter,
            Constraint = GridConstraint.FixedColumnCount, ConstraintCount = 2,
        });
        tiles.Add(new ContentFitter { FitsHeight = true });
        root.AddScrollBar(window.Add(new KUIScrollRect { Content = tiles.Get<Rectangle>() }),
            new() { AnchorMin = new(1f, 0f), AnchorMax = Vector2.One, OffsetMin = new(-62f, 70f), OffsetMax = new(-42f, -100f) });
        root.Add(new MoreKorvoHubIcons { m_IconTemplate = Resources.Load<Template>(TILE_PATH), m_IconsContainer = tiles, IconSize = MoreKorvoHubIcons.eIconSize.LARGE });
        return root;
    }

    public static SceneObject BuildTile()
    {
        var tile = new SceneObject("Tile").Add(Rectangle.At(0f, 0f, 280f, 240f)).Owner;
        tile.Add(new KUIImage { Color = Color.Clear });
        var button = tile.Add<KUIButton>();
        var face = tile.AddArea("Face", AtTop(0f, -85f, 170f, 170f));
        tile.Add(new KitButtonFace { m_Content = face.Transform });
        tile.Add(KitParts.MakeSounds());
        tile.Add(new UIIcon
        {
            m_AssetType = eType.Ico, m_Button = button, m_IconImage = AddIcon(face),
            m_AppNameLine1 = tile.AddLabel("Line 1", AtTop(0f, -190f, 270f, 34f), 26),
            m_AppNameLine2 = tile.AddLabel("Line 2", AtTop(0f, -220f, 270f, 34f), 26),
        });
        return tile;
    }

    /// <summary>Fills the place with an icon that has round corners and a white rim. Its parent holds all of that.</summary>
    public static KUIImage AddIcon(SceneObject place)
    {
        var shape = place.AddImage("Hub/icon-shape", Rectangle.Fill()).Owner;
        shape.Add(new KUIMask { ShowsGraphic = false });
        var image = shape.AddArea("Picture", Rectangle.Fill(4f, 4f, 4f, 4f)).Add<KUIImage>();
        shape.AddImage("Hub/icon-rim", Rectangle.Fill());
        return image;
    }

    /// <summary>Everything but the poster or film itself, whose place is answered.</summary>
    /// <param name="top">From the panel's upper edge to the picture's.</param>
    /// <param name="row">From the panel's lower edge to the middle of the icon.</param>
    private static SceneObject BuildPopup(string name, MoreKorvoPopupView view, eType type, float top, float row)
    {
        var root = new SceneObject(name).Add(Rectangle.Fill()).Owner;
        view.m_TapButton = root.AddHitArea("TapArea", Rectangle.Fill(40f, row - 60f, 40f, top)).Owner.Add<KUIButton>();
        var place = root.AddArea("Picture", AtTop(0f, -top - PICTURE_HEIGHT / 2f, PICTURE_WIDTH, PICTURE_HEIGHT));
        place.AddArea("Ground", Rectangle.Fill(RIM, RIM, RIM, RIM)).Add(new KUIImage { Color = KitParts.ContourColor, IsHitTarget = false });

        var line = root.AddArea("App", new() { AnchorMin = new(0.5f, 0f), AnchorMax = new(0.5f, 0f), Position = new(0f, row), Size = new(PICTURE_WIDTH, 120f) });
        var icon = line.AddArea("Icon", Rectangle.At(-232f, 0f, 120f, 120f));
        var appName = line.AddLabel("Name", Rectangle.At(8f, 0f, 330f, 110f), 40);
        view.m_AppName = appName.Owner;
        view.m_Icon = icon.Add(new UIIcon { m_AssetType = type, m_Button = icon.Add<KUIButton>(), m_IconImage = AddIcon(icon), m_AppName = appName, SplitTitle = false });

        var logo = line.AddArea("Logo", Rectangle.At(8f, 0f, 330f, 120f));
        var words = logo.AddArea("Picture", Rectangle.Fill()).Add(new KUIImage { PreservesAspect = true });
        view.m_Logo = logo.Add(new UILogo { m_AssetType = eType.Log, m_Button = logo.Add<KUIButton>(), m_IconImage = words });
        logo.IsActive = false;

        view.m_DownloadButton = line.AddKitButton("Store", "Hub/store", Rectangle.At(240f, 0f, 104f, 104f));
        root.Add(view);
        return place;
    }
}
