using System.Globalization;
using System.Text;

namespace Vantor;

public sealed class PreferenceTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;

    private string FilePath => Path.Combine(m_Folder, "preferences.json");

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void Values_and_their_kinds_come_back_after_a_restart_under_another_language()
    {
        CultureInfo.CurrentCulture = new("de-DE");
        using (Open())
        {
            Preferences.SetInt("level", -7);
            Preferences.SetFloat("volume", 0.25f);
            Preferences.SetFloat("odd", float.NaN);
            Preferences.SetText("name", "Zoë \"星\" \n \ud83d");
            Preferences.SetText("gone", "x");
            Preferences.Delete("gone");
        }
        CultureInfo.CurrentCulture = new("ar-EG");
        using var _ = Open();

        Assert.Equal(-7, Preferences.GetInt("level"));
        Assert.Equal(0.25f, Preferences.GetFloat("volume"));
        Assert.Equal(float.NaN, Preferences.GetFloat("odd"));
        Assert.StartsWith("Zoë \"星\" \n ", Preferences.GetText("name"));
        Assert.Equal(PreferenceKind.Float, Preferences.KindOf("volume"));
        Assert.Equal(5, Preferences.GetInt("volume", 5));
        Assert.False(Preferences.Has("gone"));
        Preferences.DeleteAll();
        Assert.Equal(PreferenceKind.None, Preferences.KindOf("level"));
    }

    [Fact]
    public void A_program_that_is_killed_has_kept_what_was_set_a_moment_before()
    {
        using var test = Open();
        Preferences.SetInt("stars", 3);
        test.Run(1.0);
        WaitFor(() => Kept("stars") is 3);

        Preferences.SetInt("stars", 4);
        test.Engine.SetFocus(false);
        WaitFor(() => Kept("stars") is 4);

        Preferences.SetInt("stars", 5);
        test.Engine.SetPaused(true);
        Assert.Equal(5, Kept("stars"));

        Preferences.SetInt("stars", 6);
        Assert.True(Preferences.Save());
        Assert.Equal(6, Kept("stars"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"Int\":{\"stars\":3")]
    [InlineData("{\"Int\":{\"stars\":\"many\"},\"Float\":{},\"Text\":{}}")]
    [InlineData("[]")]
    public void A_damaged_file_is_set_aside_and_never_written_over(string content)
    {
        for (int round = 0; round < 2; round++)
        {
            File.WriteAllText(FilePath, content);
            using var test = Open();
            Assert.False(Preferences.Has("stars"));
            Assert.Contains(test.Lines, line => line.Contains("start afresh"));
            Preferences.SetInt("stars", 1);
        }
        Assert.Equal(1, Kept("stars"));
        Assert.Equal(content, File.ReadAllText(FilePath + ".damaged"));
        Assert.Equal(content, File.ReadAllText(FilePath + ".damaged-2"));
    }

    [Theory]
    [InlineData("utf-8")]
    [InlineData("utf-16")]
    public void A_file_that_was_written_by_hand_may_begin_with_a_byte_order_mark(string encoding)
    {
        File.WriteAllText(FilePath, """{"Int": {}, "Float": {}, "Text": {"name": "Zoë"}}""", Encoding.GetEncoding(encoding));
        using var _ = Open();
        Assert.Equal("Zoë", Preferences.GetText("name"));
    }

    [Fact]
    public void A_damaged_file_costs_no_more_than_the_last_day()
    {
        for (int day = 1; day <= 3; day++)
        {
            using var _ = Open();
            Preferences.SetInt("stars", day);
        }
        File.WriteAllText(FilePath, "{\"Int\":{");
        using (Open())
            Assert.Equal(2, Preferences.GetInt("stars"));
        Assert.Equal(2, Kept("stars"));
    }

    [Theory]
    [InlineData("{\"Int\":{")]
    [InlineData(null)]
    public void What_the_backup_has_outlasts_a_full_disk(string? content)
    {
        for (int day = 1; day <= 2; day++)
        {
            using var _ = Open();
            Preferences.SetInt("stars", day);
        }
        File.Delete(FilePath);
        if (content is not null)
            File.WriteAllText(FilePath, content);
        Directory.CreateDirectory(FilePath + ".new");
        for (int start = 1; start <= 2; start++)
        {
            using var _ = Open();
            Assert.Equal(1, Preferences.GetInt("stars"));
            Assert.False(Preferences.Save());
            Assert.Equal(content is not null, File.Exists(FilePath));
        }
        Directory.Delete(FilePath + ".new");
        using (Open())
            Assert.Equal(1, Preferences.GetInt("stars"));
        Assert.Equal(1, Kept("stars"));
        Assert.Equal(content is not null, File.Exists(FilePath + ".damaged"));
    }

    [Fact]
    public void A_file_that_another_program_holds_for_a_moment_is_waited_for()
    {
        for (int day = 1; day <= 2; day++)
        {
            using var _ = Open();
            Preferences.SetInt("stars", day);
        }
        var scanner = File.Open(FilePath, FileMode.Open, FileAccess.Read, FileShare.None);
        var release = new Thread(() => { Thread.Sleep(300); scanner.Dispose(); });
        release.Start();
        using (Open())
            Assert.Equal(2, Preferences.GetInt("stars"));
        release.Join();
        Assert.False(File.Exists(FilePath + ".damaged"));
    }

    [Fact]
    public void A_disk_that_refuses_is_asked_again()
    {
        using var test = Open();
        Directory.CreateDirectory(FilePath + ".new");
        Preferences.SetInt("stars", 3);
        Assert.False(Preferences.Save());
        test.Run(3.0);
        Assert.Single(test.Lines, line => line.Contains("cannot be written"));

        Directory.Delete(FilePath + ".new");
        test.Run(1.0);
        WaitFor(() => Kept("stars") is 3);
    }

    private TestEngine Open() => new(new EngineOptions { DataFolder = m_Folder });

    /// <summary>What another program would find on the disk now.</summary>
    private object? Kept(string key) => new PreferenceFile(FilePath)[key];

    private static void WaitFor(Func<bool> condition)
        => Assert.True(SpinWait.SpinUntil(() => { Thread.Sleep(5); return condition(); }, TimeSpan.FromSeconds(20)));
}
