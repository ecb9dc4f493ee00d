/*
 * Plays its video as soon as the view opens. OnViewLoaded may replace the authored resource with
 * one from the parameters, and OnViewOpened then logs a first viewing and calls Play.
 */
using System.Globalization;
using VideoResource = KorvoStudios.VideoResources.VideoResource;

namespace Framework;

/// <summary>A step of the flow that has its video played by the <see cref="NativeMoviePlayer"/>, and reports the day of a first viewing.</summary>
public class VideoView : View
{
    public const string VIDEO_RESOURCE_KEY = "VIDEO_RESOURCE";

    private const string DATE_FORMAT = "yyyy-MM-dd";

    [Authored] public VideoResource? m_VideoResource;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // A key that is present always wins: if it holds null or another type, the authored
        // resource is lost and Play logs an error.
        if (parameters is not null && parameters.TryGetValue(VIDEO_RESOURCE_KEY, out var resource))
            m_VideoResource = resource as VideoResource;
    }

    public virtual void Play(VideoResource? resource)
    {
        if (resource is null)
            Dekorvo.LogError(Name, "VideoResource is null.");
        else
            NativeMoviePlayer.Play(resource, null);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // Checked before Play, so the count does not include this viewing. A null resource fails
        // the pattern and logs no event.
        if (m_VideoResource is { ViewCount: <= 0 })
            KorvoTelemetry.LogEvent($"First{m_VideoResource.VideoFileName}", new() { ["date"] = ValidatedTime.UtcTime.ToString(DATE_FORMAT, CultureInfo.InvariantCulture) });
        Play(m_VideoResource);
    }
}
