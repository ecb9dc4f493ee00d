using SkiaSharp;

namespace Vantor;

/// <summary>
/// A picture in memory. Pixels count from the lower left corner. What is written shows in the next frame.
/// Cameras can draw into a texture, see <see cref="Camera.TargetTexture"/>.
/// </summary>
/// <remarks>
/// Content pictures exist in several densities; the texture shows the one that fits the window, and a finer one while it is seen
/// enlarged. Its size is the size at density 1 all the same, and code that reads or writes pixels sees that density.
/// </remarks>
public sealed partial class Texture : Asset
{
    // one sampling for all: anything finer costs up to twenty times as much where there is no graphics card
    internal static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    // each pixel is then the mean of four
    private static readonly SKSamplingOptions s_Halving = new(SKFilterMode.Linear);

    private SKImage? m_Image;
    private SKBitmap? m_Pixels;
    private SKSurface? m_Surface;
    private SKImage? m_BorrowedImage;
    private Recording? m_Recording;
    private bool m_IsImageOld;
    private PixelMemory m_Memory;

    /// <summary>An empty, transparent texture.</summary>
    public Texture(int width, int height)
    {
        (Width, Height) = (width, height);
        m_Memory = new(width, height);

        // fresh from the system, so that one that only lends a camera its size costs nothing
        m_Pixels = new SKBitmap(new SKImageInfo(width, height), SKBitmapAllocFlags.ZeroPixels);
        m_IsImageOld = true;
    }

    /// <param name="decoding">Its picture, of any density; the first drawing waits for it.</param>
    internal Texture(int width, int height, Task<SKImage> decoding)
    {
        (Width, Height) = (width, height);
        m_Memory = new(width, height);
        m_NextImage = decoding;
    }

    /// <summary>A picture of the content, which is not decoded before <see cref="Prepare"/> or the first drawing.</summary>
    internal Texture(int width, int height, PictureDensities densities)
    {
        (Width, Height) = (width, height);
        m_Memory = new(0, 0);
        m_Densities = densities;
    }

    /// <summary>Its pixels are made when somebody needs them.</summary>
    internal Texture(Recording recording)
    {
        (Width, Height) = (recording.Width, recording.Height);
        m_Memory = new(Width, Height);
        m_Recording = recording;
    }

    /// <summary>One without pixels of its own, see <see cref="Borrow"/>.</summary>
    internal Texture(SKImage borrowed)
    {
        (Width, Height) = (borrowed.Width, borrowed.Height);
        m_Memory = new(0, 0);
        m_BorrowedImage = borrowed;
    }

    public int Width { get; private set; }
    public int Height { get; private set; }
    public Vector2 Size => new(Width, Height);

    /// <summary>Whether it begins like a PNG, JPEG or WebP file. Nothing is decoded.</summary>
    public static bool BeginsLikePicture(byte[] data) => PhotoFile.Recognize(new MemoryStream(data, writable: false)) is not null;

    /// <summary>Whether a PNG is there to its last byte. From any thread.</summary>
    public static bool IsWholePng(byte[] data)
    {
        // the decoder has all pixels before it comes to the closing chunk
        if (!PictureFile.EndsLikePng(data))
            return false;
        using var picture = PictureFile.DecodeWhole(data);
        return picture is not null;
    }

    /// <summary>Reads the content of a PNG, JPEG or WebP file; none when it is no picture.</summary>
    /// <remarks>The pixels are decoded in the background. Whoever needs them first waits for them.</remarks>
    public static Texture? FromEncoded(byte[] data)
        => PictureFile.SizeOf(data) is { } size ? new(size.Width, size.Height, Task.Run(() => PictureFile.Decode(data))) : null;

    /// <summary>The same for a file from outside, decoded at once. None also when it is cut off, damaged or far too large.</summary>
    /// <param name="mostPixels">A file with more gives none.</param>
    /// <param name="longestSide">A longer picture is scaled down to it.</param>
    public static Texture? FromUntrusted(byte[] data, int mostPixels = PictureFile.MOST_PIXELS, int longestSide = int.MaxValue)
    {
        if (PictureFile.DecodeWhole(data, mostPixels) is not { } whole)
            return null;
        var image = PictureFile.Shrink(whole, longestSide);
        return new(image.Width, image.Height, Task.FromResult(image));
    }

    /// <summary>Takes the picture of such a file in place of its own, and its size. False when it is no picture: then nothing changes.</summary>
    public bool Load(byte[] data)
    {
        if (PictureFile.DecodeWhole(data) is not { } image)
            return false;
        OnUnload();
        (Width, Height) = (image.Width, image.Height);
        m_Memory = new(Width, Height);
        m_Image = image;
        return true;
    }

    /// <summary>What is drawn. Raster-backed, so that it outlives a lost graphics context.</summary>
    internal SKImage Image
    {
        get
        {
            if (m_BorrowedImage is not null)
                return m_BorrowedImage;
            if (m_IsImageOld)
            {
                m_Image?.Dispose();
                m_Image = SKImage.FromBitmap(m_Pixels);
                m_IsImageOld = false;
            }
            else if (m_Image is null)
            {
                Prepare();
                if (m_NextImage is not null)
                    TakeNextImage(m_NextImage);
            }
            return m_Image ??= m_Recording?.Draw() ?? throw new ObjectDisposedException(Name, "The texture is destroyed: ask Exists() first.");
        }
    }

    /// <summary>Draws that image until the next call; it stays the caller's. None: its own again.</summary>
    internal void Borrow(SKImage? image) => m_BorrowedImage = image;

    /// <summary>What it shows will soon be another image, so nothing made of this one is worth keeping.</summary>
    internal bool IsBorrowed => m_BorrowedImage is not null;

    /// <summary>Frees its pixels. It is transparent then, and takes memory again when it is written.</summary>
    public void Release()
    {
        FreePixels();
        using var nothing = SKSurface.Create(new SKImageInfo(1, 1));
        m_Image = nothing.Snapshot();
    }

    public Color GetPixel(int x, int y) => GetPixels(x, y, 1, 1)[0];

    public void SetPixel(int x, int y, Color color) => SetPixels(x, y, 1, 1, [color]);

    /// <summary>All colours, row by row from the bottom.</summary>
    public Color[] GetPixels() => GetPixels(0, 0, Width, Height);

    public unsafe Color[] GetPixels(int x, int y, int width, int height)
    {
        Check(x, y, width, height);
        var colors = new Color[width * height];
        var rows = new uint[width * height];
        using var part = Image.Width == Width ? null : Part(x, y, width, height);
        fixed (uint* data = rows)
            (part ?? Image).ReadPixels(Straight(width, height), (nint)data, width * 4, part is null ? x : 0, part is null ? Height - y - height : 0);
        for (int row = 0, i = 0; row < height; row++)
        {
            foreach (uint pixel in rows.AsSpan((height - 1 - row) * width, width))
                colors[i++] = new SKColor(pixel).ToColor();
        }
        return colors;
    }

    public void SetPixels(Color[] colors) => SetPixels(0, 0, Width, Height, colors);

    public unsafe void SetPixels(int x, int y, int width, int height, Color[] colors)
    {
        Check(x, y, width, height);
        if (colors.Length < width * height)
            throw new ArgumentException($"{width} × {height} pixels need as many colours, there are {colors.Length}.", nameof(colors));

        var rows = new uint[width * height];
        for (int row = 0, i = 0; row < height; row++)
        {
            foreach (ref uint pixel in rows.AsSpan((height - 1 - row) * width, width))
                pixel = (uint)colors[i++].ToSkia();
        }
        var target = Writable();
        fixed (uint* data = rows)
        {
            using var source = new SKPixmap(Straight(width, height), (nint)data);
            source.ReadPixels(new SKImageInfo(width, height), target.GetAddress(x, Height - y - height), target.RowBytes);
        }
        m_IsImageOld = true;
    }

    public void Fill(Color color)
    {
        Writable().Erase(color.ToSkia());
        m_IsImageOld = true;
    }

    /// <summary>Takes over a rectangle of another texture; what lies outside of either is left out.</summary>
    public void CopyFrom(Texture source, int sourceX, int sourceY, int width, int height, int x = 0, int y = 0)
    {
        // it may be this very texture, whose image is made anew after each drawing
        Writable();
        var picture = source.Image;
        var canvas = BeginDrawing();
        canvas.ResetMatrix();
        source.DrawPart(canvas, picture, sourceX, sourceY, width, height, x, Height - y - height);
    }

    /// <summary>Leaves of its picture what that format can hold.</summary>
    public void ReduceTo(TextureFormat format)
    {
        if (format == TextureFormat.ARGB32)
            return;
        BeginDrawing().DrawColor(SKColors.Black, SKBlendMode.DstOver);
        if (format != TextureFormat.RGB565)
            return;
        using var coarse = Writable().Copy(SKColorType.Rgb565);
        using var source = coarse.PeekPixels();
        using var target = Writable().PeekPixels();
        source.ReadPixels(target);
    }

    /// <summary>A new texture with the same picture in another size, smooth in both directions.</summary>
    public Texture Resized(int width, int height)
    {
        var resized = new Texture(width, height) { Name = Name };
        bool grows = width > Image.Width && height > Image.Height;
        var sampling = grows ? new SKSamplingOptions(SKCubicResampler.Mitchell) : new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        resized.BeginDrawing().DrawImage(Image, SKRect.Create(width, height), sampling);
        return resized;
    }

    public byte[] ToPng()
    {
        using var copy = Copy();
        return ToPng(copy);
    }

    /// <summary>The picture as it is now, encoded on another thread while the game goes on.</summary>
    /// <param name="format">Any but <see cref="TextureFormat.ARGB32"/>: the file has no alpha.</param>
    public Task<byte[]> ToPngInBackground(TextureFormat format = TextureFormat.ARGB32)
    {
        if (m_Image is null && m_Recording?.Share() is { } recording)
        {
            return Task.Run(() =>
            {
                using (recording)
                using (var drawn = recording.Draw())
                    return ToPng(drawn, format);
            });
        }
        var copy = Copy();
        return Task.Run(() =>
        {
            using (copy)
                return ToPng(copy, format);
        });
    }

    /// <summary>A canvas over the pixels. Ask anew for each drawing, so that it will show.</summary>
    internal SKCanvas BeginDrawing()
    {
        var pixels = Writable();
        m_Surface ??= SKSurface.Create(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
        m_IsImageOld = true;
        return m_Surface.Canvas;
    }

    protected override void OnUnload()
    {
        FreePixels();
        m_Memory.Dispose();
    }

    private void FreePixels()
    {
        m_BorrowedImage = null;
        m_Surface?.Dispose();
        m_Image?.Dispose();
        m_Pixels?.Dispose();
        m_Recording?.Dispose();
        DropNextImage();
        (m_Surface, m_Image, m_Pixels, m_Recording, m_Densities, m_IsImageOld) = (null, null, null, null, null, false);
    }

    // colours as numbers 0xAARRGGBB, alpha not multiplied in
    private static SKImageInfo Straight(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul);

    private static byte[] ToPng(SKImage picture, TextureFormat format = TextureFormat.ARGB32)
    {
        // fast rather than small: a saved picture must not stop the game for a fifth of a second
        using var pixels = picture.PeekPixels();
        using var kept = pixels.WithAlphaType(format == TextureFormat.ARGB32 ? pixels.AlphaType : SKAlphaType.Opaque);
        using var png = kept.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1));
        return png!.ToArray();
    }

    /// <summary>The picture as it is now, at density 1.</summary>
    private SKImage Copy() => m_Pixels is null || IsBorrowed ? Part(0, 0, Width, Height) : SKImage.FromBitmap(m_Pixels);

    private SKImage Part(int x, int y, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Math.Max(width, 1), Math.Max(height, 1), SKImageInfo.PlatformColorType, Image.AlphaType));
        DrawPart(surface.Canvas, Image, x, y, width, height, 0, 0);
        return surface.Snapshot();
    }

    /// <param name="picture">Its own, in any density.</param>
    /// <param name="left">In the canvas, as <paramref name="top"/>.</param>
    private void DrawPart(SKCanvas canvas, SKImage picture, int x, int y, int width, int height, int left, int top)
    {
        float density = (float)picture.Width / Width;
        var source = SKRect.Create(x * density, (Height - y - height) * density, width * density, height * density);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        canvas.DrawImage(picture, source, SKRect.Create(left, top, width, height), density == 1f ? SKSamplingOptions.Default : s_Halving, paint);
    }

    /// <summary>From now on it is its own picture, whatever file it came from.</summary>
    private SKBitmap Writable()
    {
        if (m_Pixels is not null)
            return m_Pixels;
        var image = Image;
        m_Pixels = new SKBitmap(new SKImageInfo(Width, Height));
        using var pixels = m_Pixels.PeekPixels();
        image.ScalePixels(pixels, Smooth);
        DropNextImage();
        (m_Densities, m_IsImageOld) = (null, true);
        return m_Pixels;
    }

    private void Check(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) with {width} × {height} reaches beyond the {Width} × {Height} pixels of texture '{Name}'.");
    }
}
