using System.Reflection;

namespace KorvoStudios;

public abstract class ScriptableSingleton : SettingsAsset
{
    /// <summary>Where tools keep such settings while they are edited. The game never looks there.</summary>
    public const string BASE_RESOURCE_ASSETS_PATH = "Assets/Resources";
}

/// <summary>Settings of which the game has one set, loaded on first use from the path that their class names.</summary>
public abstract class ScriptableSingleton<T> : ScriptableSingleton where T : ScriptableSingleton<T>
{
    private static readonly EngineInstance<T> s_Instance = new();

    public static bool IsInstanceNull => s_Instance.Current is null;

    /// <summary>None while nothing is registered under the path.</summary>
    public static T? Instance
        => s_Instance.Current ??= typeof(T).GetCustomAttribute<ResourcePathAttribute>() is { } resource ? Resources.Load<T>(resource.Path) : null;
}

[AttributeUsage(AttributeTargets.Class)]
public sealed class ResourcePathAttribute : Attribute
{
    public ResourcePathAttribute(string path)
    {
        if (string.IsNullOrEmpty(path))
            Dekorvo.LogError("Invalid path (empty/null).");
        else
            Path = path[0] == '/' ? path[1..] : path;
    }

    public string Path { get; set; } = "";
}
