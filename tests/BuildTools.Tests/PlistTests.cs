using System.Xml;
using Korvo.Core.Platforms.iOS.Plists;

namespace BuildTools;

public sealed class PlistTests
{
    [Fact]
    public void A_nested_list_joins_a_document_that_was_read()
    {
        var document = new XmlDocument();
        document.LoadXml("<plist><dict><key>Old</key><true/></dict></plist>");
        var root = new PlistDictionary(document, document["plist"]!["dict"]!);
        var type = new PlistDictionary(document);
        type.Add("Name", new PlistString(document, "Hats & <bows>"));
        var types = new PlistArray(document);
        types.Add(type);
        Assert.False(root.Contains("Name"));

        root.Add("Types", types);
        Assert.Throws<ArgumentException>(() => root.Add("Foreign", new PlistArray(new XmlDocument())));
        Assert.Equal(
            "<dict><key>Old</key><true /><key>Types</key><array><dict><key>Name</key><string>Hats &amp; &lt;bows&gt;</string></dict></array></dict>", root.ToString());
        Assert.Equal((true, false), (root.Contains("Name"), root.Contains("name")));
        Assert.Equal("document", Assert.Throws<ArgumentNullException>(() => new PlistArray(null!)).ParamName);
    }
}
