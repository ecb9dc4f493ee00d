/*
 * Copies a tree of objects in two passes that share one map from each original to its copy.
 * CopyTree first makes the objects, transforms and components and fills the map; CopyValues then
 * sets the authored fields, while CopyOf swaps references through the map. Once the values are in
 * place the components get OnCopied, and after that the copy leaves Limbo for its parent or the
 * scene being built.
 */
using System.Collections;
using System.Reflection;

namespace Vantor;

public sealed partial class SceneObject
{
    private static readonly MethodInfo s_Clone = typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!;

    /// <summary>
    /// Copies the object and all below it: authored values, places, own active flags. References that point
    /// into the tree point into the copy; those that point out of it stay. What the components are doing starts fresh.
    /// </summary>
    /// <param name="parent">Where the copy stands; its local values stay. None: the outermost level.</param>
    public SceneObject Duplicate(SceneObject? parent = null)
    {
        var engine = Engine.Current;
        // Keyed by identity, so that two originals that count as equal still get a copy each.
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        SceneObject copy;
        using (engine.BuildIn(engine.Scenes.Limbo))
        {
            copy = CopyTree(null, copies);
            // This needs the full map: a component on the root may refer to one on a child, which
            // CopyTree reaches later.
            foreach (var (original, made) in copies)
                if (original is Component component)
                    CopyValues(component, made, component.Type.Authored, copies);
        }
        foreach (object made in copies.Values)
            (made as Component)?.OnCopied();
        copy.Name = $"{Name}(Clone)";
        // Either move can run RefreshActivity and so wake the components; values and OnCopied must
        // come before it.
        if (parent != null)
            copy.Transform.SetParent(parent.Transform, keepWorld: false);
        else
            copy.MoveTo(engine.SceneToBuild);
        return copy;
    }

    /// <summary>As above, and hands out the copy's component of that class.</summary>
    public T Duplicate<T>(SceneObject? parent = null) where T : class
        => Duplicate(parent).Get<T>() ?? throw new InvalidOperationException($"'{Name}' has no {typeof(T).Name}.");

    private SceneObject CopyTree(SceneObject? parent, Dictionary<object, object> copies)
    {
        // The fields are copied, not the properties: a null m_Layer stays null, so a copy put
        // under a parent on layer 5 reads 5.
        var copy = new SceneObject(Name, parent) { Tag = Tag, m_Layer = m_Layer, m_IsActive = m_IsActive };
        copies.Add(this, copy);
        copies.Add(Transform, copy.Transform);
        copy.Transform.LocalPosition = Transform.LocalPosition;
        copy.Transform.LocalEulerAngles = Transform.LocalEulerAngles;
        copy.Transform.LocalScale = Transform.LocalScale;
        foreach (var component in m_Components)
        {
            // A doomed component gets no entry in the map, so a reference to it still points to
            // the original.
            if (component.IsDoomed)
                continue;
            var made = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!;
            made.Enabled = component.Enabled;
            // Add is not used here: it could create a required component that this loop is still
            // going to copy.
            made.Attach(copy);
            copy.m_Components.Add(made);
            copies.Add(component, made);
        }
        foreach (var child in Transform.Children)
            if (!child.Owner.IsDoomed)
                child.Owner.CopyTree(copy, copies);
        return copy;
    }

    private static void CopyValues(object from, object to, FieldInfo[] fields, Dictionary<object, object> copies)
    {
        foreach (var field in fields)
            field.SetValue(to, CopyOf(field.GetValue(from), copies));
    }

    private static object? CopyOf(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            case null or string or EngineObject or Vantor.Transform:
                return value != null && copies.TryGetValue(value, out var copy) ? copy : value;
            case Array array:
                var elements = (Array)array.Clone();
                // Clone takes the elements as they are, which is enough for primitives; others go
                // through CopyOf, in arrays of one dimension only.
                if (!array.GetType().GetElementType()!.IsPrimitive && array.Rank == 1)
                    for (int i = 0; i < elements.Length; i++)
                        elements.SetValue(CopyOf(array.GetValue(i), copies), i);
                return elements;
            case IDictionary table when value.GetType().IsGenericType:
                var entries = (IDictionary)Activator.CreateInstance(value.GetType())!;
                foreach (DictionaryEntry entry in table)
                    entries.Add(CopyOf(entry.Key, copies)!, CopyOf(entry.Value, copies));
                return entries;
            case IEnumerable many when value.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() is var kind && (kind == typeof(List<>) || kind == typeof(HashSet<>)):
                // A list can be filled through IList, a HashSet can't; the set is therefore built
                // from the list, with the original's comparer.
                var items = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(type.GenericTypeArguments))!;
                foreach (var item in many)
                    items.Add(CopyOf(item, copies));
                return kind == typeof(List<>) ? items : Activator.CreateInstance(type, items, type.GetProperty("Comparer")!.GetValue(value));
        }
        if (!value.GetType().IsDefined(typeof(AuthoredAttribute), inherit: true))
            return value;
        var fields = PlainFields(value.GetType());
        // The clone isn't entered in the map, so an object held by two fields is copied twice.
        var made = s_Clone.Invoke(value, null)!;
        CopyValues(value, made, fields, copies);
        return made;
    }

    private static FieldInfo[] PlainFields(Type type)
    {
        var fields = new List<FieldInfo>();
        for (Type? t = type; t != null && t != typeof(object) && t != typeof(ValueType); t = t.BaseType)
            fields.AddRange(t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));
        // Delegate fields are left out of the deep copy and keep what the clone took over.
        return [.. fields.Where(f => !typeof(Delegate).IsAssignableFrom(f.FieldType))];
    }
}
