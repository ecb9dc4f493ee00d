#:project ../../../tools/ContentBuilder/ContentBuilder.csproj
#:property PublishAot=false

// Draws the opening film from the game's own art and hands it to ffmpeg: opening.cs CONTENT JINGLE.wav FILM.mkv
// Places are pixels from the upper left corner, times are seconds.
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using ContentBuilder;
using SkiaSharp;
using static Motion;

const int WIDTH = 768, HEIGHT = 1024, RATE = 30, FRAMES = 75;
const float FLOOR = 975f, CAUGHT = 1.55f;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var art = new Art(Path.Combine(args[0], "art"));
var items = new ItemDrawings(art, Path.Combine(args[0], "catalogue.json"));
var colors = art.Json("ui/palette.json").GetProperty("colors").Deserialize<Dictionary<string, string>>()!;
var dolls = art.Json("ui/scenes.json").GetProperty("dolls").Deserialize<Dictionary<string, string[]>>()!;

var (ground, rays, clouds) = (Part("loading/background a=lilac"), Part("scenes/rays a=sky b=ice"), Part("scenes/clouds"));
var (kitten, tail, wool) = (Part("loading/kitten"), Part("loading/tail"), Part("loading/yarn a=rose"));
var white = Part("effects/sparkle-twinkle a=white");
Picture[] sparkles = [Part("effects/sparkle-star a=sun"), Part("effects/sparkle-heart a=rose"), white, Part("effects/sparkle-dot a=aqua"), Part("effects/sparkle-twinkle a=sun")];

// from the back to the front
Friend[] friends =
[
    new(items, dolls["dravin"], X: 118f, Size: 0.86f, Lands: 0.65f, ElbowRadius: 13f), new(items, dolls["olvine"], 650f, 0.86f, 0.75f),
    new(items, dolls["tessaly"], 246f, 0.94f, 0.85f), new(items, dolls["quenby"], 522f, 0.94f, 0.95f), new(items, dolls["mirelle"], 384f, 1.04f, 1.05f),
];

string[] encoding =
[
    "-v", "error", "-y", "-f", "rawvideo", "-pix_fmt", "bgra", "-s", $"{WIDTH}x{HEIGHT}", "-r", $"{RATE}", "-i", "-", "-i", args[1],
    "-sws_flags", "accurate_rnd+full_chroma_inp", "-c:v", "mjpeg", "-q:v", "5", "-pix_fmt", "yuvj420p", "-c:a", "libvorbis", "-q:a", "4",
    "-metadata:s:a:0", "language=eng", "-fflags", "+bitexact", args[2],
];
using var encoder = Process.Start(new ProcessStartInfo("ffmpeg", encoding) { RedirectStandardInput = true })!;
using var frame = new SKBitmap(WIDTH, HEIGHT, SKColorType.Bgra8888, SKAlphaType.Premul);
using var canvas = new SKCanvas(frame);
for (int i = 0; i < FRAMES; i++)
{
    Draw(i / (float)RATE);
    encoder.StandardInput.BaseStream.Write(frame.GetPixelSpan());
}
encoder.StandardInput.Close();
encoder.WaitForExit();
return encoder.ExitCode;

Picture Part(string recipe) => new([new Layer(art.Fill(recipe, colors, "opening.cs", "ui/"))]);

// The start picture opens into a sky, and closes again. Its title is missing: the game draws that over the film (OpeningTitle),
// so nobody leaps as high.
void Draw(float time)
{
    float open = Smooth(time, 0.02f, 0.42f) - Smooth(time, 2.12f, 2.44f);
    ground.Draw(canvas, 384f, 512f);
    canvas.Save();
    canvas.ClipRoundRect(new SKRoundRect(SKRect.Create(384f - 680f * open, 482f - 680f * open, 1360f * open, 1360f * open), 680f * open), antialias: true);
    rays.Draw(canvas, 384f, 512f, 1.7f, turn: 5f * time);
    canvas.Restore();

    float sunk = 720f * MathF.Pow(Along(time, 2.04f, 2.36f), 2f);
    foreach (var friend in friends)
        friend.Draw(canvas, time, 925f + sunk);
    clouds.Draw(canvas, 384f, 835f + clouds.Height / 2f + 200f * (1f - open));

    canvas.Save();
    canvas.Translate(0f, sunk);
    // on a white cloud, a white sparkle would bite pieces out of the others
    DrawSparkles(time, areWhite: true);
    DrawSparkles(time, areWhite: false);
    DrawChase(time);
    canvas.Restore();
}

// It bounces across, comes back from the edge, and is caught in the middle.
static SKPoint WoolAt(float time) => new(
    -70f + 790f * Along(time, 0f, 0.95f) - 250f * Smooth(time, 0.9f, CAUGHT),
    FLOOR - 40f - (time < CAUGHT ? MathF.Abs(MathF.Sin(MathF.PI * (time - CAUGHT) / 0.42f)) * (210f - 110f * time) : 0f));

void DrawChase(float time)
{
    using var thread = new SKPathBuilder();
    thread.MoveTo(WoolAt(time));
    for (float back = 0.01f; back < 0.2f; back += 0.01f)
        thread.LineTo(WoolAt(time - back) + new SKPoint(0f, 5f * MathF.Sin(70f * back)));
    using var path = thread.Detach();
    using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round, IsAntialias = true };
    foreach (var (color, width) in new[] { ("#41232f", 9f), (colors["rose"], 5f) })
    {
        (pen.Color, pen.StrokeWidth) = (SKColor.Parse(color), width);
        canvas.DrawPath(path, pen);
    }

    // four leaps after the wool, and a high one back over it
    float leap = time < CAUGHT ? MathF.Abs(MathF.Sin(MathF.PI * (time - 0.05f) / 0.3f)) : 0f;
    float x = -170f + 800f * Along(time, 0.05f, 1.25f) - 262f * Along(time, 1.25f, CAUGHT);
    float crouch = time < CAUGHT ? 0.12f * (1f - 2f * leap) : 0.16f * Arc(time, CAUGHT - 0.08f, CAUGHT + 0.16f);
    canvas.Save();
    canvas.Translate(x, FLOOR - leap * (time > 1.25f ? 130f : 70f));
    canvas.RotateDegrees(time < 1.25f ? 14f * leap : -22f * leap + 6f * MathF.Sin(12f * Math.Max(0f, time - CAUGHT)));
    canvas.Scale(time < 1.25f ? -0.9f : 0.9f, 0.9f);
    canvas.Scale(1f + crouch, 1f - crouch);
    canvas.Save();
    canvas.Translate(35f, -12f);
    canvas.RotateDegrees(16f * MathF.Sin(17f * time));
    tail.Draw(canvas, 36f, -55f);
    canvas.Restore();
    kitten.Draw(canvas, 0f, -112f);
    canvas.Restore();

    var ball = WoolAt(time);
    wool.Draw(canvas, ball.X, ball.Y, 0.8f, turn: 1.2f * ball.X);
}

// A trail where the wool has been, and a burst when it is caught.
void DrawSparkles(float time, bool areWhite)
{
    var dice = new Random(7);
    for (int i = 0; i < 64; i++)
    {
        bool isTrail = i < 40;
        float born = isTrail ? 0.08f + 0.035f * i : CAUGHT, age = Along(time, born, born + (isTrail ? 0.55f : 0.7f));
        float angle = MathF.PI * (isTrail ? 2f * dice.NextSingle() : 1f + (i - 39.5f) / 24f), way = (isTrail ? 40f : 170f) + (isTrail ? 60f : 230f) * dice.NextSingle();
        float flown = way * (1f - (1f - age) * (1f - age)), size = (34f + 30f * dice.NextSingle()) * MathF.Sqrt(Arc(age, 0f, 1f));
        var (from, sparkle) = (WoolAt(born), sparkles[i % sparkles.Length]);
        if ((sparkle == white) == areWhite)
            sparkle.Draw(canvas, from.X + flown * MathF.Cos(angle), from.Y + flown * MathF.Sin(angle) * 0.7f - 30f * age, size / sparkle.Width, turn: 140f * age * (i % 2 * 2 - 1));
    }
}

internal static class Motion
{
    /// <summary>0 before, 1 after.</summary>
    public static float Along(float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0f, 1f);

    public static float Smooth(float time, float from, float to) => 0.5f - 0.5f * MathF.Cos(MathF.PI * Along(time, from, to));

    /// <summary>Up to 1 and down again.</summary>
    public static float Arc(float time, float from, float to) => Along(time, from, to) is var part ? 4f * part * (1f - part) : 0f;
}

internal sealed class Picture(Layer[] layers)
{
    private static readonly SKSamplingOptions s_Fine = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKImage m_Image = SKImage.FromBitmap(new Drawing("film", "opening.cs", layers).Render());

    public float Width => layers[0].Size.Width;
    public float Height => layers[0].Size.Height;

    public bool Covers(SKPoint place)
    {
        using var pixels = m_Image.PeekPixels();
        return pixels.GetPixelColor((int)(place.X * Drawing.Density), (int)(place.Y * Drawing.Density)).Alpha > 0;
    }

    /// <summary>With its middle at that place.</summary>
    public void Draw(SKCanvas canvas, float x, float y, float scale = 1f, float turn = 0f)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(scale);
        canvas.DrawImage(m_Image, SKRect.Create(-Width / 2f, -Height / 2f, Width, Height), s_Fine);
        canvas.Restore();
    }
}

/// <summary>A dressed doll whose outer forearm is cut out, so that it can wave. Places are those of the doll's board.</summary>
/// <param name="ElbowRadius">to the outline on the outside of the bend; a long sleeve makes it larger</param>
internal sealed record Friend(ItemDrawings Items, string[] Worn, float X, float Size, float Lands, float ElbowRadius = 7.6f)
{
    private const float SOLES = 592f;

    private static readonly SKPoint s_Elbow = new(181f, 283f);
    private static readonly SKPath s_BelowElbow = SKPath.ParseSvgPathData("M155 271 L201 293 L184 328 L174 372 H110 Z");

    private readonly Picture[] m_Hair = [.. Items.Doll(Worn.Where(IsHair), "opening.cs").Select(layer => new Picture([layer]))];
    private readonly Picture[] m_Layers = [.. Items.Doll(Worn.Where(item => !IsHair(item)), "opening.cs").Select(layer => new Picture([layer]))];

    public void Draw(SKCanvas canvas, float time, float floor)
    {
        // up from behind the clouds, a little too far; and all together once more when the wool is caught
        float height = -720f * MathF.Pow(1f - Along(time, Lands - 0.4f, Lands), 2f) + 82f * Arc(time, Lands - 0.3f, Lands) + 20f * Arc(time, 1.62f, 1.9f);
        float crouch = 0.06f * Arc(time, Lands - 0.02f, Lands + 0.16f), raised = Smooth(time, Lands - 0.2f, Lands + 0.1f), swing = MathF.Sin(17f * (time - Lands));
        float side = X > 384f ? -1f : 1f;
        canvas.Save();
        canvas.Translate(X, floor - height);
        canvas.RotateDegrees(1.2f * side * raised * swing);
        canvas.Scale(side * Size * (1f + crouch), Size * (1f - crouch));
        canvas.Translate(-240f, -SOLES);

        foreach (var back in m_Hair.SkipLast(1))
            back.Draw(canvas, 240f, 320f);
        DrawElbowRim(canvas, SKBlendMode.SrcOver);
        foreach (var layer in m_Layers)
        {
            canvas.Save();
            if (IsOfArm(layer))
                canvas.ClipPath(s_BelowElbow, SKClipOperation.Difference, antialias: true);
            layer.Draw(canvas, 240f, 320f);
            canvas.Restore();
        }
        canvas.SaveLayer();
        m_Hair[^1].Draw(canvas, 240f, 320f);
        DrawElbowRim(canvas, SKBlendMode.SrcATop);
        canvas.Restore();
        canvas.RotateDegrees(raised * (120f + 18f * swing), s_Elbow.X, s_Elbow.Y);
        DrawForearm(canvas);
        canvas.Restore();
    }

    private static bool IsHair(string item) => item.Contains("HairStyles");

    // a long sleeve goes along, but neither the lace of a short one nor a corner of a skirt
    private static bool IsOfArm(Picture layer) => layer.Covers(s_Elbow);

    // It closes the outline of the bent arm. The upper arm hides it where it comes in; hair in front of the arm doesn't.
    private void DrawElbowRim(SKCanvas canvas, SKBlendMode mode)
    {
        using var ink = new SKPaint { Color = SKColor.Parse("#41232f"), BlendMode = mode, IsAntialias = true };
        canvas.DrawCircle(s_Elbow.X, s_Elbow.Y + 0.6f, ElbowRadius + 2f, ink);
    }

    private void DrawForearm(SKCanvas canvas)
    {
        // with a round end, or bending would open a gap
        using var outline = new SKPathBuilder();
        outline.AddPath(s_BelowElbow);
        outline.AddCircle(s_Elbow.X, s_Elbow.Y, ElbowRadius);
        using var forearm = outline.Detach();
        canvas.ClipPath(forearm, antialias: true);
        canvas.SaveLayer(); // cut one by one, skin would shine through the sleeve's edge
        foreach (var layer in m_Layers.Where(IsOfArm))
            layer.Draw(canvas, 240f, 320f);
        canvas.Restore();
    }
}
