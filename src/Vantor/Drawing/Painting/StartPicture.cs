using SkiaSharp;

namespace Vantor;

/// <summary>A whole texture of the content at its place on the screen, in units from the middle.</summary>
/// <param name="Fallback">Shown when there is nothing under the path.</param>
public readonly record struct PlacedPicture(string Path, float Width, float Y = 0f, string Fallback = "");

/// <summary>
/// What the window shows from its first moment until the game has a camera. It is decoded while the window opens, and needs
/// neither the engine nor the list of all pictures.
/// </summary>
internal sealed class StartPicture(string content, Func<IEnumerable<PlacedPicture>> describe) : IDisposable
{
    private readonly Task<SKImage> m_Image = Task.Run(() => Compose(content, describe()));

    public void Draw(IDisplay display)
    {
        var canvas = display.Surface.Canvas;
        var fit = display.Fit;
        canvas.ResetMatrix();
        canvas.Clear(SKColors.Black);
        canvas.DrawImage(m_Image.Result, SKRect.Create(fit.Left, fit.Top, ScreenFit.WIDTH * fit.Scale, ScreenFit.HEIGHT * fit.Scale), Texture.Smooth);
    }

    public void Dispose() => m_Image.Result.Dispose();

    private static SKImage Compose(string content, IEnumerable<PlacedPicture> pictures)
    {
        using var surface = SKSurface.Create(new SKImageInfo(ScreenFit.WIDTH, ScreenFit.HEIGHT, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        foreach (var picture in pictures)
        {
            using var image = Read(content, picture.Path) ?? Read(content, picture.Fallback);
            if (image is null)
                continue;
            float height = picture.Width * image.Height / image.Width;
            var place = SKRect.Create((ScreenFit.WIDTH - picture.Width) / 2f, (ScreenFit.HEIGHT - height) / 2f - picture.Y, picture.Width, height);
            surface.Canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear));
        }
        return surface.Snapshot();
    }

    // between a texture's path and its density stands what it was made from
    private static SKImage? Read(string content, string path)
    {
        string folder = Path.Combine(content, Path.GetDirectoryName(path) ?? "");
        string? file = Directory.Exists(folder) ? Directory.EnumerateFiles(folder, Path.GetFileName(path) + ".*@1x.png").FirstOrDefault() : null;
        return file is null ? null : SKImage.FromEncodedData(file);
    }
}
