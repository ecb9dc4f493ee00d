using System.Text.Json;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Pictures of the apps that the development server offers, put together from the game's own drawings. They are never shipped.
/// </summary>
public sealed class SampleApps
{
    private const int ICON = 256, FILM_FRAMES = 40;

    // a wide picture shows a band of the background, the one in which its floor begins
    private const int BAND_TOP = 330;

    private static readonly SKSizeI s_Poster = new(1200, 676), s_Logo = new(660, 240), s_Film = new(640, 360);
    private static readonly SKColor s_Ink = new(0x41, 0x23, 0x2f);

    private readonly string m_List;
    private readonly string m_Font;
    private readonly string m_Texts;
    private readonly Art m_Art;
    private readonly ItemDrawings m_Items;
    private readonly Dictionary<string, string> m_Colors;

    public SampleApps(string content, string list)
    {
        m_Art = new Art(Path.Combine(content, "art"));
        m_Texts = Path.Combine(content, "texts");
        m_List = list;
        m_Font = Path.Combine(content, "fonts", "ComfortaaBold.ttf");
        m_Items = new ItemDrawings(m_Art, Path.Combine(content, "catalogue.json"));
        m_Colors = m_Art.Json("ui/palette.json").GetProperty("colors").Deserialize<Dictionary<string, string>>()!;
    }

    /// <param name="output">gets the pictures</param>
    /// <param name="frames">gets the films' single pictures, a folder for each app</param>
    public void Draw(string output, string frames)
    {
        Parallel.ForEach(JsonSerializer.Deserialize<App[]>(File.ReadAllText(m_List), JsonSerializerOptions.Web)!, app =>
        {
            using var friend = Visible(Item(app.Friend));
            using var logo = Paint(s_Logo, canvas => Logo(canvas, app.Name));
            Save(logo, output, $"{app.Code}_logo_wide.png");
            Save(Paint(new(ICON, ICON), canvas => Icon(canvas, friend, SKColor.Parse(m_Colors[app.Color]))), output, $"{app.Code}_icon_square.png");
            foreach (var poster in app.Posters)
            {
                using var background = Item(app.Background);
                using var doll = Render(new Drawing(app.Code, m_List, [.. m_Items.Doll(poster.Doll, m_List)]));
                var cast = new Cast(background, doll, friend, logo);
                Save(Paint(s_Poster, canvas => Scene(canvas, cast, time: null)), output, $"{app.Code}_poster_{poster.Name}.png");
                for (var i = 0; poster == app.Posters[0] && i < FILM_FRAMES; i++)
                    Save(Paint(s_Film, canvas => Scene(canvas, cast, i / (FILM_FRAMES - 1f))), frames, $"{app.Code}/{i:00}.png");
            }
        });
        DrawIconFrames(Path.Combine(output, "frames"));
        DrawHubHeader(Path.Combine(output, "..", "KorvoNetworkHub", "Localization", "MoreKorvoBanner"));
    }

    // without words, so one does for all languages; in other colours than the built-in one, so that it is seen to have come
    private void DrawHubHeader(string output)
    {
        using var header = Render(new Drawing("header", m_List, new Layer(m_Art.Fill("hub/header a=lemon b=mint", m_Colors, m_List, "ui/"))));
        foreach (var folder in Directory.GetDirectories(m_Texts))
            Save(header, output, $"MoreKorvoMagic_{Path.GetFileName(folder).Split('-')[0].ToUpperInvariant()}.png");
    }

    // what the hub button and the drawer cut the icons out with, and lay over them
    private static void DrawIconFrames(string output)
    {
        var size = new SKSizeI(ICON, ICON);
        using var shape = new SKRoundRect(SKRect.Create(12, 12, ICON - 24, ICON - 24), 52);
        Save(Paint(size, canvas => canvas.DrawRoundRect(shape, Brush(SKColors.White))), output, "icon_mask.png");
        Save(Paint(size, Rim), output, "icon_outline.png");
        Save(Paint(size, canvas =>
        {
            canvas.DrawArc(SKRect.Create(32, 32, 80, 80), 188, 74, useCenter: false, Brush(SKColors.White.WithAlpha(170), 10));
            Rim(canvas);
        }), output, "icon_highlight.png");

        void Rim(SKCanvas canvas)
        {
            canvas.DrawRoundRect(shape, Brush(s_Ink, 22));
            canvas.DrawRoundRect(shape, Brush(SKColors.White, 12));
        }
    }

    private static void Icon(SKCanvas canvas, SKImage friend, SKColor color)
    {
        canvas.Clear(color);
        canvas.DrawCircle(ICON / 2f, ICON / 2f, 104, Brush(SKColors.White.WithAlpha(56)));
        canvas.DrawCircle(ICON / 2f, ICON / 2f, 76, Brush(SKColors.White.WithAlpha(56)));
        var height = 204f * friend.Height / Math.Max(friend.Width, friend.Height);
        Stand(canvas, friend, ICON / 2f, (ICON + height) / 2, height);
    }

    private void Logo(SKCanvas canvas, string[] lines)
    {
        using var typeface = SKTypeface.FromFile(m_Font) ?? throw new ContentException(m_Font, "is no font.");
        foreach (var (words, size, baseline) in new[] { (lines[0], 76f, 84f), (lines[1], 104f, 196f) })
        {
            using var font = new SKFont(typeface, size);
            using var letters = font.GetTextPath(words, new SKPoint((s_Logo.Width - font.MeasureText(words)) / 2, baseline));
            canvas.DrawPath(letters, Brush(s_Ink, 26));
            canvas.DrawPath(letters, Brush(SKColors.White, 5));
            canvas.DrawPath(letters, Brush(SKColors.White));
        }
    }

    /// <summary>The poster; with a time from 0 to 1, that moment of the film: the friend hops in, she sways, the name pops up.</summary>
    private static void Scene(SKCanvas canvas, Cast cast, float? time)
    {
        var t = time ?? 1;
        canvas.Scale((float)canvas.DeviceClipBounds.Width / s_Poster.Width);
        canvas.Save();
        canvas.Scale(1.12f - .12f * t, 1.12f - .12f * t, s_Poster.Width / 2f, s_Poster.Height / 2f);
        canvas.Scale((float)s_Poster.Width / cast.Background.Width);
        canvas.DrawImage(cast.Background, 0, -BAND_TOP * Drawing.Density, new SKSamplingOptions(SKFilterMode.Linear));
        canvas.Restore();

        var x = 790 + 600 * MathF.Pow(Math.Max(0, 1 - t / .75f), 1.5f);
        canvas.DrawOval(440, 630, 100, 16, Brush(s_Ink.WithAlpha(40)));
        canvas.DrawOval(x, 634, 150, 18, Brush(s_Ink.WithAlpha(40)));
        Stand(canvas, cast.Doll, 440, 674, 624, turn: 4 * MathF.Sin(t * 2 * MathF.Tau));
        Stand(canvas, cast.Friend, x, 644 - 70 * MathF.Abs(MathF.Sin(t * 2 * MathF.Tau)), 370);
        if (time is > .4f)
        {
            var grown = Math.Min(1, (t - .4f) / .25f);
            var height = 200 * (grown + .3f * MathF.Sin(grown * MathF.PI));
            Stand(canvas, cast.Logo, 860, 120 + height / 2, height);
        }
    }

    /// <summary>With the middle of its lower edge at that place.</summary>
    private static void Stand(SKCanvas canvas, SKImage image, float x, float y, float height, float turn = 0)
    {
        var width = height * image.Width / image.Height;
        canvas.Save();
        canvas.RotateDegrees(turn, x, y);
        canvas.DrawImage(image, SKRect.Create(x - width / 2, y - height, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.Restore();
    }

    /// <summary>The first item that is made of that drawing.</summary>
    private SKImage Item(string drawing)
    {
        var item = m_Items.Catalogue.Items.FirstOrDefault(i => i.Recipe.Split(' ')[0] == drawing)
            ?? throw new ContentException(m_List, $"no item of the catalogue is made of '{drawing}'.");
        var artwork = m_Items.Artwork(item).First();

        // friends are small in the game and large here
        var scale = item.SubCategory == ContentBuilder.Item.Backgrounds ? 1 : 2;
        return Render(artwork with { Layers = [artwork.Layers[0] with { Scale = scale }], Size = new(artwork.Size.Width * scale, artwork.Size.Height * scale) });
    }

    private static SKImage Render(Drawing drawing)
    {
        using var bitmap = drawing.Render();
        return SKImage.FromBitmap(bitmap);
    }

    private static SKImage Visible(SKImage image)
    {
        using var bitmap = SKBitmap.FromImage(image);
        return image.Subset(Pixels.Visible(bitmap, 1));
    }

    private static SKPaint Brush(SKColor color, float width = 0) => new()
    {
        Color = color,
        IsAntialias = true,
        IsStroke = width > 0,
        StrokeWidth = width,
        StrokeJoin = SKStrokeJoin.Round,
        StrokeCap = SKStrokeCap.Round,
    };

    private static SKImage Paint(SKSizeI size, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        draw(surface.Canvas);
        return surface.Snapshot();
    }

    private static void Save(SKImage image, string folder, string name)
    {
        var file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
    }

    /// <summary>The film is made of the first poster.</summary>
    private sealed record App(string Code, string[] Name, string Color, string Friend, string Background, Poster[] Posters);

    private sealed record Poster(string Name, string[] Doll);

    private sealed record Cast(SKImage Background, SKImage Doll, SKImage Friend, SKImage Logo);
}
