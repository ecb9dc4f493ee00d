using SkiaSharp;

namespace Vantor;

/// <summary>One camera's drawing onto one surface. Each drawing sets its own matrix, so none has to be put back.</summary>
/// <param name="view">From the world to the surface's pixels, which count from the top left.</param>
internal readonly struct DrawContext(SKCanvas canvas, Matrix3x2 view, Brushes brushes)
{
    public SKCanvas Canvas => canvas;

    /// <summary>The canvas's pixels for one unit of the world.</summary>
    public float Density => new Vector2(view.M11, view.M12).Length();

    /// <summary>What is to be drawn of a texture.</summary>
    /// <param name="scale">Pixels of the canvas for each of the texture's at density 1.</param>
    public SKImage ImageOf(Texture texture, float scale) => brushes.Stills?.Of(texture, scale) ?? texture.ImageAt(scale);

    /// <summary>
    /// Lets the canvas stand where an object stands: its unit is the object's unit. On a canvas y runs down, so
    /// the object's point (x, y) is (x, -y) there.
    /// </summary>
    public void Enter(in Matrix4x4 localToWorld)
    {
        var matrix = localToWorld.Flat() * view;
        canvas.SetMatrix((matrix with { M21 = -matrix.M21, M22 = -matrix.M22 }).ToSkia());
    }

    /// <summary>Holds all drawing to what the material's clip effects leave; false when that is nothing.</summary>
    public bool Clip(Material material)
    {
        if (!material.Shader.Has(Effects.ClipHeight | Effects.ClipWidth))
            return true;

        // far beyond every screen
        var shown = new SKRect(-1e5f, -1e5f, 1e5f, 1e5f);
        if (material.Shader.Has(Effects.ClipHeight))
        {
            shown.Top = Limit("_PositionBottom", "_PositionBottom", shown.Top);
            shown.Bottom = Limit("_PositionTop", "_PositionTop", shown.Bottom);
        }
        if (material.Shader.Has(Effects.ClipWidth))
        {
            shown.Left = Limit("_PositionLeft", "_PositionTop", shown.Left);
            shown.Right = Limit("_PositionRight", "_PositionBottom", shown.Right);
        }
        if (shown.Left >= shown.Right || shown.Top >= shown.Bottom)
            return false;
        canvas.SetMatrix(view.ToSkia());
        canvas.ClipRect(shown);
        return true;

        float Limit(string name, string otherName, float none)
            => material.TryGetFloat(name, out float limit) || material.TryGetFloat(otherName, out limit) ? limit : none;
    }

    /// <summary>Draws a sprite around the object's position, stretched to that size in units.</summary>
    public void DrawSprite(Sprite sprite, Vector2 size, in Matrix4x4 localToWorld, Color color, Material? material)
    {
        var (sourceX, sourceY, x, y) = sprite.Stretch(size);
        bool hasBorder = sprite.Border != default && size != sprite.Size;
        int step = hasBorder ? 1 : 3;
        var place = localToWorld.Flat() * view;
        if (hasBorder && Math.Abs(place.M12) + Math.Abs(place.M21) < 1e-4f)
            (x, y) = (x.OnWholePixels(place.M11, place.M31), y.OnWholePixels(place.M22, place.M32));
        var corner = sprite.Area.Position - sprite.Offset;
        float middleX = sourceX.MiddleEnd((x.InnerEnd - x.InnerStart) * sprite.PixelsPerUnit);
        float middleY = sourceY.MiddleEnd((y.InnerEnd - y.InnerStart) * sprite.PixelsPerUnit);

        // what is stretched between borders is plain, and no finer picture makes it better
        float scale = ScaleOf(place, hasBorder ? new(1f / sprite.PixelsPerUnit) : size / sprite.FullSize);
        for (int row = 0; row < 3; row += step)
        {
            for (int column = 0; column < 3; column += step)
            {
                float right = column == 1 ? middleX : sourceX[column + step], top = row == 1 ? middleY : sourceY[row + step];
                var source = new SKRect(corner.X + sourceX[column], sprite.Texture.Height - corner.Y - top, corner.X + right, sprite.Texture.Height - corner.Y - sourceY[row]);
                var target = Rect.FromEdges(x[column], y[row], x[column + step], y[row + step]);
                DrawPart(sprite.Texture, source, target, scale, localToWorld, color, material);
            }
        }
    }

    /// <summary>Draws a part of a texture into an upright rectangle of an object.</summary>
    /// <param name="source">In pixels of the texture at density 1, from the top left.</param>
    /// <param name="target">In units of the object.</param>
    public void DrawPicture(Texture texture, SKRect source, Rect target, in Matrix4x4 localToWorld, Color color, Material? material)
    {
        float scale = ScaleOf(localToWorld.Flat() * view, new(target.Width / source.Width, target.Height / source.Height));
        DrawPart(texture, source, target, scale, localToWorld, color, material);
    }

    /// <summary>Fills an upright rectangle of an object with one colour.</summary>
    public void Fill(Rect place, in Matrix4x4 localToWorld, Color color)
    {
        Enter(localToWorld);
        canvas.DrawRect(new SKRect(place.Left, -place.Top, place.Right, -place.Bottom), brushes.Plain(color, null, null));
    }

    /// <param name="shape">With y down.</param>
    public void Fill(SKPath shape, in Matrix4x4 localToWorld, Color color)
    {
        Enter(localToWorld);
        canvas.DrawPath(shape, brushes.Plain(color, null, null));
    }

    public void DrawMesh(SKVertices mesh, SKShader? skin, in Matrix4x4 localToWorld, Color color, Material? material)
    {
        if (material is not null)
            color *= material.Color;
        Enter(localToWorld);
        canvas.DrawVertices(mesh, SKBlendMode.Modulate, skin is null ? brushes.Plain(color, null, null) : brushes.Plain(Color.White.WithAlpha(color.A), skin, brushes.Filters.For(color, material)));
    }

    /// <summary>In the direction in which it is stretched less.</summary>
    private static float ScaleOf(in Matrix3x2 place, Vector2 stretch)
        => Math.Min(new Vector2(place.M11, place.M12).Length() * stretch.X, new Vector2(place.M21, place.M22).Length() * stretch.Y);

    private void DrawPart(Texture texture, SKRect source, Rect target, float scale, in Matrix4x4 localToWorld, Color color, Material? material)
    {
        if (material is not null)
            color *= material.Color;
        if (color.A <= 0f || source.Width <= 0f || source.Height <= 0f || !texture.Exists())
            return;

        var image = ImageOf(texture, scale);
        bool isFleeting = texture.IsBorrowed || image != texture.Image;
        float density = (float)image.Width / texture.Width;
        source = new(source.Left * density, source.Top * density, source.Right * density, source.Bottom * density);
        if (material is not null)
            image = material.Cut(image, ref source);
        var place = new Matrix3x2(target.Width / source.Width, 0f, 0f, -target.Height / source.Height, target.Left, target.Top)
            * localToWorld.Flat() * view;
        var filter = brushes.Filters.For(color, material);
        if (material is not null && material.Shader.Has(Effects.Shine) && Glow.Of(material) is { IsVisible: true } glow)
        {
            glow.Begin(canvas, place, source.Size);
            brushes.Draw(canvas, image, source, place, color.A, filter, isFleeting);
            glow.End(canvas, place, source.Size);
        }
        else
            brushes.Draw(canvas, image, source, place, color.A, filter, isFleeting);
    }
}
