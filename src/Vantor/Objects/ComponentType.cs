/*
 * Finds by reflection which hooks a component class overrides, which rules its attributes set and
 * which fields a copy must carry. Of is the way in: it builds an entry when a class is first asked
 * for and hands out the stored one afterwards. SceneObject reads Required and IsOnePerObject when
 * it adds a component, and Authored when it duplicates one.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Vantor;

/// <summary>What a component's class says about itself, read once a class.</summary>
internal sealed class ComponentType
{
    private const BindingFlags OWN = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, ComponentType> s_Types = new();

    public readonly bool HasUpdate;
    public readonly bool HasLateUpdate;
    public readonly bool HasMarkers;
    public readonly bool IsOnePerObject;
    public readonly int FrameOrder;
    public readonly Type[] Required;
    public readonly FieldInfo[] Authored;

    private ComponentType(Type type)
    {
        HasUpdate = Overrides(type, "OnUpdate");
        HasLateUpdate = Overrides(type, "OnLateUpdate");
        HasMarkers = Overrides(type, "OnDrawMarkers");
        IsOnePerObject = type.IsDefined(typeof(OnePerObjectAttribute), inherit: true);
        FrameOrder = type.GetCustomAttribute<FrameOrderAttribute>(inherit: true)?.Order ?? 0;
        Required = type.GetCustomAttributes<RequiresAttribute>(inherit: true).Select(r => r.Component).ToArray();
        Authored = AuthoredFields(type);
    }

    public static ComponentType Of(Type type) => s_Types.GetOrAdd(type, static t => new ComponentType(t));

    private static bool Overrides(Type type, string hook)
    {
        // The walk stops before Component, whose own hooks thus don't count. The type must derive
        // from Component, or the walk would run past object to null.
        for (var t = type; t != typeof(Component); t = t.BaseType!)
            if (t.GetMethod(hook, OWN, Type.EmptyTypes) is { IsVirtual: true })
                return true;
        return false;
    }

    private static FieldInfo[] AuthoredFields(Type type)
    {
        var fields = new List<FieldInfo>();
        // Each class is asked for itself, because GetFields on a derived class leaves out the
        // private fields of its bases.
        for (Type? t = type; t != null && t != typeof(EngineObject); t = t.BaseType)
        {
            fields.AddRange(t.GetFields(OWN).Where(f => f.IsDefined(typeof(AuthoredAttribute), false)));
            // An auto-property's value sits in a hidden private field, found by the property's
            // name. A property with hand-written storage has none and throws, so no entry is
            // stored for the class.
            foreach (var property in t.GetProperties(OWN).Where(p => p.IsDefined(typeof(AuthoredAttribute), false)))
                fields.Add(t.GetField($"<{property.Name}>k__BackingField", OWN)
                    ?? throw new InvalidOperationException($"{t.Name}.{property.Name} keeps its value in another field: mark that one as authored."));
        }
        return [.. fields];
    }
}
