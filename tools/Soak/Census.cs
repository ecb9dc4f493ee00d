/*
 * Walks from the current engine and the static fields of the game's assemblies to whatever they
 * lead to, and counts it by kind. Take makes a fresh census, hands the roots to Add and then
 * empties the queue. Add counts an object that is new and queues it; LookInto opens it and gives
 * what its fields or elements hold back to Add. Since m_Seen lets each object through once, the
 * walk ends even where objects point at each other.
 */
using System.Collections;
using System.Reflection;

namespace Soak;

/// <summary>
/// Counts everything that the running game holds: objects by their type, handlers of events by their method, and the
/// entries of lists and arrays, so that a list that only grows is seen, too.
/// </summary>
internal sealed class Census
{
    /// <param name="Holder">The field that led to the first of them.</param>
    public readonly record struct Kind(int Count, string Holder);

    /// <summary>
    /// Shared by all censuses, since the fields of a type stay the same.
    /// </summary>
    private static readonly Dictionary<Type, FieldInfo[]> s_Fields = [];

    private readonly Dictionary<string, Kind> m_Kinds = [];
    /// <summary>
    /// Compares by identity: two equal objects count as two, and no Equals of the game's own runs.
    /// </summary>
    private readonly HashSet<object> m_Seen = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// With a queue instead of recursion, a long chain of objects can't exhaust the stack.
    /// </summary>
    private readonly Queue<object> m_Next = new();

    private Census()
    {
    }

    public static Dictionary<string, Kind> Take()
    {
        var census = new Census();
        census.Add("", Engine.Current);
        // Open generic types are left out because their static fields have no value to read.
        foreach (var type in new[] { typeof(Engine), typeof(FlowManager), typeof(GameStart) }.SelectMany(t => t.Assembly.GetTypes()).Where(t => !t.ContainsGenericParameters))
        {
            foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (HoldsObjects(field.FieldType) && !field.IsLiteral)
                    census.Add($"{type.Name}.{field.Name}", field.GetValue(null));
            }
        }
        // Each object starts again with its own type's name, so a holder reads like
        // "Owner.m_Field" and not like the whole way from the root.
        while (census.m_Next.TryDequeue(out var thing))
            census.LookInto(thing.GetType().Name, thing);
        return census.m_Kinds;
    }

    private void Add(string holder, object? thing)
    {
        // these fill slowly and have an end: a font has only so many letters, and the filters are counted
        if (thing is null or Pointer or MemberInfo or Assembly or Thread or FontFace or ColorFilters || thing.GetType().Assembly == typeof(Census).Assembly)
            return;
        // Every read of a struct field makes a new box, so identity means nothing here. The struct
        // isn't counted, but what it holds is.
        if (thing.GetType().IsValueType)
        {
            LookInto(holder, thing);
            return;
        }
        if (!m_Seen.Add(thing))
            return;
        // A delegate goes by its method, since a type such as Action would lump unrelated handlers
        // together.
        string name = thing is Delegate { Method: var method } ? $"handler {method.DeclaringType?.Name}.{method.Name}" : thing.GetType().ToString();
        Count(name, holder, 1);

        // a collection's own array only tells how full it has once been
        if (thing is Array array && !holder.Contains("._", StringComparison.Ordinal))
            Count($"places in {name}", holder, array.Length);
        else if (thing is IEnumerable and not Array && thing.GetType().IsGenericType && thing.GetType().GetProperty("Count")?.GetValue(thing) is int entries)
            Count($"entries in {name}", holder, entries);
        m_Next.Enqueue(thing);
    }

    /// <summary>
    /// Two lists of one type with 3 and 5 entries give 2 under the type and 8 under its "entries
    /// in" name. The holder stays that of the first.
    /// </summary>
    private void Count(string name, string holder, int more)
        => m_Kinds[name] = m_Kinds.TryGetValue(name, out var kind) ? kind with { Count = kind.Count + more } : new(more, holder);

    private void LookInto(string holder, object thing)
    {
        if (thing is string)
            return;
        if (thing is Array array)
        {
            if (HoldsObjects(array.GetType().GetElementType()!))
            {
                foreach (var element in array)
                    Add(holder, element);
            }
            return;
        }
        foreach (var field in FieldsOf(thing.GetType()))
            Add($"{holder}.{field.Name}", field.GetValue(thing));
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (s_Fields.TryGetValue(type, out var fields))
            return fields;
        var found = new List<FieldInfo>();
        // GetFields doesn't show the private fields of base types, so each level is asked for its
        // own.
        for (var t = type; t is not null; t = t.BaseType)
            found.AddRange(t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly).Where(f => HoldsObjects(f.FieldType)));
        return s_Fields[type] = [.. found];
    }

    /// <summary>
    /// A struct counts only if something in it does: one of two floats is passed over, one with a
    /// string isn't.
    /// </summary>
    private static bool HoldsObjects(Type type)
        => !type.IsPrimitive && !type.IsPointer && !type.IsFunctionPointer && !type.IsEnum && !type.IsByRefLike && type != typeof(decimal)
            && (!type.IsValueType || type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Any(f => f.FieldType != type && HoldsObjects(f.FieldType)));
}
