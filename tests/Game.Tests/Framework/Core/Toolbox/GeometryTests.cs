/*
 * Tests plane geometry: lines, triangles, polygons with their meshes and colliders, and the
 * parsing of vectors and expressions. Points turns short texts into coordinates for the tables of
 * cases, and Shape puts them into a polygon on a scene object. Winding matters throughout: a
 * clockwise outline has a negative area, and triangulation gives clockwise triangles. Random tests
 * set Dice.State first so that they repeat. Parsing tests change the current culture to show that
 * the results don't depend on it.
 */
using System.Globalization;
using KorvoStudios.Math;

namespace Game;

public sealed class GeometryTests : IDisposable
{
    private const string NOWHERE = "(NaN, NaN)";
    /// <summary>
    /// A rectangle of 4 by 2 whose upper edge is pressed in to (2, 1), so that a convex treatment
    /// would wrongly fill the dent.
    /// </summary>
    private const string DENTED = "0,0 4,0 4,2 2,1 0,2";

    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    /// <summary>
    /// The vector parser wants three numbers, so a zero is appended and dropped again.
    /// </summary>
    private static Vector2[] Points(string text)
        => [.. text.Split(' ').Select(point => Vector3.Zero.Parse(point + ",0")).Select(point => new Vector2(point.X, point.Y))];

    private static Polygon Shape(string corners, Polygon? settings = null)
    {
        settings ??= new Polygon();
        settings.m_Vertices = [.. Points(corners).Select(corner => new Vector3(corner, 0f))];
        return new SceneObject("Shape").Add(settings);
    }

    /// <summary>
    /// Parallel lines have no crossing, even when they are the same length. "within" checks the box
    /// around the segment, so (2, 0) counts although it is off the line. "dot" compares directions
    /// without their lengths, and a segment without length gives 0. "inside" needs the triangle's
    /// corners counterclockwise: the same kind of point fails in a clockwise one.
    /// </summary>
    [Theory]
    [InlineData("crossing", "0,0 2,2 0,4 4,0", "(2, 2)")]
    [InlineData("crossing", "1,1 1,5 0,0 2,2", "(1, 1)")]
    [InlineData("crossing", "0,3 2,3 1,1 1,5", "(1, 3)")]
    [InlineData("crossing", "0,0 1,1 0,1 1,2", NOWHERE)]
    [InlineData("crossing", "0,0 0,1 1,0 1,1", NOWHERE)]
    [InlineData("foot", "0,0 2,2 0,6", "(3, 3)")]
    [InlineData("foot", "1,0 1,2 5,7", "(1, 7)")]
    [InlineData("foot", "0,1 2,1 5,7", "(5, 1)")]
    [InlineData("at", "1,1 1,5 1,9", "(1, Infinity)")]
    [InlineData("at", "1,1 1,5 2,9", "(1, NaN)")]
    [InlineData("at", "0,1 2,5 3,9", "(4, 7)")]
    [InlineData("within", "2,2 0,0 2,0", "True")]
    [InlineData("within", "2,2 0,0 3,1", "False")]
    [InlineData("dot", "0,0 5,0 1,1 -2,1", "-1")]
    [InlineData("dot", "0,0 5,0 1,1 1,1", "0")]
    [InlineData("inside", "0,0 2,0 0,2 1,1", "True")]
    [InlineData("inside", "0,0 2,0 0,2 2,1", "False")]
    [InlineData("inside", "0,0 0,3 3,0 1,1", "False")]
    [InlineData("area", "0,0 0,1 1,1 1,0", "-1")]
    [InlineData("triangles", "0,0 1,0 1,1 0,1", "3 2 1 1 0 3")]
    [InlineData("triangles", "0,0 1,1 2,2", "none")]
    [InlineData("triangles", "0,0 1,1", "none")]
    public void Lines_and_triangles(string question, string points, string expected)
    {
        var p = Points(points);
        object answer = question switch
        {
            "crossing" => Line.GetIntersection(p[0], p[1], p[2], p[3]).ToInvariantString(),
            "foot" => Line.GetNormalIntersectOnLine(p[0], p[1], p[2]).ToInvariantString(),
            "at" => new Vector2(new Line(p[0], p[1]).GetX(p[2].Y), new Line(p[0], p[1]).GetY(p[2].X)).ToInvariantString(),
            "within" => Line.IsWithinSegment(new Line(p[0], p[1]), p[2]),
            "dot" => Line.Dot(new(p[0], p[1]), new(p[2], p[3])),
            "inside" => Triangle.IsInside(p[0], p[1], p[2], p[3]),
            "area" => Polygon.ComputeArea(p),
            _ => Polygon.Triangulate(p) is { } triangles ? string.Join(' ', triangles) : "none",
        };
        Assert.Equal(expected, Convert.ToString(answer, CultureInfo.InvariantCulture));
    }

    [Fact]
    public void The_triangles_of_any_simple_polygon_are_clockwise_and_add_up_to_its_area()
    {
        Dice.State = 29;
        for (int round = 0; round < 200; round++)
        {
            var corners = Untangled([.. Enumerable.Range(0, Dice.Range(3, 25)).Select(_ => new Vector2(Dice.Range(-9f, 9f), Dice.Range(-9f, 9f)))]);
            // Clockwise triangles have negative areas, so the sign is turned and correct ones
            // count as positive.
            float[] areas = [.. Polygon.Triangulate(corners)!.Chunk(3).Select(triangle => -Polygon.ComputeArea([.. triangle.Select(i => corners[i])]))];
            // A simple polygon with n corners falls into n - 2 triangles. The small negative limit
            // allows for rounding in very thin ones.
            Assert.Equal(corners.Length - 2, areas.Count(area => area > -1e-4f));
            // A triangle outside the outline or on top of another would make the sum too large.
            Assert.Equal(MathF.Abs(Polygon.ComputeArea(corners)), areas.Sum(), 0.01f);
        }
    }

    /// <summary>Turning the stretch between two crossing edges round shortens the way, so this ends.</summary>
    private static Vector2[] Untangled(Vector2[] p)
    {
        // The signed areas differ in sign when c and d lie on opposite sides of the line through a
        // and b. Edges cross when this holds both ways; a mere touch gives zero and doesn't count.
        static bool Parts(Vector2 a, Vector2 b, Vector2 c, Vector2 d) => Polygon.ComputeArea([a, b, c]) * Polygon.ComputeArea([a, b, d]) < 0f;
        for (int i = 0; i < p.Length; i++)
        {
            // Neighbouring edges share a corner and are left out. For the first edge that includes
            // the last one, which closes the outline.
            for (int j = i + 2; j < (i == 0 ? p.Length - 1 : p.Length); j++)
            {
                if (Parts(p[i], p[i + 1], p[j], p[(j + 1) % p.Length]) && Parts(p[j], p[(j + 1) % p.Length], p[i], p[i + 1]))
                {
                    // Edges i to i + 1 and j to j + 1 become i to j and i + 1 to j + 1. The search
                    // then starts over, because edges already checked may cross now.
                    Array.Reverse(p, i + 1, j - i);
                    return Untangled(p);
                }
            }
        }
        return p;
    }

    /// <summary>
    /// A negative scale on one axis turns the winding round in the world; inside and outside must
    /// not swap with it.
    /// </summary>
    [Theory]
    [InlineData(1f, false)]
    [InlineData(-1f, false)]
    [InlineData(-1f, true)]
    public void A_polygon_is_there_inside_its_outline_and_not_in_its_dent(float mirror, bool isPrism)
    {
        var shape = Shape(DENTED, new() { m_UseColliderDepth = isPrism });
        shape.Transform.Position = new(100, 0, 0);
        shape.Transform.LocalScale = new(10 * mirror, 10, 1);
        var hits = new List<ColliderHit>();
        // The places lie in the left horn, in the body, in the dent and outside. In the polygon's
        // own units the dent's place is (2, 1.5), above the notch at (2, 1).
        foreach (var (x, y, isInside) in new[] { (5f, 15f, true), (20f, 5f, true), (20f, 15f, false), (-5f, 5f, false) })
        {
            var place = new Vector3(100 + x * mirror, y, -10f);
            Colliders.FindHits(place, Layers.ALL, hits);
            Assert.Equal((isInside, isInside), (shape.IsInside(place), hits.Count == 1));
        }
        // The flat mesh has the 5 corners and 3 triangles. The prism doubles the corners and has 3
        // triangles in front, 3 behind and 2 for each of the 5 sides.
        Assert.Equal(isPrism ? (10, 3 + 3 + 10) : (5, 3), shape.Get<MeshCollider>()!.Mesh is { } mesh ? (mesh.VertexCount, mesh.Triangles.Length / 3) : default);

        Dice.State = 29;
        shape.Triangulate();
        Assert.All(Enumerable.Range(0, 100), _ => Assert.True(shape.IsInside(new(shape.GetRandomPoint(), 0f))));
    }

    /// <summary>
    /// The outline is 4 wide and 2 high and starts at (1, 1). Unstretched, both axes are divided by
    /// 2, so U runs to 2; stretched, each is divided by its own size. Inverting turns V into 1 - V.
    /// </summary>
    [Theory]
    [InlineData(false, false, "0,0 2,0 2,1 0,1")]
    [InlineData(true, false, "0,0 1,0 1,1 0,1")]
    [InlineData(true, true, "0,1 1,1 1,0 0,0")]
    public void The_texture_keeps_its_shape_unless_it_is_stretched(bool isStretched, bool isInverted, string expected)
        => Assert.Equal(Points(expected), Shape("1,1 5,1 5,3 1,3", new() { m_StretchUV = isStretched, m_InvertV = isInverted }).Get<MeshRenderer>()!.Mesh!.TextureCoordinates);

    [Fact]
    public void A_polygon_reuses_its_own_mesh_follows_its_list_and_keeps_the_mesh_when_it_has_no_area()
    {
        var shape = Shape("0,0 1,0 1,1");
        var renderer = shape.Get<MeshRenderer>()!;
        var mesh = renderer.Mesh;
        Assert.False(renderer.Enabled);
        // The list is changed directly here, without telling the polygon; the next call gives the
        // new corner its real place.
        shape.m_Vertices.Add(new(9, 9, 9));
        shape.SetVertice(3, new Vector3(0, 1, 3));
        // There is no corner 4, so this must neither add one nor throw.
        shape.SetVertice(4, Vector2.One);
        shape.Render = true;
        // Three sides of length 1 make 3: the closing side isn't counted, and the Z of 3 is
        // dropped.
        Assert.Equal((true, mesh, 4, 3f), (renderer.Enabled, renderer.Mesh, mesh!.TextureCoordinates.Length, shape.Length));

        var copy = shape.Owner.Duplicate<Polygon>();
        // If the copy shared the mesh, editing one polygon would reshape the other.
        Assert.True(copy.Render && copy.Get<MeshRenderer>()!.Mesh != mesh);

        shape.m_Vertices.RemoveAt(3);
        // The point lies in the former square but outside the remaining triangle, so the answer
        // follows the list without a Refresh.
        Assert.False(shape.IsInside(new(0.1f, 0.8f, 0f)));
        // All three corners now lie on one line. The mesh keeps its 4 vertices from the square,
        // and no random point can be given.
        shape.SetVertice(2, new Vector2(2, 0));
        shape.Refresh();
        Assert.Equal((false, 4, true), (shape.IsValid, mesh.VertexCount, shape.GetRandomPoint().IsNaN()));
    }

    /// <summary>
    /// No row suits both types, so each leaves at least one complaint. Vector3 takes the first
    /// three of four numbers, while IntVector2 wants exactly two.
    /// </summary>
    [Theory]
    [InlineData("(1.5, -2, 3e2)", "(1.5, -2, 300)", 0, 0)]
    [InlineData("(1, 2, 3, 4)", "(1, 2, 3)", 0, 0)]
    [InlineData("(4, 5)", "(0, 0, 0)", 4, 5)]
    [InlineData("1, 2, x", "(0, 0, 0)", 0, 0)]
    public void Vectors_are_read_from_texts(string text, string three, int x, int y)
    {
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        // The starting values 1 and 7 show that a failed parse gives zero instead of keeping the
        // old value. The German culture would read the point in 1.5 differently.
        Assert.Equal((three, new IntVector2(x, y)), (Vector3.One.Parse(text).ToInvariantString(), new IntVector2(7, 7).Parse(text)));
        Assert.Contains(m_Engine.Lines, line => line.Contains("Cannot parse vectorString: "));
    }

    /// <summary>
    /// Powers group from the left: (2 ^ 3) ^ 2 is 64. Comma and point both mark decimals, blanks
    /// inside a number are dropped, and an open bracket may stay open, so "(1 0 / 4" is 10 / 4.
    /// Dividing by zero makes the whole result 0, not just that term.
    /// </summary>
    [Theory]
    [InlineData("2 + 3 * 4", 14f)]
    [InlineData("(2 + 3) * 4", 20f)]
    [InlineData("2 ^ 3 ^ 2", 64f)]
    [InlineData("2 * 3 ^ 2", 18f)]
    [InlineData("7 - 2 - 1", 4f)]
    [InlineData("1-2", -1f)]
    [InlineData("2 * -3", -6f)]
    [InlineData("(1 + 2) - 3", 0f)]
    [InlineData("(1)-(2)--3", 2f)]
    [InlineData("1,5 * 2 + 1.5", 4.5f)]
    [InlineData("(1 0 / 4", 2.5f)]
    [InlineData("3x4", 4f)]
    [InlineData("4 / 0 + 1", 0f, "Divide by Zero!!! Common!")]
    [InlineData("2 (1.2.3)", 2f, "Equation invalid: 1.2.3 is not a float!")]
    [InlineData("1 +", null)]
    [InlineData(" ", null)]
    public void Expressions_mean_the_same_in_every_culture(string equation, float? expected, string complaint = "")
    {
        foreach (string culture in new[] { "en-US", "de-DE" })
        {
            CultureInfo.CurrentCulture = new CultureInfo(culture);
            if (expected == null)
                Assert.Throws<InvalidOperationException>(() => MathEvaluator.EvaluateEquation(equation));
            else
                Assert.Equal(expected, MathEvaluator.EvaluateEquation(equation));
        }
        // Both cultures may log, so the first line is compared, without its level and tag; no line
        // at all counts as an empty complaint.
        Assert.Equal(complaint, m_Engine.Lines.FirstOrDefault()?.Split("] ")[1] ?? "");
    }
}
