using System.Xml;

namespace BuildTools;

public sealed class FileCopy(string fileName, string sourceFolder, string targetFolder)
{
    public FileCopy(XmlElement element) : this(element.Required("file"), element.Required("sourceFolder"), element.Required("targetFolder"))
    {
    }

    public string FileName { get; set; } = fileName;
    public string SourceFolder { get; set; } = sourceFolder;
    public string TargetFolder { get; set; } = targetFolder;
}

public sealed class FileMove(string fileName, string sourceFolder, string targetFolder)
{
    public FileMove(XmlElement element) : this(element.Required("file"), element.Required("sourceFolder"), element.Required("targetFolder"))
    {
    }

    public string FileName { get; set; } = fileName;
    public string SourceFolder { get; set; } = sourceFolder;
    public string TargetFolder { get; set; } = targetFolder;
}

public sealed class FileRemove(string fileName, string targetFolder)
{
    public FileRemove(XmlElement element) : this(element.Required("file"), element.Required("targetFolder"))
    {
    }

    public string FileName { get; set; } = fileName;
    public string TargetFolder { get; set; } = targetFolder;
}

/// <summary>Descriptions call the folder of its file "targetFolder".</summary>
public sealed class FileInserts(string fileName, string key, string value, string sourceFolder)
{
    public FileInserts(XmlElement element)
        : this(element.Required("file"), element.Required("key"), element.Required("value"), element.Optional("targetFolder") ?? "")
    {
    }

    public string FileName { get; set; } = fileName;
    public string Key { get; set; } = key;
    public string Value { get; set; } = value;
    public string SourceFolder { get; set; } = sourceFolder;
}

public sealed class ReplaceText(string filePath, string oldValue, string newValue)
{
    public ReplaceText(XmlElement element) : this(element.Required("file"), element.Required("oldValue"), element.Required("newValue"))
    {
    }

    public string FilePath { get; set; } = filePath;
    public string OldValue { get; set; } = oldValue;
    public string NewValue { get; set; } = newValue;
}
