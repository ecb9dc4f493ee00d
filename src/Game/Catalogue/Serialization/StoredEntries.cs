using System.Collections;

namespace Game;

/// <summary>
/// A class that writes itself as named entries. It reads them back in a public constructor that takes
/// <see cref="StoredEntries"/>.
/// </summary>
public interface IStoredObject
{
    void GetObjectData(StoredEntries entries);
}

/// <summary>Writes and reads the entries of a type that can't do so itself.</summary>
public interface IStorageSurrogate
{
    void GetObjectData(object value, StoredEntries entries);

    object SetObjectData(StoredEntries entries);
}

/// <summary>The named values of one stored object, in order: numbers, texts, yes or no, none, lists and further objects.</summary>
public sealed class StoredEntries
{
    internal OrderedDictionary<string, object?> Values { get; } = [];

    public void Add(string name, object? value) => Values.Add(name, value);

    /// <exception cref="InvalidDataException">There is no such entry, or it is of another type.</exception>
    public T Get<T>(string name) => Values.GetValueOrDefault(name) is T value ? value : throw Wrong(name, typeof(T));

    public string? GetText(string name) => Values.TryGetValue(name, out object? value) && value is null ? null : Get<string>(name);

    public List<T> GetList<T>(string name) => (List<T>)ObjectFormatter.As(typeof(List<T>), Get<IList>(name), name)!;

    private static InvalidDataException Wrong(string name, Type type) => new($"The file has no entry '{name}' of the type {type.Name}.");
}

public sealed class Vector3SerializationSurrogate : IStorageSurrogate
{
    public void GetObjectData(object value, StoredEntries entries)
    {
        var vector = (Vector3)value;
        entries.Add("x", vector.X);
        entries.Add("y", vector.Y);
        entries.Add("z", vector.Z);
    }

    public object SetObjectData(StoredEntries entries) => new Vector3(entries.Get<float>("x"), entries.Get<float>("y"), entries.Get<float>("z"));
}

/// <summary>Finds a stored type in the running program, whichever version wrote the file. A file can make nothing but stored objects.</summary>
/// <param name="surrogateTypes">Those that have a surrogate.</param>
public sealed class VersionDeserializationBinder(IEnumerable<Type> surrogateTypes)
{
    // names are compared, never parsed: a parsed one could load a library
    private readonly Dictionary<string, Type> m_Types = typeof(VersionDeserializationBinder).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(IStoredObject)) && type.GetConstructor([typeof(StoredEntries)]) is not null)
        .Union(surrogateTypes).ToDictionary(type => type.FullName!);

    public Type? BindToType(string moduleName, string typeName) => moduleName.Length == 0 ? null : m_Types.GetValueOrDefault(typeName);
}
