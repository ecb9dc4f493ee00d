namespace Vantor;

/// <summary>A screen's objects, loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>The outermost objects, in order.</summary>
    internal List<Transform> Roots { get; } = [];

    /// <summary>Its objects run.</summary>
    internal bool IsLive { get; set; }

    /// <summary>Templates and things in the making stand here; nothing in it runs or is found.</summary>
    internal bool IsLimbo { get; init; }

    internal void GoLive()
    {
        IsLive = true;
        SceneObject.RefreshActivity(Roots);
    }

    internal void Clear()
    {
        for (int i = Roots.Count - 1; i >= 0; i = Math.Min(i, Roots.Count) - 1)
            Roots[i].Owner.DestroyNow();

        // what the hooks made here goes too; what that makes in turn never wakes, else there might be no end
        IsLive = false;
        while (Roots.Count > 0)
            Roots[^1].Owner.DestroyNow();
    }
}

/// <summary>What stands in a scene, written as a list of objects.</summary>
public interface ISceneLayout
{
    /// <summary>Makes the objects. Their hooks run when all of them are there.</summary>
    void Build();
}
