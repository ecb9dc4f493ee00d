using System.Globalization;

namespace Framework;

/// <summary>How a path becomes a clip: first in the folder of its kind, then as it stands.</summary>
public sealed partial class AudioManager
{
    /// <summary>By its whole path. Call it where no other place is left to try: a clip that is missing gets a line in the log.</summary>
    public static SoundClip? LoadClip(string path)
    {
        var clip = Resources.Load<SoundClip>(path);
        if (clip is null)
            Dekorvo.LogWarning("Audio", "AudioClip not found " + path);
        return clip;
    }

    public SoundClip? LoadSFXClip(string path, bool isLocalized)
        => (isLocalized ? LoadLocalizedResource(DEFAULT_SFX_PATH + "{0}/" + path) : null) ?? FindSFX(path);

    public SoundClip? FindSFX(string path) => Find(DEFAULT_SFX_PATH, path);

    public SoundClip? FindVO(string path, bool isLocalized)
        => (isLocalized ? LoadLocalizedResource(DEFAULT_VO_PATH + "{0}/" + path) : null) ?? Find(DEFAULT_VO_PATH, path);

    /// <summary>The first that exists in the player's language or one that stands in for it.</summary>
    /// <param name="pathFormat">With "{0}" where the language stands.</param>
    public SoundClip? LoadLocalizedResource(string pathFormat)
    {
        ArgumentNullException.ThrowIfNull(pathFormat);
        foreach (string identifier in GetFallbackLocaleIdentifiers())
        {
            if (identifier.Length > 0 && Resources.Load<SoundClip>(string.Format(CultureInfo.InvariantCulture, pathFormat, identifier)) is { } clip)
                return clip;
        }
        return null;
    }

    /// <summary>Of the present language and of those that stand in for it, nearest first.</summary>
    public static IReadOnlyList<string> GetFallbackLocaleIdentifiers()
        => CoreServices.Get<ILocalizationService>() is { Locale: { } locale } service
            ? [.. service.GetFallbacks(locale).Select(fallback => fallback.ID)]
            : [];

    private static SoundClip? FindMusic(string path) => Find(DEFAULT_MUSIC_PATH, path);

    private static SoundClip? Find(string folder, string path)
        => path.Length == 0 ? null : Resources.Load<SoundClip>(folder + path) ?? LoadClip(path);
}
