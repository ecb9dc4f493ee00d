using System.Xml;

namespace Korvo.Core.Platforms.iOS.Plists;

/// <summary>A value of a property list, in a document that the caller owns. A new one stands nowhere until it is added to something.</summary>
public abstract class PlistNode
{
    protected readonly XmlDocument m_XmlDocument;
    protected readonly XmlElement m_XmlElement;

    protected PlistNode(XmlDocument document, string name)
        : this(document, document?.CreateElement(name ?? throw new ArgumentNullException(nameof(name))))
    {
    }

    protected PlistNode(XmlDocument? document, XmlElement? element)
    {
        m_XmlDocument = document ?? throw new ArgumentNullException(nameof(document));
        m_XmlElement = element ?? throw new ArgumentNullException(nameof(element));
    }

    public static implicit operator XmlElement(PlistNode node) => node.m_XmlElement;

    public override string ToString() => m_XmlElement.OuterXml;
}

public sealed class PlistString : PlistNode
{
    public PlistString(XmlDocument document, string value) : base(document, "string") => m_XmlElement.InnerText = value;
}

public sealed class PlistArray(XmlDocument document) : PlistNode(document, "array")
{
    public void Add(PlistNode element)
    {
        ArgumentNullException.ThrowIfNull(element);
        m_XmlElement.AppendChild(element);
    }
}

public sealed class PlistDictionary : PlistNode
{
    private const string KEY = "key";

    public PlistDictionary(XmlDocument document) : base(document, "dict")
    {
    }

    /// <summary>For editing one that was read from a file.</summary>
    public PlistDictionary(XmlDocument document, XmlElement element) : base(document, element)
    {
    }

    /// <summary>A key that is there already is added a second time.</summary>
    public void Add(string key, PlistNode value)
    {
        ArgumentNullException.ThrowIfNull(key);
        ArgumentNullException.ThrowIfNull(value);
        var name = m_XmlDocument.CreateElement(KEY);
        name.InnerText = key;

        // the value first: one of another document is refused, and must leave no key behind
        m_XmlElement.AppendChild(value);
        m_XmlElement.InsertBefore(name, value);
    }

    /// <summary>Also in the dictionaries within it.</summary>
    public bool Contains(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return m_XmlElement.GetElementsByTagName(KEY).Cast<XmlNode>().Any(name => name.InnerText == key);
    }
}
