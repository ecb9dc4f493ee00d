using KorvoStudios.VideoResources;

namespace Game;

internal static class FilmActions
{
    /// <summary>A film for the two actions that need one; none for all others.</summary>
    public static Dictionary<string, object?>? ParametersFor(string action)
    {
        if (action != "PLAY_MOVIE")
            return action == "PLAY_VIDEO" ? new() { ["RESOURCE"] = new KorvoStudios.Videos.VideoResources.VideoResource { Clip = TestFilms.Colours } } : null;
        var movie = new AppDataVideoResource();
        if (!File.Exists(movie.VideoFilePath))
            File.Copy(TestFilms.PathOf("colours.mkv"), movie.VideoFilePath);
        return new() { ["VIDEO_RESOURCE"] = movie };
    }
}
