namespace Game;

/// <summary>What the live picture and the photo both do with their bounding box.</summary>
internal static class BoxFitting
{
    public const string MISSING_BOX = "You should specify a bounding box and/or assign a collider to the gameObject to ensure everything is scaled right";

    /// <summary>Moves a thing to the box and scales it evenly, until its collider just covers the box or just fits into it.</summary>
    public static void ScaleTo(this Transform thing, BoxCollider collider, Vector3 place, Vector3 boxSize, bool covers)
    {
        thing.Position = place;
        var size = collider.Bounds.Size;
        float across = size.X > 0f ? boxSize.X / size.X : 1f, up = size.Y > 0f ? boxSize.Y / size.Y : 1f;
        float factor = covers ? Math.Max(across, up) : Math.Min(across, up);
        thing.LocalScale *= new Vector3(factor, factor, 1f);
    }

    /// <summary>That share of a picture's width and height, in whole pixels that all lie inside it.</summary>
    public static (int X, int Y, int Width, int Height) MiddleOf(this Texture picture, Vector2 share)
    {
        // a share that misses 1 by a rounding error must not cost a row
        int width = Math.Clamp((int)(picture.Width * share.X + 0.01f), 1, picture.Width);
        int height = Math.Clamp((int)(picture.Height * share.Y + 0.01f), 1, picture.Height);
        return ((picture.Width - width) / 2, (picture.Height - height) / 2, width, height);
    }
}
