namespace Vantor;

public enum FilmSource { Clip, Url }

/// <summary>Whose time the picture follows. The sound's is real time, also where nothing is heard; the game's can be slowed and stopped.</summary>
public enum FilmClock { Sound, Game }

public enum FilmSoundOutput { None, SoundSource, Direct }

public enum FilmRenderMode { CameraFarPlane, CameraNearPlane, RenderTexture, MaterialOverride }

/// <summary>How a picture is laid into a room of another shape.</summary>
public enum FilmAspect { NoScaling, FitVertically, FitHorizontally, FitInside, FitOutside, Stretch }

internal static class FilmAspects
{
    /// <summary>The picture's place, around the middle of the room.</summary>
    public static Rect Fit(this FilmAspect aspect, Vector2 picture, Rect room)
    {
        var scale = room.Size / picture;
        var size = picture * aspect switch
        {
            FilmAspect.FitVertically => new(scale.Y),
            FilmAspect.FitHorizontally => new(scale.X),
            FilmAspect.FitInside => new(Math.Min(scale.X, scale.Y)),
            FilmAspect.FitOutside => new(Math.Max(scale.X, scale.Y)),
            FilmAspect.Stretch => scale,
            _ => Vector2.One,
        };
        return new(room.Center.X - size.X / 2f, room.Center.Y - size.Y / 2f, size.X, size.Y);
    }
}
