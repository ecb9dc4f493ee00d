using SkiaSharp;

namespace Vantor;

/// <summary>
/// One picture of the content in several densities, and the choice among them: the window's, or a finer one while the picture is drawn
/// enlarged.
/// </summary>
/// <param name="files">One for each density, from 1 on.</param>
/// <param name="isSheet">It shows many things, and isn't worth four times its memory because one of them is enlarged.</param>
/// <param name="keepsDecoded">See <see cref="EngineOptions.IsOneOfMany"/>.</param>
internal sealed class PictureDensities(string[] files, bool isSheet, bool keepsDecoded)
{
    // what swells for a moment needs no other picture, and what was small for a moment keeps the one that it has
    private const int LOOKS_UNTIL_FINER = 2;
    private const int LOOKS_UNTIL_COARSER = 15;
    private const int LOOKS_AFTER_FAILURE = 450;

    // on the largest screens, the finest pictures of all things together would take too much memory
    private const int FINEST_USUAL = 2;

    // nobody sees that a picture is enlarged by less
    private const float TOLERANCE = 0.04f;

    private float m_LargestScale;
    private int m_Looks;

    /// <summary>The density in which a picture is crisp at that scale, as far as there is one.</summary>
    public int For(float scale) => Math.Clamp((int)MathF.Ceiling(scale - TOLERANCE), 1, files.Length);

    /// <summary>The density of what is not enlarged.</summary>
    /// <param name="window"><see cref="Screen.PixelsPerUnit"/></param>
    public int Usual(int window) => For(Math.Min(window, FINEST_USUAL));

    /// <summary>It is drawn so large: pixels of the window for each of its own at density 1.</summary>
    public void Notice(float scale) => m_LargestScale = Math.Max(m_LargestScale, scale);

    /// <summary>The density that it should have from now on. To be asked at regular intervals.</summary>
    /// <param name="window"><see cref="Screen.PixelsPerUnit"/></param>
    public int Choose(int present, int window)
    {
        int usual = Usual(window), wanted = isSheet || m_LargestScale <= window ? usual : For(m_LargestScale);
        m_LargestScale = 0f;
        if (wanted == present)
            m_Looks = Math.Min(m_Looks, 0);
        else if (++m_Looks >= (wanted < present ? LOOKS_UNTIL_COARSER : present < usual ? 1 : LOOKS_UNTIL_FINER))
            return wanted;
        return present;
    }

    /// <summary>A file could not be read: the picture stays as it is for a minute.</summary>
    public void Postpone() => m_Looks = -LOOKS_AFTER_FAILURE;

    public Task<SKImage> Decode(int density, CancellationToken stop) => Task.Run(() => Read(files[density - 1]), stop);

    /// <summary>For the first time: where that file can't be read, the next coarser one stands in, or else the finest. Without any, nothing is seen.</summary>
    public Task<SKImage> DecodeAny(int density) => Task.Run(() =>
    {
        for (int i = 0; i < files.Length; i++)
        {
            try
            {
                return Read(files[(density - 1 - i + files.Length) % files.Length]);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                Log.Warning("Drawing", $"A picture is shown in another density, if one can be read: {e.Message}");
            }
        }
        using var nothing = SKSurface.Create(new SKImageInfo(1, 1));
        return nothing.Snapshot();
    });

    /// <summary>Is decoded by whoever draws it, and again each time. None: the file can't be read, or not to its end.</summary>
    public SKImage? Open(int density)
    {
        string file = files[density - 1];
        using var data = File.Exists(file) ? SKData.Create(file) : null;
        return data is not null && PictureFile.EndsLikePng(data.Span) ? SKImage.FromEncodedData(data) : null;
    }

    private SKImage Read(string file) => keepsDecoded ? KeptPictures.Decode(file) : PictureFile.Read(file);
}
