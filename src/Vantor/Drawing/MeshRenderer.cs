/*
 * Draws a mesh by the cheapest way that fits. Draw fills a plain rectangle or copies a part of the
 * picture when the mesh is an upright rectangle of one colour, and otherwise sends triangles to
 * the context. Only the triangles need Skin, which builds a repeating shader and keeps it until
 * the image, scale or offset changes. The renderer owns that shader and disposes it on replacement
 * and in OnDestroy.
 */
using SkiaSharp;

namespace Vantor;

/// <summary>Shows a mesh with its material's texture, or in plain colour when there is none.</summary>
public sealed class MeshRenderer : Renderer
{
    private SKShader? m_Skin;
    private (SKImage? Image, Vector2 Scale, Vector2 Offset) m_SkinOf;

    [Authored] public Mesh? Mesh { get; set; }

    public override Bounds Bounds => Mesh.Exists() ? Mesh.Bounds.ToWorld(Transform.LocalToWorld) : new(Transform.Position, default);

    internal override void Draw(in DrawContext context)
    {
        if (!Mesh.Exists() || Mesh.VertexCount == 0)
            return;
        var material = SharedMaterial;
        var texture = material?.MainTexture;
        // Differing vertex colours already lie in Mesh.Drawing, so white here keeps them from
        // being tinted twice.
        var color = Mesh.HasOneColor ? Mesh.FirstColor : Color.White;
        // A texture that is set but fails Exists() draws nothing; only a null one means plain
        // colour.
        if (texture is not null && !texture.Exists())
            return;

        if (Mesh.HasOneColor && Mesh.Rectangle is { IsOne: true } rectangle)
        {
            if (texture is null)
            {
                context.Fill(rectangle.Place, Transform.LocalToWorld, material is null ? color : color * material.Color);
                return;
            }
            // The material can't be null here, since the texture came from it.
            var corner = rectangle.Texture.Position * material!.TextureScale + material.TextureOffset;
            var part = rectangle.Texture.Size * material.TextureScale;
            if (IsWithin(corner.X, part.X) && IsWithin(corner.Y, part.Y))
            {
                // Texture coordinates run upwards and pixels downwards, so top and bottom swap:
                // corner (0, 0.5) with part (1, 0.5) of a 200 by 100 texture gives the rows 0 to
                // 50, its upper half.
                var source = new SKRect(corner.X * texture.Width, (1f - corner.Y - part.Y) * texture.Height, (corner.X + part.X) * texture.Width, (1f - corner.Y) * texture.Height);
                context.DrawPicture(texture, source, rectangle.Place, Transform.LocalToWorld, color, material);
                return;
            }
        }
        context.DrawMesh(Mesh.Drawing, texture is null ? null : Skin(material!, context.ImageOf(texture, context.Density)), Transform.LocalToWorld, color, material);
    }

    protected internal override void OnDestroy() => m_Skin?.Dispose();

    /// <summary>
    /// Refuses parts that repeat or are mirrored, which one picture copy can't show: start 0 with
    /// length 2 goes to the repeating shader instead.
    /// </summary>
    private static bool IsWithin(float start, float length) => length > 0f && start > -1e-4f && start + length < 1.0001f;

    /// <summary>The texture as a pattern that repeats, from texture coordinates to its pixels.</summary>
    private SKShader Skin(Material material, SKImage picture)
    {
        var whole = SKRect.Create(picture.Width, picture.Height);
        var wanted = (Image: material.Cut(picture, ref whole), material.TextureScale, material.TextureOffset);
        if (m_Skin is null || m_SkinOf != wanted)
        {
            m_Skin?.Dispose();
            m_SkinOf = wanted;
            var (scale, offset) = (material.TextureScale, material.TextureOffset);
            // Maps coordinates to pixels with y flipped: at scale (2, 1) and no offset, (0.5, 0)
            // on a 100 by 50 image lands on (100, 50). The shader wants the opposite direction,
            // hence the inverse.
            var toPixels = new Matrix3x2(scale.X, 0f, 0f, -scale.Y, offset.X, 1f - offset.Y) * Matrix3x2.CreateScale(wanted.Image.Width, wanted.Image.Height);
            Matrix3x2.Invert(toPixels, out var toCoordinates);
            m_Skin = wanted.Image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Texture.Smooth, toCoordinates.ToSkia());
        }
        return m_Skin;
    }
}
