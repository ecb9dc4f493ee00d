using KorvoStudios.Videos.Utilities;

namespace KorvoStudios.VideoResources;

public abstract class LocalVideoResource : VideoResource
{
    public const string MUTED_AUDIO_FILENAME = "Muted";

    public string VideoFilePath => GetVideoPath();

    public string? AudioFilePath => GetAudioPath();

    /// <summary>The silent track, for a player who has switched the music off.</summary>
    public abstract string? GetMutedAudioPath();

    public abstract string? GetAudioPath();

    public abstract string GetVideoPath();
}

/// <summary>One in the data folder.</summary>
public sealed class AppDataVideoResource : LocalVideoResource
{
    public override string GetMutedAudioPath() => Path.Combine(Folders.Data, MUTED_AUDIO_FILENAME + ".mp3");

    public override string GetAudioPath() => Path.Combine(Folders.Data, AudioFileName + ".mp3");

    public override string GetVideoPath() => Path.Combine(Folders.Data, VideoFileName + ".mov");
}

/// <summary>One that the game ships, in content/films/NativeMoviePlayer, with a sound file for each language.</summary>
public sealed class StreamingAssetsVideoResource : LocalVideoResource
{
    public static readonly string[] SUPPORTED_AUDIO_FILE_EXTENSIONS = ["mp3", "wav"];

    public static string GetVideoFilePath(string fileName) => $"{NativeMoviePlayer.MODULE_KEY}/{fileName}.mp4";

    public static string? GetAudioFilePath(string fileName) => GetLocalizedFilePath(NativeMoviePlayer.MODULE_KEY, fileName, SUPPORTED_AUDIO_FILE_EXTENSIONS);

    /// <summary>The file of the nearest locale, else the one for all. Any file with a later ending wins over those with an earlier one.</summary>
    public static string? GetLocalizedFilePath(string root, string fileName, string[] extensions)
    {
        var names = GetFallbackLocaleIdentifiers().ConvertAll(id => id.Length > 0 ? $"{fileName}_{id}" : fileName);
        return extensions.Where(extension => extension.Length > 0).Reverse()
            .SelectMany(extension => names.Select(name => $"{root}/{name}.{extension}")).FirstOrDefault(NativeMoviePlayerWorker_Android.AssetExists);
    }

    public static List<string> GetFallbackLocaleIdentifiers() => [.. LocalizationUtility.Fallbacks.Select(locale => locale.ID), ""];

    public override string? GetMutedAudioPath() => GetAudioFilePath(MUTED_AUDIO_FILENAME);

    public override string? GetAudioPath() => GetAudioFilePath(AudioFileName);

    public override string GetVideoPath() => GetVideoFilePath(VideoFileName);
}
