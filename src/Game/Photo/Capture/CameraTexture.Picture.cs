namespace Game;

// the picture that is taken; its colours lie row by row from the bottom
public partial class CameraTexture
{
    public override Texture? TakePicture()
    {
        if (WebCamTexture?.Texture is not { } frame)
            return null;

        var share = new Vector2(m_WebCamTextureWidth, m_WebCamTextureHeight) / frame.Size;
        bool isBoxed = m_WebcamTextureCollider is not null && m_BoundingBox is not null;
        if (isBoxed)
        {
            var seen = m_BoundingBox!.Bounds.Size / m_WebcamTextureCollider!.Bounds.Size;
            share = m_IsPortrait ? new(seen.Y, seen.X) : new(seen.X, seen.Y);
        }
        var (x, y, width, height) = frame.MiddleOf(share);
        var colors = isBoxed ? frame.GetPixels(x, y, width, height) : frame.GetPixels(0, 0, width, height);

        if ((m_IsPortrait ? Transform.Right : Transform.Up).Y < -0.001f)
            Reverse(colors);
        if (m_MirrorPictureX)
            InvertTextureHorizontally(colors, width);
        if (m_MirrorPictureY)
            InvertTextureVertically(colors, width);
        var picture = new Texture(width, height) { Name = "Photo" };
        picture.SetPixels(colors);
        return picture;
    }

    /// <summary>Turns them by 180 degrees.</summary>
    public static void Reverse(Color[] colors) => Array.Reverse(colors);

    public static void InvertTextureHorizontally(Color[] colors, int width)
    {
        for (int start = 0; start < colors.Length; start += width)
            Array.Reverse(colors, start, width);
    }

    public static void InvertTextureVertically(Color[] colors, int width)
    {
        Reverse(colors);
        InvertTextureHorizontally(colors, width);
    }
}
