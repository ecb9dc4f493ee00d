namespace Framework;

/// <summary>The switches of a scene object under the names that older code knows.</summary>
public static class GameObjectPre4Support
{
    /// <summary>The object and all above it are switched on.</summary>
    public static bool GetActivePre4(this SceneObject self) => self.IsActiveInHierarchy;

    public static void SetActivePre4(this SceneObject self, bool active) => self.IsActive = active;

    /// <summary>Only the object's own switch: those below keep theirs and follow by themselves.</summary>
    public static void SetActiveRecursivelyPre4(this SceneObject self, bool active) => self.IsActive = active;
}
