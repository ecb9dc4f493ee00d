using System.Xml;

namespace BuildTools;

public sealed class ManifestRepository(string name)
{
    public ManifestRepository(XmlElement element) : this(element.Required("name"))
    {
    }

    public string Name { get; set; } = name;

    public override string ToString() => $"url '{Name}'";
}

/// <summary>Its version brings its own colon.</summary>
public sealed class ManifestDependency(string configuration, string name, string version)
{
    public ManifestDependency(XmlElement element)
        : this(element.Optional("configuration") ?? "api", element.Required("name"), element.Required("version"))
    {
    }

    public string Configuration { get; set; } = configuration;
    public string Name { get; set; } = name;
    public string Version { get; set; } = version;

    public override string ToString() => $"{Configuration} '{Name}{Version}'";
}

/// <summary>A library that lies among the files; its extension has no dot.</summary>
public sealed class CompileFileDependency(string name, string extension)
{
    public CompileFileDependency(XmlElement element) : this(element.Required("name"))
    {
    }

    public CompileFileDependency(string fileName) : this(Path.GetFileNameWithoutExtension(fileName), Path.GetExtension(fileName).TrimStart('.'))
    {
    }

    public string Name { get; set; } = name;
    public string Extension { get; set; } = extension;

    public override string ToString() => $"compile(name: '{Name}', ext:'{Extension}')";
}

public sealed class TargetSdkVersion(int value)
{
    public TargetSdkVersion(XmlElement element) : this(element.Required("value").ToNumber())
    {
    }

    public int Value { get; set; } = value;
}

public sealed class Library(string pathName, string? jarPath = null)
{
    public string PathName { get; set; } = pathName;
    public string? JarPath { get; set; } = jarPath;
}
