using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Framework;

/// <summary>An enumeration whose members are objects; a member's text is the name of the static field that holds it.</summary>
public abstract class TypeSafeEnum
{
    // Members are static fields, made once a process: their lists can't belong to one engine.
    private static readonly Lock s_Lock = new();
    private static readonly OrderedDictionary<Type, List<TypeSafeEnum>> s_Values = [];
    private static readonly Dictionary<Type, IReadOnlyList<TypeSafeEnum>> s_DistinctValues = [];

    private string m_Value = "";

    protected TypeSafeEnum()
    {
        lock (s_Lock)
        {
            if (!s_Values.TryGetValue(GetType(), out var members))
                s_Values.Add(GetType(), members = []);
            members.Add(this);
        }
    }

    /// <summary>The members of this one's type; of several with one text the last.</summary>
    public IReadOnlyList<TypeSafeEnum> Values
    {
        get
        {
            lock (s_Lock)
            {
                if (!s_DistinctValues.TryGetValue(GetType(), out var members))
                {
                    var all = s_Values[GetType()];
                    members = [.. all.Where((member, i) => !all.Skip(i + 1).Any(later => later.Value == member.Value))];
                    s_DistinctValues.Add(GetType(), members);
                }
                return members;
            }
        }
    }

    public string Value => m_Value != "" ? m_Value : m_Value = FindFieldName();

    public override string ToString() => Value;

    public static implicit operator string(TypeSafeEnum member) => member.Value;

    public static implicit operator TypeSafeEnum(string value) => ImplicitOperator(value);

    public static TypeSafeEnum ImplicitOperator(string value)
        => TryGetValue(value, out var member) ? member : throw new InvalidCastException($"No typed enumeration has a member '{value}'.");

    public static T CastedImplicitOperator<T>(string value) where T : TypeSafeEnum
        => TryGetCastedValue<T>(value, out var member) ? member : throw new InvalidCastException($"{typeof(T).Name} has no member '{value}'.");

    /// <summary>Searches the members of every type; the last one wins.</summary>
    public static bool TryGetValue(string value, [NotNullWhen(true)] out TypeSafeEnum? member)
    {
        lock (s_Lock)
            member = s_Values.Values.SelectMany(members => members).LastOrDefault(m => m.Value == value);
        return member is not null;
    }

    public static bool TryGetCastedValue<T>(string value, [NotNullWhen(true)] out T? member) where T : TypeSafeEnum
    {
        // nobody may have touched the type yet, then its members don't exist
        RuntimeHelpers.RunClassConstructor(typeof(T).TypeHandle);
        lock (s_Lock)
            member = s_Values.TryGetValue(typeof(T), out var members) ? (T?)members.Find(m => m.Value == value) : null;
        return member is not null;
    }

    private string FindFieldName()
        => GetType().GetFields(BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)
            .FirstOrDefault(field => field.FieldType.IsAssignableTo(typeof(TypeSafeEnum)) && ReferenceEquals(field.GetValue(null), this))?.Name ?? "";
}
