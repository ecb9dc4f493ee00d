namespace Vantor;

/// <summary>
/// Marks what an object is, as against what it is doing: a copy takes these values along and starts with
/// the rest fresh. On a class or struct: its values are copied field by field, not shared.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>An object holds at most one component of this class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnePerObjectAttribute : Attribute;

/// <summary>Adding the component adds the named one first when the object has none.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(Type component) : Attribute
{
    public Type Component => component;
}

/// <summary>Lower steps run earlier in a frame; equal ones in the order in which the components were made.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order => order;
}
