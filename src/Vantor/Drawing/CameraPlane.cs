using SkiaSharp;

namespace Vantor;

/// <summary>A picture across all that a camera sees, behind its things or in front of them.</summary>
internal readonly record struct CameraPlane(Texture Picture, bool IsNear, float Alpha, FilmAspect Aspect)
{
    /// <param name="context">Its world is the camera's pixels.</param>
    public void Draw(in DrawContext context, Rect pixels)
        => context.DrawPicture(Picture, SKRect.Create(Picture.Width, Picture.Height), Aspect.Fit(Picture.Size, pixels), Matrix4x4.Identity, Color.White.WithAlpha(Alpha), null);
}
