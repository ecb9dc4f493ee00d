/*
 * Builds one scene that shows a curve path, a triangulated polygon, a loaded object and three
 * gizmo markers, each with a caption. Build sets up the stage first and then hands each part its
 * place, from which the part derives its caption's place too. Place, Write and BuildStage come
 * from GalleryScene through the static using. The parts share nothing but the colours, so one can
 * be moved or dropped without touching the others.
 */
using KorvoStudios.Math;
using static Game.GalleryScene;

namespace Game;

/// <summary>The frame's tools that no screen of the game uses: a path, a polygon, a loader and the markers.</summary>
internal sealed class ToolboxScene : ISceneLayout
{
    public const string NAME = "Toolbox";

    private static readonly Color s_Pink = Color.Parse("#e0218a");
    private static readonly Color s_Blue = Color.Parse("#2a7fd4");
    private static readonly Color s_Green = Color.Parse("#1f9a5a");

    public void Build()
    {
        BuildStage();
        BuildPath(y: 350);
        BuildPolygon(x: -170, y: 10);
        BuildLoader(x: 210, y: 10);
        BuildMarkers(y: -340);
    }

    private static void BuildPath(float y)
    {
        // Ten points make three cubic curves, as neighbours share an end point: the ends are
        // points 0, 3, 6 and 9, and the two between each pair are handles. One more curve takes
        // three more points.
        var path = Place("Path", 0, y, z: 0).Add(new BezierPath
        {
            Points = [new(-320, -50, 0), new(-220, 190, 0), new(120, 130, 0), new(70, 0, 0), new(30, -104, 0), new(-130, -60, 0), new(-60, 30, 0), new(10, 120, 0), new(220, -150, 0), new(320, 60, 0)],
            m_CurveDefinition = BezierPath.eCurveDefinition.DISTANCE,
            m_PointDistance = 14f,
        });
        var dot = Place("Dot", 0, 0, z: -2);
        dot.Add(new SpriteRenderer { Sprite = Sprite("Effects/sparkle-star"), Size = new(56, 56) });
        dot.Add(new Travelling { Path = path, Trail = s_Pink });
        Write("BezierPath: evenly along three curves", 0, y - 120);
    }

    private static void BuildPolygon(float x, float y)
    {
        var shape = Place("Polygon", x, y, z: 0);
        shape.Add(new MeshRenderer { SharedMaterial = new Material { MainTexture = Checks() } });
        shape.Add(new Polygon
        {
            m_Vertices = [new(-150, -80, 0), new(0, -150, 0), new(150, -80, 0), new(160, 110, 0), new(70, 150, 0), new(0, -20, 0), new(-70, 150, 0), new(-160, 110, 0)],
            Render = true,
            m_UseColliderDepth = true,
            m_Visible = true,
            m_DisplayTriangulation = true,
            m_Color = Ink,
        });
        shape.Add<Blushing>();
        Write("Polygon: touch it, and its dent", x, y - 185);
    }

    private static void BuildLoader(float x, float y)
    {
        // its key and path stand in content/configs/XML/ResourceAssetLoader
        Resources.AddTemplate("Gallery/Kitten", () => new SceneObject("Kitten").Add(new SpriteRenderer { Sprite = Sprite("Loading/kitten") }).Owner);
        // The template is registered before the basket gets its loaders, so it is there when they
        // ask for it.
        var basket = Place("Basket", x, y, z: 0);
        basket.Add(new Loader { m_SaveToXML = true, m_PathHandler = { UniqueID = "gallery" } });
        basket.Add(new AutoLoader { ResourceToLoad = "kitten", ForcePrefabToParentScaleAndPosition = true, LoadAsync = true })
            .ItemLoaded += made => Write($"AutoLoader: {made?.Name ?? "nothing"} has come", x - 10, y - 185);
    }

    private static void BuildMarkers(float y)
    {
        // The dot and the line carry their place in their own fields, so their objects stay at the
        // origin. The polygon marker has its place from its object, as its points lie around zero.
        Place("Dot marker", 0, 0, z: 0).Add(new GizmoDot { Position = new(-240, y, 0), Radius = 45, Color = s_Pink, IsAutoDestroy = false });
        Place("Line marker", 0, 0, z: 0).Add(new GizmoLine { BeginPosition = new(-70, y - 50, 0), EndPosition = new(70, y + 50, 0), Color = s_Blue, IsAutoDestroy = false });
        var outline = Place("Polygon marker", 240, y, z: 0);
        // Radii of 65 and 28 take turns, so ten points on the circle become a star with five tips.
        var collider = outline.Add(new PolygonCollider { Points = [.. Polygon.GenerateUnitCircle(10).Select((point, i) => new Vector2(point.Y, point.X) * (i % 2 == 0 ? 65 : 28))] });
        outline.Add(new GizmoPolygon { Pollygon2D = collider, Color = s_Green, IsAutoDestroy = false });
        Write(nameof(GizmoDot), -240, y - 90);
        Write(nameof(GizmoLine), 0, y - 90);
        Write(nameof(GizmoPolygon), 240, y - 90);
    }

    private static Texture Checks()
    {
        const int SIZE = 256, CHECK = 32;
        var cloth = new Texture(SIZE, SIZE);
        // Column and row each add 0 or 1, which gives white, 30% and 60% blue. Pixel 8224 lies in
        // column 32 and row 32, so both add 1 and it gets 60%.
        cloth.SetPixels([.. Enumerable.Range(0, SIZE * SIZE).Select(i => Color.Lerp(Color.White, s_Blue, (i % SIZE / CHECK % 2 + i / SIZE / CHECK % 2) * 0.3f))]);
        return cloth;
    }
}
