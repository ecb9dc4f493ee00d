using System.Globalization;
using System.Xml;

namespace BuildTools;

internal static class ElementExtensions
{
    public static string? Optional(this XmlElement element, string attribute) => element.GetAttributeNode(attribute)?.Value;

    public static string Required(this XmlElement element, string attribute)
        => element.Optional(attribute) ?? throw new XmlException($"<{element.Name}> needs the attribute \"{attribute}\".");

    /// <summary>0 for a text that is no whole number.</summary>
    public static int ToNumber(this string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
