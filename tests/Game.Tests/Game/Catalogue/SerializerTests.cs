using System.Text;

namespace Game;

public sealed class SerializerTests : IDisposable
{
    private readonly TestEngine m_Test = new();
    private readonly AssetSerializer m_Serializer = new();

    private static SceneState State => new()
    {
        AssetDataList =
        [
            new() { dlcPackEnumIndex = 3, subCategoryEnumIndex = 9, assetIndex = 12, textBubbleText = "おたんじょうび おめでとう", worldPosition = new(1.5f, -2f, -15f) },
            new() { localScale = new(0.1f, 2f, 1f), eulerAngles = new(0f, 0f, 359.9f) },
        ],
    };

    private string StateFile => m_Serializer.fileDirectory + "stage";

    public void Dispose() => m_Test.Dispose();

    [Fact]
    public void A_stage_comes_back_unchanged_also_from_another_version()
    {
        Assert.Null(m_Serializer.DeSerializeObject<SceneState>("stage"));
        m_Serializer.SerializeObject("stage", State);
        Assert.Equivalent(State, m_Serializer.DeSerializeObject<SceneState>("stage"), strict: true);

        Replace($"Version={DeviceInfo.Version}", "Version=0.9");
        Assert.Equivalent(State, m_Serializer.DeSerializeObject<SceneState>("stage"), strict: true);
    }

    [Fact]
    public void Lists_and_bare_values_come_back_as_the_type_that_is_asked_for()
    {
        Check(State.AssetDataList);
        Check(new[] { new List<string?> { "a", null }, [] });
        Check(new[] { true, false });
        Check(long.MinValue);
        Check(Math.PI);
        Assert.Throws<InvalidDataException>(() => m_Serializer.DeSerializeObject<List<AssetData>>("stage"));

        void Check<T>(T value)
        {
            m_Serializer.SerializeObject("stage", value);
            Assert.Equivalent(value, m_Serializer.DeSerializeObject<T>("stage"), strict: true);
        }
    }

    [Theory]
    [InlineData("MLOB", "PK\u0003\u0004")]
    [InlineData("Game.AssetData", "Game.GameStart")]
    [InlineData("Game.SceneState", "System.IO.File!")]
    [InlineData("assetIndex\u0001", "assetIndex\u0002")]
    [InlineData("AssetDataList\u0004\u0002\0\0\0", "AssetDataList\u0004\u0002\0\0\u007f")]
    public void A_changed_file_is_refused(string was, string becomes)
    {
        m_Serializer.SerializeObject("stage", State);
        Replace(was, becomes);
        Assert.Throws<InvalidDataException>(() => m_Serializer.DeSerializeObject<SceneState>("stage"));
    }

    [Fact]
    public void Cut_off_bottomless_and_misplaced_files_are_refused()
    {
        m_Serializer.SerializeObject("stage", State);
        Assert.Throws<InvalidDataException>(() => m_Serializer.DeSerializeObject<AssetData>("stage"));
        Assert.Throws<ArgumentException>(() => m_Serializer.SerializeObject("../SceneState2/stage", State));

        byte[] whole = File.ReadAllBytes(StateFile);
        var formatter = new ObjectFormatter(m_Serializer.surrogateSelector);
        for (int length = 0; length < whole.Length; length += 7)
            Assert.Throws<InvalidDataException>(() => formatter.Deserialize(whole[..length]));

        byte[] listOfOne = [4, 1, 0, 0, 0];
        Assert.Throws<InvalidDataException>(() => formatter.Deserialize([.. whole[..5], .. Enumerable.Repeat(listOfOne, 100_000).SelectMany(b => b), 0]));
    }

    private void Replace(string was, string becomes)
    {
        string text = File.ReadAllText(StateFile, Encoding.Latin1);
        Assert.Contains(was, text, StringComparison.Ordinal);
        File.WriteAllText(StateFile, text.Replace(was, becomes, StringComparison.Ordinal), Encoding.Latin1);
    }
}
