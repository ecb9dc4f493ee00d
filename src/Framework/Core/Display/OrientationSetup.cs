using System.Collections;

namespace Framework;

/// <summary>Brings the screen into an allowed direction, and a little later lets it follow the device among those.</summary>
public sealed class OrientationSetup : Component
{
    private const float SECONDS_UNTIL_AUTO_ROTATION = 2f;

    [Authored] public Orientation m_AllowedOrientation;

    public enum Orientation { LandscapeBoth = 0, PortraitBoth = 1, All = 2, LandscapeLeft = 3, LandscapeRight = 4, Portrait = 5, PortraitUpsideDown = 6 }

    private ScreenOrientation[] Directions => m_AllowedOrientation switch
    {
        Orientation.LandscapeBoth => [ScreenOrientation.LandscapeLeft, ScreenOrientation.LandscapeRight],
        Orientation.PortraitBoth => [ScreenOrientation.Portrait, ScreenOrientation.PortraitUpsideDown],
        Orientation.LandscapeLeft => [ScreenOrientation.LandscapeLeft],
        Orientation.LandscapeRight => [ScreenOrientation.LandscapeRight],
        Orientation.Portrait => [ScreenOrientation.Portrait],
        Orientation.PortraitUpsideDown => [ScreenOrientation.PortraitUpsideDown],
        _ => [ScreenOrientation.Portrait, ScreenOrientation.PortraitUpsideDown, ScreenOrientation.LandscapeLeft, ScreenOrientation.LandscapeRight],
    };

    protected override void OnCreate() => UpdateOrientation();

    public static ScreenOrientation GetScreenOrientation() => ScreenRotation.Orientation;

    public void SetAllowedOrientation(Orientation allowedOrientation)
    {
        m_AllowedOrientation = allowedOrientation;
        UpdateOrientation();
    }

    public void UpdateOrientation()
    {
        StopRoutine(nameof(AutoRotateTimeout));
        var directions = Directions;
        ScreenRotation.AllowOnly(directions);
        ScreenRotation.Orientation = ScreenOrientation.AutoRotation;

        // it has followed the device if it may; a device that is held otherwise gets the first direction
        if (!directions.Contains(ScreenRotation.Orientation))
            ScreenRotation.Orientation = directions[0];
        StartRoutine(AutoRotateTimeout());
    }

    private static IEnumerator AutoRotateTimeout()
    {
        yield return Wait.Seconds(SECONDS_UNTIL_AUTO_ROTATION);
        ScreenRotation.Orientation = ScreenOrientation.AutoRotation;
    }
}
