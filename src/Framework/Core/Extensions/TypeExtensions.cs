namespace Framework;

public static class TypeExtensions
{
    /// <summary>The classes that derive from this one: those of its own assembly and of every loaded one that builds on it.</summary>
    public static IReadOnlyList<Type> GetSubclassTypes(this Type type, bool includeAbstract)
        => [.. type.GetTypesInReach().Where(other => other.IsSubclassOf(type) && (includeAbstract || !other.IsAbstract))];

    /// <summary>All types that could name this one.</summary>
    public static IEnumerable<Type> GetTypesInReach(this Type type)
    {
        string? home = type.Assembly.GetName().Name;
        return AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly == type.Assembly || assembly.GetReferencedAssemblies().Any(used => used.Name == home))
            .SelectMany(assembly => assembly.GetTypes());
    }
}
