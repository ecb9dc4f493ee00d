/*
 * Turns an object into bytes and back. Write stores plain values itself, calls itself for the
 * elements of a list, and hands the rest to WriteObject, which collects named entries from a
 * surrogate or the object and passes each value to Write again. Deserialize checks the mark and
 * version, then Read and ReadObject follow the same path, so both sides must keep the same order
 * of parts. Lists are read without their element type; As gives them the one the caller wants.
 */
using System.Collections;
using System.Reflection;

namespace Game;

/// <summary>
/// Objects as bytes: a mark, a version, then one value. A value begins with its kind; an object has its module's and its
/// type's name and its named entries, a list its elements.
/// </summary>
public sealed class ObjectFormatter(IReadOnlyDictionary<Type, IStorageSurrogate> surrogates)
{
    private const byte VERSION = 1;
    private const int DEEPEST = 32;

    /// <summary>
    /// Knows the types with a surrogate and those with a StoredEntries constructor, so whatever it
    /// finds can be built in ReadObject.
    /// </summary>
    private readonly VersionDeserializationBinder m_Binder = new(surrogates.Keys);

    /// <summary>
    /// The number of a kind is stored in the file, so a new one belongs at the end: moving the
    /// others would change how existing files are read.
    /// </summary>
    private enum Kind : byte { None, Integer, Float, Text, List, Object, Bool, Long, Double }

    private static ReadOnlySpan<byte> Mark => "MLOB"u8;

    /// <exception cref="InvalidDataException">Something in it can't be stored, or it lies too deep.</exception>
    public byte[] Serialize(object? value)
    {
        using var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);
        file.Write(Mark);
        file.Write(VERSION);
        Write(file, value, depth: 0);
        return bytes.ToArray();
    }

    /// <exception cref="InvalidDataException">The data is foreign, cut off or damaged.</exception>
    public object? Deserialize(byte[] data)
    {
        using var file = new BinaryReader(new MemoryStream(data));
        try
        {
            // At the end of the data ReadBytes returns fewer bytes instead of throwing, so a file
            // shorter than the mark fails the comparison.
            if (!file.ReadBytes(Mark.Length).AsSpan().SequenceEqual(Mark) || file.ReadByte() != VERSION)
                throw new InvalidDataException("This is no file of stored objects, or one of a later version.");
            return Read(file, depth: 0);
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            // A read past the end throws EndOfStreamException, which is an IOException.
            // InvalidDataException is not one, so those thrown further down pass with their own
            // message.
            throw new InvalidDataException("The file is cut off or damaged.", e);
        }
    }

    /// <summary>What was read, as the type that is asked for: the file doesn't say what a list was one of.</summary>
    /// <param name="name">Of its file or entry, for the error.</param>
    /// <exception cref="InvalidDataException">It is something else.</exception>
    internal static object? As(Type type, object? value, string name)
    {
        // Null passes for classes and interfaces, but not for value types, int? included.
        if (value is null ? !type.IsValueType : type.IsInstanceOfType(value))
            return value;
        // Read makes a List<object?>, which is no List<int>. Asked for as List<int>, the values 1
        // and 2 go through an int[] into a new list; As converts each element in turn, so lists
        // within lists work too.
        if (value is IList read && (type.GetElementType() ?? type.GenericTypeArguments.FirstOrDefault()) is { } elementType)
        {
            var elements = Array.CreateInstance(elementType, read.Count);
            for (int i = 0; i < read.Count; i++)
                elements.SetValue(As(elementType, read[i], name), i);
            object list = type.IsArray ? elements : Activator.CreateInstance(typeof(List<>).MakeGenericType(elementType), [elements])!;
            // A List<int> also fits an interface such as IReadOnlyList<int>; for a HashSet<int> it
            // doesn't, and the exception below follows.
            if (type.IsInstanceOfType(list))
                return list;
        }
        throw new InvalidDataException($"'{name}' holds {(value is null ? "nothing" : $"a {value.GetType().Name}")} in the place of a {type.Name}.");
    }

    private static void CheckDepth(int depth)
    {
        // Depth 32 passes and 33 throws, in writing as in reading. An object that contains itself
        // ends here and not in a stack overflow.
        if (depth > DEEPEST)
            throw new InvalidDataException($"Objects lie more than {DEEPEST} deep.");
    }

    // each thing counted takes a byte at least
    private static int ReadCount(BinaryReader file)
        => file.ReadInt32() is >= 0 and var count && count <= file.BaseStream.Length - file.BaseStream.Position
            ? count
            : throw new InvalidDataException("A length reaches beyond the end of the file.");

    private void Write(BinaryWriter file, object? value, int depth)
    {
        CheckDepth(depth);
        switch (value)
        {
            case null:
                file.Write((byte)Kind.None);
                break;
            case int integer:
                file.Write((byte)Kind.Integer);
                file.Write(integer);
                break;
            case float number:
                file.Write((byte)Kind.Float);
                file.Write(number);
                break;
            case bool isTrue:
                file.Write((byte)Kind.Bool);
                file.Write(isTrue);
                break;
            case long integer:
                file.Write((byte)Kind.Long);
                file.Write(integer);
                break;
            case double number:
                file.Write((byte)Kind.Double);
                file.Write(number);
                break;
            case string text:
                file.Write((byte)Kind.Text);
                file.Write(text);
                break;
            // Arrays match here too; they come back as lists unless As is asked for an array.
            case IList list:
                file.Write((byte)Kind.List);
                file.Write(list.Count);
                foreach (object? element in list)
                    Write(file, element, depth + 1);
                break;
            // An enum or a byte matches none of the cases above and is refused in WriteObject
            // unless its type has a surrogate.
            default:
                file.Write((byte)Kind.Object);
                WriteObject(file, value, depth);
                break;
        }
    }

    private void WriteObject(BinaryWriter file, object value, int depth)
    {
        var type = value.GetType();
        var entries = new StoredEntries();
        // A surrogate goes before the object's own GetObjectData; ReadObject has the same
        // preference.
        if (surrogates.TryGetValue(type, out var surrogate))
            surrogate.GetObjectData(value, entries);
        else if (value is IStoredObject stored)
            stored.GetObjectData(entries);
        else
            throw new InvalidDataException($"A {type.Name} cannot be stored: make it an {nameof(IStoredObject)}, or give it a surrogate.");

        file.Write(type.Assembly.FullName!);
        // The binder finds the type by this name, so renaming a class or its namespace makes files
        // that hold it unreadable. Of the module's name it asks only that it isn't empty.
        file.Write(type.FullName!);
        file.Write(entries.Values.Count);
        foreach (var (name, entry) in entries.Values)
        {
            file.Write(name);
            Write(file, entry, depth + 1);
        }
    }

    private object? Read(BinaryReader file, int depth)
    {
        CheckDepth(depth);
        return (Kind)file.ReadByte() switch
        {
            Kind.None => null,
            Kind.Integer => file.ReadInt32(),
            Kind.Float => file.ReadSingle(),
            Kind.Bool => file.ReadBoolean(),
            Kind.Long => file.ReadInt64(),
            Kind.Double => file.ReadDouble(),
            Kind.Text => file.ReadString(),
            Kind.List => Enumerable.Range(0, ReadCount(file)).Select(_ => Read(file, depth + 1)).ToList(),
            Kind.Object => ReadObject(file, depth),
            var kind => throw new InvalidDataException($"There is no kind of value {kind}."),
        };
    }

    private object ReadObject(BinaryReader file, int depth)
    {
        string module = file.ReadString(), name = file.ReadString();
        var type = m_Binder.BindToType(module, name) ?? throw new InvalidDataException($"'{name}' is no type that can be stored.");
        var entries = new StoredEntries();
        // C# evaluates the index before the right-hand side, so the name is read before its value,
        // as WriteObject wrote them. A name that comes twice keeps its last value.
        for (int left = ReadCount(file); left > 0; left--)
            entries.Values[file.ReadString()] = Read(file, depth + 1);
        // DoNotWrapExceptions lets the InvalidDataException for a missing entry reach the caller
        // as it is, not inside a TargetInvocationException.
        return surrogates.TryGetValue(type, out var surrogate)
            ? surrogate.SetObjectData(entries)
            : type.GetConstructor([typeof(StoredEntries)])!.Invoke(BindingFlags.DoNotWrapExceptions, null, [entries], null);
    }
}
