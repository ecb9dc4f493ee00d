using System.Xml;

namespace BuildTools;

/// <summary>Its attributes are all but the name; none when there is no other.</summary>
public sealed class Activity(string name, Dictionary<string, string>? attributes = null)
{
    public string Name { get; set; } = name;
    public Dictionary<string, string>? Attributes { get; set; } = attributes;
}

/// <summary>Its attributes are all but the name; none when there is no other.</summary>
public sealed class Service(string name, Dictionary<string, string>? attributes = null)
{
    public string Name { get; set; } = name;
    public Dictionary<string, string>? Attributes { get; set; } = attributes;
}

public sealed class MetaData(string name, string dataValue)
{
    public MetaData(XmlElement element) : this(element.Required("name"), element.Optional("value") ?? element.InnerText)
    {
    }

    public string Name { get; set; } = name;
    public string DataValue { get; set; } = dataValue;
}

public sealed class Provider(string name, string authorities)
{
    public Provider(XmlElement element) : this(element.Required("name"), element.Required("authorities"))
    {
    }

    public string Name { get; set; } = name;
    public string Authorities { get; set; } = authorities;
}

public sealed class ManifestPermission(string name, string? label = null, string? protectionLevel = null, string? node = null, string? maxSdkVersion = null)
{
    public ManifestPermission(XmlElement element)
        : this(element.Required("name"), element.Optional("label"), element.Optional("protectionLevel"), element.Optional("node"), element.Optional("maxSdkVersion"))
    {
    }

    public string Name { get; set; } = name;
    public string? Label { get; set; } = label;
    public string? ProtectionLevel { get; set; } = protectionLevel;
    public string? Node { get; set; } = node;
    public string? MaxSdkVersion { get; set; } = maxSdkVersion;
}

public sealed class Feature(string name, string isRequired)
{
    public Feature(XmlElement element) : this(element.Required("name"), element.Required("required"))
    {
    }

    public string Name { get; set; } = name;
    public string IsRequired { get; set; } = isRequired;
}

/// <summary>Its actions lead from their names to the permissions that they need, if any.</summary>
public sealed class Receiver(string name, int priority, Dictionary<string, string?> intentFilterActions) : IComparable<Receiver>
{
    public string Name { get; set; } = name;
    public int Priority { get; set; } = priority;
    public Dictionary<string, string?> IntentFilterActions { get; set; } = intentFilterActions;

    /// <summary>Without a priority, which is a negative one, it comes last.</summary>
    private int Rank => Priority < 0 ? int.MaxValue : Priority;

    public int CompareTo(Receiver? other) => other == null ? 1 : Rank.CompareTo(other.Rank);
}
