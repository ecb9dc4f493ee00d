/*
 * Every camera's drawing goes through one shared pass, whether it ends on the display, in a
 * texture or in a recording. DrawFrame, DrawOnce and Record first let the studio look around,
 * since its lists hold only what the last look found, then choose a canvas and a matrix from the
 * camera's pixels to it. The pass lays down clear colour, far planes, renderers, near planes,
 * after-effects and markers, in that order. The brushes are shared too, so IsRaster is set before
 * a pass begins.
 */
using SkiaSharp;

namespace Vantor;

/// <summary>Draws a frame: each camera in its order, and what it sees from far to near.</summary>
internal static class Painter
{
    private static readonly EngineLocal<Studio> s_Studio = new(() => new());

    internal static void DrawFrame(IDisplay display)
    {
        Screen.BeginFrame();
        Engine.Current.Resources.ChooseDensities();
        var studio = s_Studio.Value;
        studio.Brushes.BeginFrame();
        studio.LookAround();
        // Until a look finds a camera, the start picture is the whole frame. The first frame with
        // one disposes it and clears the field, so later frames skip this.
        if (Engine.Current.StartPicture is { } start)
        {
            if (studio.Cameras.Count == 0)
            {
                start.Draw(display);
                return;
            }
            start.Dispose();
            Engine.Current.StartPicture = null;
        }

        // Textures come first, so that the cameras on the display can show what was drawn into
        // them in this same frame.
        foreach (var camera in studio.Cameras)
        {
            if (camera.TargetTexture.Exists())
                Draw(studio, camera, camera.TargetTexture);
        }

        var canvas = display.Surface.Canvas;
        canvas.ResetMatrix();
        canvas.Clear(SKColors.Black);
        // Set only now, because drawing into a texture leaves it true. A canvas without a graphics
        // context is drawn by the processor.
        studio.Brushes.IsRaster = canvas.Context is null;
        var fit = display.Fit;
        // Turns y over: at scale 2 the point (10, 5) lands at (20, -10) from where the origin lies
        // on the surface.
        var screen = Matrix3x2.CreateScale(fit.Scale, -fit.Scale) * Matrix3x2.CreateTranslation(fit.ToSurface(Vector2.Zero));
        foreach (var camera in studio.Cameras)
        {
            // A camera whose texture is set but no longer exists is drawn in neither loop. The
            // clear colour is laid over black and made opaque: white with alpha 0.25 becomes a
            // quarter grey.
            if (camera.TargetTexture is null)
                Draw(studio, camera, canvas, screen, Color.Lerp(Color.Black, camera.ClearColor.WithAlpha(1f), camera.ClearColor.A));
        }
    }

    /// <summary>Lets go of what was kept ready for pictures that the last frame didn't show.</summary>
    internal static void ForgetUnseen() => s_Studio.Value.Brushes.ForgetUnseen();

    internal static void DrawOnce(Camera camera, Texture target)
    {
        var studio = s_Studio.Value;
        studio.LookAround();
        // Creating it lends it to the brushes, and disposing takes it back, so it must outlive the
        // drawing.
        using var stills = new StillPictures(studio.Brushes);
        Draw(studio, camera, target);
    }

    internal static Recording Record(Camera camera, Rect area, int density)
    {
        var studio = s_Studio.Value;
        studio.LookAround();
        using var stills = new StillPictures(studio.Brushes);
        using var recorder = new SKPictureRecorder();
        int width = (int)(area.Width * density), height = (int)(area.Height * density);

        // to keep pictures ready would mean to draw them now
        studio.Brushes.IsRaster = false;
        // Brings the area's top left to pixel (0, 0). With left 100, top 50 and density 2, the
        // point (110, 40) lands at (20, 20).
        var screen = Matrix3x2.CreateTranslation(-area.Left, -area.Top) * Matrix3x2.CreateScale(density, -density);
        var canvas = recorder.BeginRecording(SKRect.Create(width, height));
        if (camera.Owner.Components.Any(part => part is AfterEffect { IsRunning: true }))
        {
            // it works on pixels, so these are made at once
            using var surface = SKSurface.Create(new SKImageInfo(width, height));
            Draw(studio, camera, surface.Canvas, screen, camera.ClearColor);
            using var picture = surface.Snapshot();
            canvas.DrawImage(picture, 0f, 0f, SKSamplingOptions.Default);
        }
        else
            Draw(studio, camera, canvas, screen, camera.ClearColor);
        return new(recorder.EndRecording(), width, height);
    }

    private static void Draw(Studio studio, Camera camera, Texture target)
    {
        studio.Brushes.IsRaster = true;
        var canvas = target.BeginDrawing();
        Draw(studio, camera, canvas, Matrix3x2.CreateScale(1f, -1f) * Matrix3x2.CreateTranslation(0f, target.Height), camera.ClearColor);
    }

    private static void Draw(Studio studio, Camera camera, SKCanvas canvas, in Matrix3x2 screen, Color clearColor)
    {
        var pixels = camera.PixelRect;
        canvas.Save();
        canvas.SetMatrix(screen.ToSkia());
        // Bottom stands where a top is expected, because y still runs up in the camera's pixels
        // and the matrix turns it over.
        canvas.ClipRect(new SKRect(pixels.Left, pixels.Bottom, pixels.Right, pixels.Top));
        // Src replaces the pixels, alpha included, so a clear colour may leave them transparent.
        // In other modes what was drawn before stays beneath.
        if (camera.ClearMode == ClearMode.SolidColor)
            canvas.DrawColor(clearColor.ToSkia(), SKBlendMode.Src);

        var flat = new DrawContext(canvas, screen, studio.Brushes);
        DrawPlanes(camera, flat, near: false);
        var context = new DrawContext(canvas, camera.WorldToPixels * screen, studio.Brushes);
        float nearest = camera.Transform.Position.Z;
        foreach (var (renderer, z, _) in studio.Things)
        {
            // What has a smaller z than the camera lies behind it. Layer 3 is seen when the mask
            // has bit 8.
            if (z >= nearest && (camera.LayerMask & (1 << renderer.Owner.Layer)) != 0)
                Draw(renderer, context);
        }
        DrawPlanes(camera, flat, near: true);

        // The renderers have left their own matrices on the canvas.
        canvas.SetMatrix(screen.ToSkia());
        var picture = new CameraPicture(canvas, new(pixels.Left, pixels.Bottom, pixels.Right, pixels.Top), studio.Brushes.Filters);
        var parts = camera.Owner.Components;
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i] is AfterEffect { IsRunning: true } effect)
                Engine.Guard(effect, picture, static (e, p) => e.OnPicture(p));
        }
        if (studio.Markers.Count > 0)
            MarkerDrawing.DrawAll(studio.Markers, camera, context);
        canvas.Restore();
    }

    private static void DrawPlanes(Camera camera, in DrawContext context, bool near)
    {
        foreach (var plane in camera.Planes)
        {
            if (plane.IsNear == near)
                plane.Draw(context, camera.PixelRect);
        }
    }

    private static void Draw(Renderer renderer, in DrawContext context)
    {
        // Going back to this count undoes the material's clip, and also any layer that a failed
        // drawing left open.
        int before = context.Canvas.Save();
        try
        {
            if (renderer.SharedMaterial is not { } material || context.Clip(material))
                renderer.Draw(context);
        }
        catch (Exception e)
        {
            // it would fail again in every frame
            renderer.Enabled = false;
            Log.Exception("Drawing", new InvalidOperationException($"{renderer.GetType().Name} on '{renderer.Name}' can't be drawn and is switched off.", e));
        }
        context.Canvas.RestoreToCount(before);
    }
}
