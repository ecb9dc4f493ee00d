using System.Xml;

namespace BuildTools;

public sealed class PluginTests : IDisposable
{
    private const string DESCRIPTION = """
        <plugin>
          <platform name="iOS"><activity name="Apple"/><permission name="APPLE"/></platform>
          <platform name="Android">
            <activity name="Plain"/>
            <group><activity name="Themed" android:theme="dark"/></group>
            <service name="Sync" android:exported="false"/>
            <append_to_manifest source="part.xml"/><append_to_manifest source="empty.xml"/><append_to_manifest source="lost.xml"/>
            <insert_into_vantor_player_activity insertTag="onCreate" source="create.txt"/>
            <meta_data name="a" value="1">unused</meta_data><meta_data name="b">2</meta_data>
            <provider name="Files" authorities="org.example.files"/>
            <copy_file file="c" sourceFolder="cs" targetFolder="ct"/>
            <move_file file="m" sourceFolder="ms" targetFolder="mt"/>
            <remove_file file="r" targetFolder="rt"/>
            <file_inserts file="i" key="k" value="v" targetFolder="it"/>
            <permission name="STORAGE" maxSdkVersion="28"/>
            <custom-permission name="OWN" label="Own" protectionLevel="signature" node="merge"/>
            <mavenurl name="https://packages.invalid"/>
            <dependence name="org.example:pets" version=":1.2"/><dependence name="org.example:hats" version=":3" configuration="implementation"/>
            <compile_file name="pets-1.2.aar"/>
            <replace_text file="t" oldValue="old" newValue="new"/>
            <target_sdk_version value="34"/><target_sdk_version value="newest"/>
            <receiver name="Last"><intent-filter action-name="BOOT" action-permission="WAKE"/><intent-filter action-name="TICK"/></receiver>
            <receiver name="Second" priority="5"/><receiver name="First" priority="high"/>
            <library name="pets" sourceFolder="libs" jarPath="pets.jar"/><library name="hats.ZIP" sourceFolder="libs"/>
            <property key="small" value="true"/>
            <intent-filter><action android:name="VIEW"/></intent-filter>
          </platform>
          <platform name="GooglePlay"><feature name="camera" required="false"/><feature name="radio" required="true" debug="yes"/></platform>
        </plugin>
        """;

    private readonly string m_Folder = Directory.CreateTempSubdirectory("plugin").FullName;
    private readonly Engine m_Engine = new(new EngineOptions { ConsoleLevel = LogLevel.Error + 1 });

    public void Dispose()
    {
        m_Engine.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    private Plugin Describe(string xml, Func<XmlNode, bool>? predicate = null)
    {
        SafeFile.Write(Path.Combine(m_Folder, "pets.plugin"), xml);
        return new Plugin(Path.Combine(m_Folder, "pets.plugin"), predicate);
    }

    [Fact]
    public void Every_kind_of_element_is_read_for_android_alone()
    {
        string android = Path.Combine(m_Folder, "Android");
        SafeFile.Write(Path.Combine(android, "part.xml"), "<queries/>");
        SafeFile.Write(Path.Combine(android, "empty.xml"), "");
        var errors = new List<string>();
        Log.Written += line => errors.Add(line.Text);
        var plugin = Describe(DESCRIPTION, node => node.Attributes?["debug"] == null);
        plugin.Load();

        Assert.Equal(["Plain ", "Themed [android:theme, dark]"], plugin.Activities.Select(a => $"{a.Name} {a.Attributes?.Single()}"));
        Assert.Equal("false", plugin.Services.Single().Attributes!["android:exported"]);
        Assert.Equal(["<queries/>"], plugin.AppendsToManifest);
        Assert.Equal(["Couldn't append the following file to the Android manifest: " + Path.Combine(android, "lost.xml")], errors);
        Assert.Equal(("create.txt", "true"), (plugin.InsertsIntoVantorPlayerActivity["onCreate"], plugin.Properties["small"]));
        Assert.Equal(["a1", "b2"], plugin.MetaDatas.Select(m => m.Name + m.DataValue));
        Assert.Equivalent(new { Name = "Files", Authorities = "org.example.files" }, plugin.Providers.Single());
        Assert.Equivalent(new { FileName = "c", SourceFolder = "cs", TargetFolder = "ct" }, plugin.FileCopies.Single());
        Assert.Equivalent(new { FileName = "m", SourceFolder = "ms", TargetFolder = "mt" }, plugin.FileMoves.Single());
        Assert.Equivalent(new { FileName = "r", TargetFolder = "rt" }, plugin.FileRemoves.Single());
        Assert.Equivalent(new { FileName = "i", Key = "k", Value = "v", SourceFolder = "it" }, plugin.FileInserts.Single());
        Assert.Equivalent(new ManifestPermission("STORAGE") { MaxSdkVersion = "28" }, plugin.ManifestPermissions.Single());
        Assert.Equivalent(new { Name = "OWN", Label = "Own", ProtectionLevel = "signature", Node = "merge" }, plugin.CustomManifestPermissions.Single());
        Assert.Equal("url 'https://packages.invalid'", $"{plugin.ManifestRepositories.Single()}");
        Assert.Equal("api 'org.example:pets:1.2', implementation 'org.example:hats:3'", string.Join(", ", plugin.ManifestDependencies));
        Assert.Equal("compile(name: 'pets-1.2', ext:'aar')", $"{plugin.CompileFileDependencies.Single()}");
        Assert.Equivalent(new { FilePath = "t", OldValue = "old", NewValue = "new" }, plugin.ReplaceTexts.Single());
        Assert.Equal([34, 0], plugin.TargetSdkVersions.Select(version => version.Value));
        Assert.Equal(["First", "Second", "Last"], plugin.Receivers.Order().Select(receiver => receiver.Name));
        Assert.Equal(new() { ["BOOT"] = "WAKE", ["TICK"] = null }, plugin.Receivers[0].IntentFilterActions);
        string libraries = Path.Combine(android, "libs", ".library");
        Assert.Equal([(Path.Combine(libraries, "pets.zip"), "pets.jar"), (Path.Combine(libraries, "hats.ZIP"), null)], plugin.Libraries.Select(l => (l.PathName, l.JarPath)));
        Assert.Equivalent(new { Name = "camera", IsRequired = "false" }, plugin.Features.Single());
        Assert.Equal("VIEW", plugin.IntentFilters.Single()["action"]!.GetAttribute("name", "http://schemas.android.com/apk/res/android"));
    }

    [Fact]
    public void A_refused_plugin_gives_nothing()
    {
        var plugin = Describe(DESCRIPTION, node => node.Name != "plugin");
        plugin.Load();
        Assert.Empty(plugin.Activities);
    }

    [Theory]
    [InlineData("""<provider name="Files"/>""", typeof(XmlException), 1)]
    [InlineData("""<property key="a" value="1"/><property key="a" value="2"/>""", typeof(ArgumentException), 1)]
    [InlineData("<open>", typeof(XmlException), 0)]
    public void A_faulty_description_fails_and_keeps_what_came_before(string fault, Type error, int activities)
    {
        var plugin = Describe($"""<plugin><platform name="Android">{fault}<activity name="Plain"/></platform></plugin>""");
        Assert.Throws(error, plugin.Load);
        Assert.Equal(activities, plugin.Activities.Count);
    }
}
