/*
 * Puts the decoded frame on a camera, into a texture or onto a renderer's material. ShowFrame
 * takes each frame that falls due and lends its image to the film's own texture; SteerPicture runs
 * in the late update, compares the settings with the outlet in use and refreshes a target texture.
 * RemovePicture undoes it all on a stop, while the last image can still be drawn.
 */
using SkiaSharp;

namespace Vantor;

/// <summary>Where the picture goes. All of it may be changed while the film plays, and shows in the same frame.</summary>
public sealed partial class FilmPlayer
{
    /// <summary>
    /// On loan from the decoder, and given back only when the next frame has taken its place.
    /// </summary>
    private FilmDecoder.Frame? m_Shown;
    private Outlet m_Outlet;
    /// <summary>
    /// What the material showed before the film; SetOutlet puts it back on leaving the renderer.
    /// </summary>
    private Texture? m_Covered;
    private bool m_IsTargetOld;

    [Authored] public FilmRenderMode RenderMode { get; set; }

    /// <summary>On a camera and in a texture. A material's picture takes the shape of its renderer.</summary>
    [Authored] public FilmAspect Aspect { get; set; } = FilmAspect.FitInside;

    [Authored] public Camera? TargetCamera { get; set; }

    [Authored] public float TargetCameraAlpha { get; set; } = 1f;

    /// <summary>Keeps the last picture when the film stops.</summary>
    [Authored] public Texture? TargetTexture { get; set; }

    /// <summary>Gets its own texture back when the film stops.</summary>
    [Authored] public Renderer? TargetRenderer { get; set; }

    [Authored] public string TargetProperty { get; set; } = Material.MAIN_TEXTURE;

    /// <summary>The frame that is seen: the same texture from the first one until the player stops.</summary>
    public Texture? Texture { get; private set; }

    private void ShowFrame(FilmDecoder.Frame frame)
    {
        Texture ??= new Texture(frame.Image!) { Name = "Film" };
        Texture.Borrow(frame.Image);
        m_IsTargetOld = true;
        // A target that borrows still shows the previous frame's image, so it must change over
        // before that frame goes back to the decoder below.
        if (m_Outlet.Texture is { IsBorrowed: true } target)
            target.Borrow(frame.Image);
        if (m_Shown is not null)
            m_Decoder!.GiveBack(m_Shown);
        m_Shown = frame;
    }

    private void SteerPicture()
    {
        if (Texture is null)
            return;
        SetOutlet(RenderMode switch
        {
            FilmRenderMode.RenderTexture => new(Texture: TargetTexture, Aspect: Aspect),
            FilmRenderMode.MaterialOverride => new(Renderer: TargetRenderer, Property: TargetProperty),
            _ => new(TargetCamera, new(Texture, RenderMode == FilmRenderMode.CameraNearPlane, TargetCameraAlpha, Aspect)),
        });
        // Several frames may come due in one update, but a target that needs drawing is drawn
        // once, with the last of them.
        if (!m_IsTargetOld || m_Outlet.Texture is not { } target || !target.Exists())
            return;
        m_IsTargetOld = false;
        // With equal sizes the image is lent without copying, whatever the aspect; a 640 × 360
        // film is drawn only into a target of another size.
        if (target.Size == Texture.Size)
            target.Borrow(Texture.Image);
        else
            DrawInto(target, Aspect);
    }

    private void RemovePicture()
    {
        // Must come first: a borrowing target gets its lasting copy from the film's texture, which
        // is emptied and destroyed next.
        SetOutlet(default);
        Texture?.Borrow(null);
        Texture?.DestroyNow();
        (Texture, m_Shown) = (null, null);
    }

    private void SetOutlet(in Outlet outlet)
    {
        // Compares every field, so a new alpha or aspect alone also takes the old outlet down and
        // sets up another.
        if (outlet == m_Outlet)
            return;
        m_Outlet.Camera?.Planes.Remove(m_Outlet.Plane);
        m_Outlet.Renderer?.Material.SetTexture(m_Outlet.Property, m_Covered);
        if (m_Outlet.Texture is { IsBorrowed: true } target)
        {
            target.Borrow(null);
            if (target.Exists())
                DrawInto(target, m_Outlet.Aspect);
        }

        (m_Outlet, m_IsTargetOld) = (outlet, true);
        outlet.Camera?.Planes.Add(outlet.Plane);
        // Read before the film's texture goes in, or the film would be remembered as what it
        // covers.
        m_Covered = outlet.Renderer?.Material.GetTexture(outlet.Property);
        outlet.Renderer?.Material.SetTexture(outlet.Property, Texture);
    }

    private void DrawInto(Texture target, FilmAspect aspect)
    {
        var place = aspect.Fit(Texture!.Size, new(0f, 0f, target.Width, target.Height));
        var canvas = target.BeginDrawing();
        canvas.ResetMatrix();
        // Leaves the parts that the fitted picture doesn't cover transparent, with nothing of
        // earlier frames.
        canvas.Clear(SKColors.Empty);
        canvas.DrawImage(Texture.Image, SKRect.Create(place.X, place.Y, place.Width, place.Height), Texture.Smooth);
    }

    private readonly record struct Outlet(
        Camera? Camera = null, CameraPlane Plane = default, Texture? Texture = null, FilmAspect Aspect = default, Renderer? Renderer = null, string Property = "");
}
