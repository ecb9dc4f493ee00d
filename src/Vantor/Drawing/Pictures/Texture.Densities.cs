using SkiaSharp;

namespace Vantor;

// when a picture of the content is decoded, and in which density
public sealed partial class Texture
{
    private Task<SKImage>? m_NextImage;
    private CancellationTokenSource? m_NextStop;
    private PictureDensities? m_Densities;
    private int m_Density;

    /// <summary>Begins to decode it in the background, so that whoever needs it first waits less.</summary>
    internal void Prepare()
    {
        if (m_Densities is null || m_Image is not null || m_NextImage is not null)
            return;
        m_Density = m_Densities.Usual(Screen.PixelsPerUnit);
        m_NextImage = m_Densities.DecodeAny(m_Density);
    }

    /// <summary>
    /// Takes over what has been decoded, and sees to it that a picture of the content has the density in which it is seen. Only between two
    /// drawings: it frees the image that was there.
    /// </summary>
    /// <param name="window"><see cref="Screen.PixelsPerUnit"/></param>
    internal void ChooseDensity(int window)
    {
        // one that can't even be read for the first time is told to whoever draws it
        if (m_NextImage is { IsCompleted: true } next && (m_Image is not null || next.IsCompletedSuccessfully))
            TakeNextImage(next);
        if (m_Densities is not null && m_Image is not null)
            ChangeDensity(m_Densities.Choose(m_Density, window));
    }

    /// <summary>What is drawn into a frame.</summary>
    /// <param name="scale">Pixels there for each of its own.</param>
    internal SKImage ImageAt(float scale)
    {
        m_Densities?.Notice(scale);
        return Image;
    }

    /// <summary>The density that a drawing needs in which it has that scale; 0 when there is nothing finer than <see cref="Image"/>.</summary>
    internal int FinerDensity(float scale) => m_Densities?.For(scale) is { } density && density * Width > Image.Width ? density : 0;

    /// <inheritdoc cref="PictureDensities.Open"/>
    internal SKImage? Open(int density) => m_Densities?.Open(density);

    /// <summary>Goes over to the same picture in another density, once it is there.</summary>
    private void ChangeDensity(int density)
    {
        if (m_Densities is null || density == m_Density)
            return;
        DropNextImage();
        m_Density = density;
        if (m_Image?.Width == density * Width)
            return;
        m_NextStop = new();
        m_NextImage = m_Densities.Decode(density, m_NextStop.Token);
    }

    private void TakeNextImage(Task<SKImage> next)
    {
        if (m_Image is not null && !next.IsCompletedSuccessfully)
        {
            Log.Warning("Drawing", $"The picture '{Name}' stays as it is, since its other file can't be read: {next.Exception?.InnerException?.Message}");
            (m_NextImage, m_Density) = (null, m_Image.Width / Width);
            m_Densities?.Postpone();
            return;
        }
        var image = next.Result;
        m_Image?.Dispose();
        (m_Image, m_NextImage) = (image, null);
        m_Memory.Resize(image.Width, image.Height);
    }

    /// <summary>Nobody waits for it any more. It is freed when it arrives: the collector doesn't know its size.</summary>
    private void DropNextImage()
    {
        m_NextStop?.Cancel();
        m_NextImage?.ContinueWith(static late => late.Result.Dispose(), CancellationToken.None, TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);
        (m_NextImage, m_NextStop) = (null, null);
    }
}
