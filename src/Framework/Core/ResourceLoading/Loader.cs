using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace ResourceAssetLoader;

/// <summary>Makes copies of templates, which it knows by short keys, and puts them under a parent.</summary>
public class Loader : Component
{
    /// <summary>Read once, at creation.</summary>
    [Authored] public List<sAssetKeyValuePair> m_AssetPathList = [];

    /// <summary>The list comes from the file of <see cref="m_PathHandler"/> instead, where that can be read.</summary>
    [Authored] public bool m_SaveToXML;

    [Authored] public PathHandler m_PathHandler = new();

    protected Dictionary<string, string> m_AssetPaths = [];

    [Authored] public bool DeactivateGeneratedObjectOnLoad { get; set; }

    public string XMLPath => m_PathHandler.GetXMLPath(ListName);

    /// <summary>Objects come out of templates here, and a copy must find the list of its original.</summary>
    private string ListName => WithoutCloneMark(Name);

    protected override void OnCreate()
    {
        if (m_SaveToXML)
            LoadPaths();
        m_AssetPaths = m_AssetPathList.ConvertLoaderAssetKeyValuePairToDictionary();
    }

    /// <summary>Up to its first dot; none for an unknown key.</summary>
    public string? GetAssetPath(string? key) => m_AssetPaths.GetValueOrDefault(key ?? "")?.Split('.')[0];

    /// <summary>The resource itself, not a copy.</summary>
    public virtual T? GetAsset<T>(string key) where T : Asset => GetAssetPath(key) is { } path ? Resources.Load<T>(path) : null;

    /// <summary>The first entry of the list.</summary>
    public virtual SceneObject? LoadAndAssignAssetAsChildren(Transform? parent, bool forceToParent, bool useLocalPosition, bool useParentLayer)
        => m_AssetPathList is [var first, ..] ? LoadAndAssignAssetAsChildren(first.key, parent, forceToParent, useLocalPosition, useParentLayer) : null;

    /// <param name="parent">Without one the copy is gone at the end of the frame.</param>
    /// <param name="forceToParent">It takes the parent's place, turn and size. Else it keeps the template's in the world.</param>
    /// <param name="useLocalPosition">The template's place counts from the parent.</param>
    public virtual SceneObject? LoadAndAssignAssetAsChildren(string? key, Transform? parent, bool forceToParent, bool useLocalPosition, bool useParentLayer)
    {
        var copy = Place(key, parent, forceToParent, forceToParent, forceToParent, useLocalPosition, useParentLayer);
        if (!IsThere(parent))
            copy?.Destroy();
        return copy;
    }

    /// <summary>Place, turn and size each on its own. Unless the three flags are equal, a copy without a parent lives on.</summary>
    public virtual SceneObject? LoadAndAssignAssetAsChildren2(
        string? key, Transform? parent, bool forcePosition, bool forceRotation, bool forceScale, bool useLocalPosition, bool useParentLayer)
        => forcePosition == forceRotation && forceRotation == forceScale
            ? LoadAndAssignAssetAsChildren(key, parent, forcePosition, useLocalPosition, useParentLayer)
            : Place(key, parent, forcePosition, forceRotation, forceScale, useLocalPosition, useParentLayer);

    /// <summary>A routine for the caller to run. It calls back in the next frame, and for an unknown key at once.</summary>
    public virtual IEnumerator LoadAndAssignAssetAsChildrenAsync(
        string? key, Transform? parent, Action<string, SceneObject?>? callback, bool forceToParent, bool useLocalPosition, bool useParentLayer)
    {
        if (string.IsNullOrEmpty(key) || callback == null)
            yield break;

        // templates are built on the main thread, so there is nothing more to wait for
        if (m_AssetPaths.ContainsKey(key))
            yield return null;
        callback(key, LoadAndAssignAssetAsChildren(key, parent, forceToParent, useLocalPosition, useParentLayer));
    }

    public static void SetLayerRecursive(SceneObject root, int layer) => root.SetLayerOfTree(layer);

    /// <inheritdoc cref="PathHandler.LoadPaths"/>
    public string? LoadPaths()
    {
        string? error = m_PathHandler.LoadPaths(ListName);
        if (error == null)
            m_AssetPathList = [.. m_PathHandler.AssetPathList];
        return error;
    }

    /// <inheritdoc cref="PathHandler.SavePaths"/>
    public string? SavePaths()
    {
        m_PathHandler.AssetPathList = [.. m_AssetPathList];
        return m_PathHandler.SavePaths(ListName);
    }

    /// <inheritdoc cref="PathHandler.CleanOldXML"/>
    public string CleanOldXML() => m_PathHandler.CleanOldXML(ListName);

    /// <summary>A new copy of the template, or that copy's component of the given type.</summary>
    protected virtual object? LoadAsset(Type? type, string path)
    {
        if (Resources.Load<Template>(path)?.Instantiate() is not { } copy)
        {
            Log.Error(nameof(ResourceAssetLoader), "Resource doesn't exist in this path " + path);
            return null;
        }
        if (type == typeof(SceneObject))
            copy.Name = WithoutCloneMark(copy.Name);
        return type == null || type == typeof(SceneObject) ? copy : copy.GetAll<Component>().Find(type.IsInstanceOfType);
    }

    protected T? LoadAsset<T>(string path) where T : class => (T?)LoadAsset(typeof(T), path);

    private SceneObject? Place(string? key, Transform? parent, bool forcePosition, bool forceRotation, bool forceScale, bool useLocalPosition, bool useParentLayer)
    {
        if (string.IsNullOrEmpty(key) || GetAssetPath(key) is not { } path || LoadAsset<SceneObject>(path) is not { } copy)
            return null;
        var place = copy.Transform;
        var worldPosition = place.Position;
        if (IsThere(parent))
        {
            place.SetParent(parent);
            if (useParentLayer)
                SetLayerRecursive(copy, parent.Owner.Layer);
        }
        if (useLocalPosition)
            place.LocalPosition = worldPosition;
        if (forcePosition)
            place.LocalPosition = Vector3.Zero;
        if (forceRotation)
            place.LocalEulerAngles = Vector3.Zero;
        if (forceScale)
            place.LocalScale = Vector3.One;
        if (DeactivateGeneratedObjectOnLoad)
            copy.IsActive = false;
        return copy;
    }

    private static bool IsThere([NotNullWhen(true)] Transform? parent) => parent != null && parent.Owner.Exists();

    private static string WithoutCloneMark(string name) => name.Replace("(Clone)", "");
}
