// How a tool that edits scenes is to show a field. The game itself never reads these.

namespace Framework
{
    /// <summary>Hidden while the named field is set.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class ConditionalHide(string conditionalSourceField, bool hideInInspector = true) : Attribute
    {
        public string m_ConditionalSourceField = conditionalSourceField;
        public bool m_HideInInspector = hideInInspector;
    }

    /// <summary>Shown while the named field is set.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class ConditionalShow(string conditionalSourceField, bool hideInInspector = true) : Attribute
    {
        public string m_ConditionalSourceField = conditionalSourceField;
        public bool m_HideInInspector = hideInInspector;
    }

    [AttributeUsage(AttributeTargets.Field)]
    public sealed class ReadOnlyAttribute : Attribute;

    [AttributeUsage(AttributeTargets.Field)]
    public sealed class KorvoHideInInspectorAttribute : Attribute;

    /// <summary>The field offers the members of a <see cref="TypeSafeEnum"/>.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class TypeSafeEnumAttribute(Type type) : Attribute
    {
        public Type Type => type;
    }

    /// <summary>The tool runs the class's static constructor when it loads the game's code.</summary>
    [AttributeUsage(AttributeTargets.Class)]
    public sealed class KorvoInitializeOnLoadAttribute : Attribute;

    [AttributeUsage(AttributeTargets.Field)]
    public sealed class NonNegativeAttribute : Attribute;

    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DisplayNameAttribute(string displayName) : Attribute
    {
        public string DisplayName => displayName;
    }
}

namespace Korvo.Core.Attributes
{
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class ReadOnlyAttribute : Attribute;
}

namespace KorvoStudios.Utilities.Attributes
{
    /// <summary>The field's bits stand for the values of a type.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class BitmaskAttribute(Type propertyType) : Attribute
    {
        public Type PropertyType => propertyType;
    }
}
