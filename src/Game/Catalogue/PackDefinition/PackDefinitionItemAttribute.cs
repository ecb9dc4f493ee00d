namespace KorvoStudios.PackDefinitionModule;

/// <summary>Says that a field holds the name of a pack's item.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class PackDefinitionItemAttribute(string pack, PackDefinitionItemAttribute.eAttributeType attributeType) : Attribute
{
    public enum eAttributeType
    {
        PACK_NAME,
        VARIABLE_NAME,
    }

    public string Pack => pack;

    public eAttributeType AttributeType => attributeType;
}
