using static Game.AssetsManager;

namespace Game;

/// <summary>
/// Offers the templates that follow from the catalogue: the artwork of every item, and what the menu of each sub-category shows.
/// </summary>
public sealed class ItemSource : IResourceSource
{
    private Dictionary<string, Func<SceneObject>>? m_Templates;

    /// <summary>Before the atlases: every artwork has a texture, and they would offer that under the same path.</summary>
    public static void Register() => Resources.AddSource(new ItemSource());

    public Asset? Load(string path, Type type)
    {
        if (type != typeof(Template) || !path.StartsWith("Prefabs/", StringComparison.Ordinal))
            return null;
        m_Templates ??= List();
        return m_Templates.TryGetValue(path, out var build) ? new Template(path[(path.LastIndexOf('/') + 1)..], build) : null;
    }

    private static Dictionary<string, Func<SceneObject>> List()
    {
        var templates = new Dictionary<string, Func<SceneObject>>();
        var loader = AssetLoader.Instance;
        foreach (var item in ItemCatalogue.Instance.Items)
            templates.Add(item.ArtworkPath, () => ItemTemplates.Artwork(item));
        foreach (var menu in ItemCatalogue.Instance.Items.GroupBy(item => item.SubCategory))
        {
            string path = loader.GetScrollDataPrefabPath(AssetsManager.Instance.GetCategoryOf(menu.Key), menu.Key);
            templates.Add(path, () => ItemTemplates.Menu(path[(path.LastIndexOf('/') + 1)..], [.. menu]));
        }
        templates.Add(loader.GetEmptyScrollDataPrefabPath(), () => ItemTemplates.Menu("ScrollData_Empty", []));
        foreach (var category in Enum.GetValues<AssetsCategories>().Where(c => c != AssetsCategories.Unknown))
            templates.Add(loader.GetSubCategoriesButtonsPrefabPath(category), () => ItemTemplates.TabIcon(category));
        return templates;
    }
}
