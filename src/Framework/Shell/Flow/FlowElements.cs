/*
 * Typed reads of XML attributes, built on Text, which treats a missing and an empty one alike. A
 * FormatException from here makes FlowManager.Load give up the whole description.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Framework;

/// <summary>Attributes of the flow description. What is absent or empty takes the default; what can't be read throws.</summary>
internal static class FlowElements
{
    public static string Text(this XElement element, string attribute, string defaultValue = "")
        => (string?)element.Attribute(attribute) is { Length: > 0 } text ? text : defaultValue;

    public static string Key(this XElement element)
        => element.Text("key") is { Length: > 0 } key ? key : throw new FormatException($"{element} needs a key.");

    public static bool Bool(this XElement element, string attribute, bool defaultValue)
        => element.Text(attribute) is { Length: > 0 } text ? bool.Parse(text) : defaultValue;

    /// <summary>
    /// The invariant culture reads "0.5" as one half even on a device whose language writes a
    /// decimal comma.
    /// </summary>
    public static float Float(this XElement element, string attribute, float defaultValue)
        => element.Text(attribute) is { Length: > 0 } text ? float.Parse(text, NumberStyles.Any, CultureInfo.InvariantCulture) : defaultValue;
}
