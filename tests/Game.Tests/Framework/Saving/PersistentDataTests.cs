namespace Game;

public sealed class PersistentDataTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("names").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void An_installation_gets_its_name_once()
    {
        var (first, isNew) = Load(_ => { });
        Assert.True(Guid.TryParseExact(first, "D", out var _) && isNew);
        Assert.Equal((first, false), Load(_ => { }));
    }

    [Fact]
    public void A_name_from_the_signed_file_becomes_a_plain_value()
    {
        Assert.Equal(("old", false), Load(store =>
        {
            store.AddEncryptedKey("KORVO_UNIQUE_USER_ID");
            store.Save("KORVO_UNIQUE_USER_ID", "old");
        }));
        Assert.Equal(("old", false), Load(store => Assert.False(store.ContainsEncryptedKey("KORVO_UNIQUE_USER_ID"))));
    }

    [Theory]
    [InlineData("""{"KorvoID":"profile"}""", false)]
    [InlineData("{}", true)]
    [InlineData("[1", true)]
    public void A_name_from_the_profile_is_taken_over(string profile, bool isNew)
    {
        var (name, isMade) = Load(store => store.Save("KorvoNetwork", profile));
        Assert.Equal((isNew, isNew), (isMade, name != "profile"));
    }

    private (string Name, bool IsNew) Load(Action<SaveManager> before)
    {
        using var engine = new TestEngine(new EngineOptions { DataFolder = m_Folder });
        before(SaveManager.Instance);
        bool isLoaded = false;
        PersistentData.LoadData(() => isLoaded = true);
        Assert.True(isLoaded);
        return (PersistentData.PrivateId, PersistentData.NewPrivateId);
    }
}
