namespace Game;

public static class TypeExtensions
{
    /// <summary>The game's classes that derive from this one.</summary>
    public static IReadOnlyList<Type> GetSubclassTypes(this Type type, bool includeAbstract)
        => [.. typeof(TypeExtensions).Assembly.GetTypes().Where(other => other.IsSubclassOf(type) && (includeAbstract || !other.IsAbstract))];
}
