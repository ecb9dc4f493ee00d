namespace KorvoStudios.Videos.Utilities;

/// <summary>Tells a tool that edits resources which other field decides whether this one is shown. The game never reads it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ConditionalHideAttribute(string conditionalSourceField, int[]? validIntValues, bool hideInInspector, bool inverse) : Attribute
{
    public ConditionalHideAttribute(string conditionalSourceField, bool hideInInspector, bool inverse)
        : this(conditionalSourceField, null, hideInInspector, inverse)
    {
    }

    public ConditionalHideAttribute(string conditionalSourceField, int validIntValue, bool hideInInspector, bool inverse)
        : this(conditionalSourceField, [validIntValue], hideInInspector, inverse)
    {
    }

    public int[]? ValidIntValues => validIntValues;
    public string ConditionalSourceField => conditionalSourceField;
    public bool HideInInspector => hideInInspector;
    public bool Inverse => inverse;
}
