/*
 * Tests how version texts are compared and parsed, and how a module's metadata is looked up by
 * name. An underscore means two things here: the comparison treats it like a point, while the
 * parser drops what stands before it.
 */
using Korvo.Core.Metadata;

namespace Game;

public class MetadataTests
{
    /// <summary>
    /// Missing parts count as zero, so 1.0 equals 1.0.0.0. Parts that aren't numbers make the
    /// versions equal and log one line for the pair.
    /// </summary>
    [Theory]
    [InlineData("1.2.10", "1.2.9", 1)]
    [InlineData("1.9", "1.10", -1)]
    [InlineData("1.0", "1.0.0.0", 0)]
    [InlineData("1.2_3", "1.2.3", 0)]
    [InlineData("1.a", "1.b", 0)]
    public void Versions_compare_by_their_numbers(string a, string b, int order)
    {
        using var engine = new TestEngine();
        Assert.Equal(order, ModuleUtility.CompareVersion(a, b));
        Assert.Equal(a.Contains('a') ? 1 : 0, engine.Lines.Count);
    }

    /// <summary>
    /// "2_3" leaves 3, which is filled up to 3.0. Texts that can't be read give 0.0.
    /// </summary>
    [Theory]
    [InlineData("1.0.4", "1.0.4")]
    [InlineData("1.0.4-dev", "1.0.4-dev")]
    [InlineData("2_1.0.4", "1.0.4")]
    [InlineData("2_3", "3.0")]
    [InlineData("5", "0.0")]
    [InlineData("1.0.4-", "0.0")]
    public void A_version_is_read_from_its_file(string text, string version) => Assert.Equal(version, SerializableVersion.Parse(text).ToString());

    [Fact]
    public void A_module_is_found_whatever_the_case()
    {
        using var game = new TestGame();
        var metadata = ProjectMetadata.Instance!;
        Assert.NotNull(metadata.GetModuleMetadata("AgeGate"));
        // 0.0 is what an unreadable version turns into, so this shows that the versions of the
        // game's modules were read.
        Assert.DoesNotContain(metadata.ModulesMetadata, module => module.Version.Value == "0.0");
        metadata.ModulesMetadata = [new ModuleMetadata("SaveManager", new SerializableVersion(new Version(3, 1)))];
        Assert.Equal("3.1", metadata.GetModuleMetadata("savemanager")!.Version.Value);
        Assert.Null(metadata.GetModuleMetadata("other"));
    }
}
