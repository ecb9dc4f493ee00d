namespace Framework;

/// <summary>What a downloaded picture is shown as, which decides how many pixels it may have.</summary>
public enum CreativeKind
{
    /// <summary>Also the masks, outlines and highlights that lie on one.</summary>
    Icon,

    /// <summary>Also the picture above the hub.</summary>
    Logo,
    Poster,
}

/// <summary>
/// What the content host may send. Nobody vouches for it and nobody has to tap for it, so it never decides how much memory the
/// game takes. An address's ending tells a picture from a film; any other ending may be either.
/// </summary>
internal static class CreativeLimits
{
    public const int PICTURE_BYTES = 4 << 20;
    public const int FILM_BYTES = 30 << 20;

    /// <summary>Of all that is on its way or waits to be written.</summary>
    public const int ROUND_BYTES = 32 << 20;

    /// <summary>Of all icons that are in use at one time: drawer and grid show one for each app, however many there are.</summary>
    public const int PIXELS_OF_ALL_ICONS = 16 << 20;

    private static readonly string[] s_PictureEndings = [".png", ".jpg", ".jpeg", ".webp"];
    private static readonly string[] s_FilmEndings = [".mkv", ".webm", ".mp4", ".m4v", ".mov"];

    /// <summary>After unpacking.</summary>
    public static int MostBytes(string path) => EndsWith(path, s_PictureEndings) ? PICTURE_BYTES : FILM_BYTES;

    public static int MostPixels(CreativeKind kind) => kind switch { CreativeKind.Icon => 1024 * 1024, CreativeKind.Logo => 2048 * 1024, _ => 3072 * 2048 };

    /// <summary>What a picture is scaled down to: no screen shows more of it, and drawing makes copies of it.</summary>
    public static int LongestSide(CreativeKind kind) => kind switch { CreativeKind.Icon => 512, CreativeKind.Logo => 1024, _ => 2048 };

    /// <summary>Why the answer is not worth keeping; none when it begins like what the path names.</summary>
    public static string? FindFault(string path, byte[] answer)
    {
        bool isPicture = Texture.BeginsLikePicture(answer);
        if (isPicture ? EndsWith(path, s_FilmEndings) : EndsWith(path, s_PictureEndings) || !FilmClip.BeginsLikeFilm(answer))
            return "it is neither a picture (PNG, JPEG, WebP) nor a film (Matroska, WebM, .mp4, .mov), or not the one that its ending says.";
        return isPicture && answer.Length > PICTURE_BYTES ? $"a picture may have {PICTURE_BYTES >> 20} MB." : null;
    }

    private static bool EndsWith(string path, string[] endings) => endings.Contains(Path.GetExtension(path), StringComparer.OrdinalIgnoreCase);
}
