using KorvoStudios.Videos.Views.Telemetry;

namespace Game;

/// <summary>The little film between the start picture and the title page.</summary>
public static class OpeningFilm
{
    public const string RESOURCE_PATH = "Films/Opening";

    public static void Register() => Resources.Add(RESOURCE_PATH, () => new VideoResource
    {
        Clip = Resources.Load<FilmClip>(VideoPlayerViewTelemetry.VideoNames.KORVO_SPLASH_SCREEN),

        // on a slow machine it takes no longer than on a fast one
        SkipOnDrop = true,
    });

    /// <summary>A start that goes straight to the title page, for tests and tools.</summary>
    public static StartList WithoutFilm(this StartList start) => start with { BeforeFirstScene = [.. start.BeforeFirstScene.Except([Register])] };

    public static View MakeView() => new KorvoStudios.Videos.Views.VideoView { m_Resource = Resources.Load<VideoResource>(RESOURCE_PATH) };
}
