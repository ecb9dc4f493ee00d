namespace Korvo.KorvoNetwork.Hub.Button.Textures;

public interface ITexture2DProcessor
{
    /// <summary>A new texture; the given one stays as it is.</summary>
    Texture Process(Texture texture);
}

/// <summary>Brings a picture to another size: half its nearest pixel, which keeps it crisp, and half a Catmull-Rom blend.</summary>
public sealed class BicubicTexture2DProcessor : ITexture2DProcessor
{
    /// <summary>In pixels, at least one each way. Fractions are cut off.</summary>
    public Vector2 Size { get; set; }

    public Texture Process(Texture texture) => SampleBicubic(texture, Size);

    public static Texture SampleBicubic(Texture texture, Vector2 size)
    {
        ArgumentNullException.ThrowIfNull(texture);
        if (size is not { X: >= 1f, Y: >= 1f })
            throw new ArgumentOutOfRangeException(nameof(size), $"A picture needs at least one pixel each way; {size.X} × {size.Y} were asked for.");
        var (width, height) = ((int)size.X, (int)size.Y);
        var source = new TextureSampler(texture);
        var columns = Enumerable.Range(0, width).Select(x => Taps.At((float)x / width, size.X, texture.Width)).ToArray();
        var pixels = new Color[width * height];
        for (int y = 0; y < height; y++)
        {
            var row = Taps.At((float)y / height, size.Y, texture.Height);
            for (int x = 0; x < width; x++)
            {
                var column = columns[x];
                var blend = source.Bilinear(column.First, row.First) * column.FirstWeight * row.FirstWeight
                    + source.Bilinear(column.Second, row.First) * column.SecondWeight * row.FirstWeight
                    + source.Bilinear(column.First, row.Second) * column.FirstWeight * row.SecondWeight
                    + source.Bilinear(column.Second, row.Second) * column.SecondWeight * row.SecondWeight;
                pixels[x + width * y] = Color.Lerp(source[column.Nearest, row.Nearest], blend, 0.5f);
            }
        }
        var result = new Texture(width, height) { Name = texture.Name };
        result.SetPixels(pixels);
        return result;
    }

    /// <summary>Along one axis, two bilinear samples from 0 to 1 that stand for the filter's four. They are spaced in pixels of the result.</summary>
    private readonly record struct Taps(int Nearest, float First, float FirstWeight, float Second, float SecondWeight)
    {
        public static Taps At(float share, float size, int sourcePixels)
        {
            float position = share * size;
            float centre = MathF.Floor(position - 0.5f) + 0.5f;
            float f = position - centre, f2 = f * f, f3 = f * f2;
            float w0 = f2 - 0.5f * (f3 + f), w1 = 1.5f * f3 - 2.5f * f2 + 1f, w3 = 0.5f * (f3 - f2), w2 = 1f - w0 - w1 - w3;
            float s0 = w0 + w1, s1 = w2 + w3;

            // on a pixel's very middle one pair has no weight, and no place either
            return new((int)(share * sourcePixels), (centre - 1f + Share(w1, s0)) / size, s0, (centre + 1f + Share(w3, s1)) / size, s1);

            static float Share(float part, float sum) => sum == 0f ? 0f : part / sum;
        }
    }
}
