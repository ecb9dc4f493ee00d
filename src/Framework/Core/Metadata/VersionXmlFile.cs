/*
 * Reads a module's version file into memory and exposes its attributes as properties. Load has to
 * come first: until a "module" root is held, getters and setters throw ArgumentNullException.
 */
using System.Xml.Linq;

namespace Korvo.Core.Metadata;

/// <summary>A module's version file: one element "module" with three attributes.</summary>
public sealed class VersionXmlFile
{
    public const string FILE_NAME = "version.xml";

    private XElement? m_ModuleNode;

    public string? Name
    {
        get => Attribute("name")?.Value;
        set => Set("name", value);
    }

    public string? Version
    {
        get => Attribute("version")?.Value;
        set => Set("version", value);
    }

    public string? SdkVersion
    {
        get => Attribute("sdk_version")?.Value;
        set => Set("sdk_version", value);
    }

    /// <summary>
    /// Another root name gives null here, which shows only when a property is used.
    /// </summary>
    public void Load(string path) => m_ModuleNode = XDocument.Load(path).Element("module");

    private XAttribute? Attribute(string name)
    {
        ArgumentNullException.ThrowIfNull(m_ModuleNode);
        return m_ModuleNode.Attribute(name);
    }

    private void Set(string name, string? value)
    {
        // Changes an attribute that is present; a missing one isn't added.
        if (Attribute(name) is { } attribute)
            attribute.Value = value ?? "";
    }
}
