using System.Collections.Concurrent;
using System.Text.Json;

namespace Vantor;

/// <summary>
/// The built pictures, listed in pictures.json: textures by their path, the pictures on them as sprites by theirs,
/// and by the texture's path also its whole atlas and a plain material that shows it. The content builder describes the list where it writes it.
/// </summary>
/// <param name="keepsDecoded">For the whole process; see <see cref="EngineOptions.IsOneOfMany"/>.</param>
internal sealed class PictureFiles(string folder, bool keepsDecoded) : IResourceSource
{
    private readonly record struct Page(string[] Files, int Width, int Height, List<string> Pictures);

    private readonly record struct Picture(string Page, Rect Area, Vector2 FullSize, Vector2 Offset, Vector2 Pivot, SpriteBorder Border, Vector2[] Outline);

    private sealed record Index(Dictionary<string, Page> Pages, Dictionary<string, Picture> Pictures);

    private static readonly ConcurrentDictionary<string, Task<Index>> s_KeptIndexes = new();

    private readonly Task<Index> m_Index = keepsDecoded ? s_KeptIndexes.GetOrAdd(folder, ReadBesideTheStart) : ReadBesideTheStart(folder);

    public Asset? Load(string path, Type type)
    {
        if (type == typeof(Texture) && m_Index.Result.Pages.TryGetValue(path, out var page))
            return new Texture(page.Width, page.Height, new PictureDensities(Array.ConvertAll(page.Files, file => Path.Combine(folder, file)), page.Pictures.Count > 1, keepsDecoded));
        if (type == typeof(Material) && m_Index.Result.Pages.ContainsKey(path))
            return new Material { MainTexture = Resources.Load<Texture>(path) };
        if (type == typeof(Sprite) && m_Index.Result.Pictures.TryGetValue(path, out var picture))
        {
            return new Sprite(Resources.Load<Texture>(picture.Page)!, picture.Area, picture.Pivot)
            {
                FullSize = picture.FullSize,
                Offset = picture.Offset,
                Border = picture.Border,
                Outline = picture.Outline,
            };
        }
        if (type == typeof(SpriteAtlas) && m_Index.Result.Pages.TryGetValue(path, out page))
            return new SpriteAtlas([.. page.Pictures.Select(p => Resources.Load<Sprite>(p)!)]);
        return null;
    }

    public string? FindFinestFile(string path) => m_Index.Result.Pages.TryGetValue(path, out var page) ? Path.Combine(folder, page.Files[^1]) : null;

    public IEnumerable<string> List(string path, Type type)
        => type == typeof(Texture) ? m_Index.Result.Pages.Keys.Where(page => page.LastIndexOf('/') == path.Length && page.StartsWith(path, StringComparison.Ordinal)) : [];

    private static Task<Index> ReadBesideTheStart(string folder) => Task.Run(() => Read(Path.Combine(folder, "pictures.json")));

    private static Index Read(string file)
    {
        var index = new Index([], []);
        if (!File.Exists(file))
            return index;
        using var document = JsonDocument.Parse(File.ReadAllBytes(file));
        foreach (var texture in document.RootElement.GetProperty("textures").EnumerateArray())
        {
            string path = texture.GetProperty("path").GetString()!;
            int height = Number(texture, "height");
            var page = new Page([.. texture.GetProperty("files").EnumerateArray().Select(f => f.GetString()!)], Number(texture, "width"), height, []);
            index.Pages.Add(path, page);
            foreach (var picture in texture.GetProperty("pictures").EnumerateArray())
            {
                string name = picture.GetProperty("path").GetString()!;
                page.Pictures.Add(name);
                index.Pictures.Add(name, ReadPicture(picture, path, height));
            }
        }
        return index;
    }

    // the list counts from the top, sprites from the bottom
    private static Picture ReadPicture(JsonElement picture, string page, int pageHeight)
    {
        var size = new Vector2(Number(picture, "width"), Number(picture, "height"));
        var fullSize = new Vector2(Number(picture, "fullWidth"), Number(picture, "fullHeight"));
        var pivot = picture.TryGetProperty("pivot", out var point)
            ? new Vector2(point[0].GetSingle() / fullSize.X, 1f - point[1].GetSingle() / fullSize.Y)
            : new Vector2(0.5f);
        return new(page,
            new Rect(Number(picture, "x"), pageHeight - Number(picture, "y") - size.Y, size.X, size.Y), fullSize,
            new(Number(picture, "left"), fullSize.Y - Number(picture, "top") - size.Y), pivot,
            picture.TryGetProperty("border", out var border)
                ? new(border[0].GetSingle(), border[3].GetSingle(), border[2].GetSingle(), border[1].GetSingle())
                : default,
            picture.TryGetProperty("outline", out var outline) ? ReadOutline(outline, pivot * fullSize, fullSize.Y) : []);
    }

    private static Vector2[] ReadOutline(JsonElement numbers, Vector2 pivot, float height)
    {
        var points = new Vector2[numbers.GetArrayLength() / 2];
        for (int i = 0; i < points.Length; i++)
            points[i] = new Vector2(numbers[2 * i].GetSingle(), height - numbers[2 * i + 1].GetSingle()) - pivot;
        return points;
    }

    private static int Number(JsonElement element, string name) => element.TryGetProperty(name, out var number) ? number.GetInt32() : 0;
}
