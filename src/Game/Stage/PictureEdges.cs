namespace Game;

/// <summary>Wherever a thing is let go, a child sees it and can get hold of it again.</summary>
internal static class PictureEdges
{
    /// <summary>So far inside the picture the middle of a thing stays, in units.</summary>
    public const float MARGIN = 60f;

    /// <summary>In screen pixels.</summary>
    private const float BORDER_PADDING = 20f;

    /// <summary>So much of a thing must be free for a child's finger, in units.</summary>
    private const float FINGER = 30f;

    /// <summary>Brings a thing back inwards by a quarter when the finger has left it at an edge of the screen.</summary>
    /// <param name="finger">In screen pixels.</param>
    public static void Nudge(Collider thing, Vector2 finger)
    {
        var part = thing.Bounds.Size / 4f;
        if (finger.X > Screen.Width - BORDER_PADDING)
            thing.Transform.Position -= new Vector3(part.X, 0f, 0f);
        else if (finger.X < BORDER_PADDING)
            thing.Transform.Position += new Vector3(part.X, 0f, 0f);
        else if (finger.Y > Screen.Height - BORDER_PADDING)
            thing.Transform.Position -= new Vector3(0f, part.Y, 0f);
    }

    /// <param name="picture">In the world.</param>
    /// <param name="isWhole">All of it is to be seen, not only its middle.</param>
    public static void KeepInside(Collider thing, Rect picture, bool isWhole = false)
    {
        var box = thing.Bounds;
        var middle = new Vector2(box.Center.X, box.Center.Y);
        var margin = Vector2.Max(new(MARGIN), isWhole ? new(box.Extents.X, box.Extents.Y) : Vector2.Zero);
        var place = Vector2.Max(Vector2.Min(middle, picture.Position + picture.Size - margin), picture.Position + margin);
        thing.Transform.Position += new Vector3(place - middle, 0f);
        ComeOutFromUnderButtons(thing);
    }

    /// <summary>She takes a thing by its middle, and behind Home she would end her picture: it comes to lie beside that.</summary>
    private static void ComeOutFromUnderButtons(Collider shape)
    {
        foreach (var button in SceneObject.FindAll<UIButton>())
        {
            if (button.Get<Collider>()?.Bounds is not { Center.Y: > 0f } cover)
                continue;
            var (way, reach) = (shape.Bounds.Center - cover.Center, cover.Extents + new Vector3(FINGER));
            if (Math.Abs(way.X) < reach.X && Math.Abs(way.Y) < reach.Y)
                shape.Transform.Position -= new Vector3(way.X + MathF.CopySign(reach.X, cover.Center.X), 0f, 0f);
        }
    }
}
