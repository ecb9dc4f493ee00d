namespace Korvo.Initialization;

/// <summary>For modules that bring objects along.</summary>
public static class InitializerUtility
{
    /// <summary>None when there is no template under the path.</summary>
    public static T? CreateResourceInstance<T>(string path) where T : class
        => path == "" ? null : Resources.Load<Template>(path)?.Instantiate<T>();

    /// <summary>A copy of each template that is there.</summary>
    public static SceneObject[] Instantiate(IEnumerable<Template?>? templates)
        => [.. (templates ?? []).Where(template => template.Exists()).Select(template => template!.Instantiate())];

    public static void DontDestroyOnLoad(IEnumerable<SceneObject?>? objects)
    {
        foreach (var item in objects ?? [])
        {
            if (item.Exists())
                item.KeepAcrossScenes();
        }
    }
}
