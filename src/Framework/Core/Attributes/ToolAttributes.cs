namespace Framework;

/// <summary>Tools that make JSON documents from objects leave this member out.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class IgnoreJsonCreationAttribute : Attribute;

/// <summary>This field names a pack of the pack definition; tools offer the packs for it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PackDefinitionPackAttribute : Attribute;
