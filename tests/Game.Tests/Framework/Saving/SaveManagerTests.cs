using System.Collections;
using System.Globalization;
using KorvoStudios.SaveManagerModule.FileStorage;

namespace Game;

/// <summary>Runs of the game on one data folder: what one leaves behind, the next finds.</summary>
public sealed class SaveManagerTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("saving").FullName;

    private List<string> m_Lines = [];

    private string SignedFile => Path.Combine(m_Folder, "files", "SaveManager", "appSaveFile.ssf");

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void Plain_and_secure_values_survive_a_restart_in_another_language()
    {
        Run("de-DE", store =>
        {
            Assert.True(store.IsFirstLaunch);
            store.AddEncryptedKey("coins");
            store.AddEncryptedKey("scale");
            store.Save("coins", 12);
            store.Save("scale", 0.1f);
            store.Save("name", "Zoë");
            store.Save("isOpen", true);
            store.Save("large", 1e20f);
        });
        Run("tr-TR", store =>
        {
            Assert.False(store.IsFirstLaunch);
            Assert.Equal((12, 0.1f, "Zoë", true, 1e20f), (store.Load("coins", 0), store.Load("scale", 0f), store.Load("name", ""), store.Load("isOpen", false), store.Load("large", 0f)));
            // another kind than stored: the default from preferences
            Assert.Equal(5, store.Load("name", 5));
            store.Remove("name");
            Assert.False(store.ContainsKey("name"));
        });
    }

    [Fact]
    public void For_a_secure_value_of_another_kind_the_default_counts_and_it_is_named_once()
    {
        string[] keys = ["MusicEnabled", "LastKnownCountryCode", "count"];
        Run("en-US", store =>
        {
            Array.ForEach(keys, store.AddEncryptedKey);
            store.Save("MusicEnabled", "on");
            store.Save("LastKnownCountryCode", 4);
            store.Save("count", "12");
        });
        Run("de-DE", store =>
        {
            for (int i = 0; i < 2; i++)
                Assert.Equal((true, 0.5f, "XX", 12), (store.Load("MusicEnabled", true), store.Load("MusicEnabled", 0.5f), store.Load("LastKnownCountryCode", "XX"), store.Load("count", 0)));
        });
        Assert.Equal(["MusicEnabled", "LastKnownCountryCode"], m_Lines.Where(line => line.StartsWith("Warning")).Select(line => line.Split('"')[1]));
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("edited")]
    public void A_spoilt_file_comes_back_from_its_backup(string how)
    {
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            store.Save("coins", 12);
        });
        string text = File.ReadAllText(SignedFile);
        Assert.Contains("\"coins\":12", text);
        string spoilt = how == "damaged" ? text[..40] : text.Replace("\"coins\":12", "\"coins\":99");
        File.WriteAllText(SignedFile, spoilt);
        for (int start = 0; start < 2; start++)
            Run("en-US", store => Assert.Equal(12, store.Load("coins", 0)));
        Assert.Equal(spoilt, File.ReadAllText(SignedFile + ".damaged"));
    }

    [Fact]
    public void A_full_disk_costs_nothing_that_was_saved_before()
    {
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            store.Save("coins", 12);
        });
        File.WriteAllText(SignedFile, "{");

        // where a folder lies, no new file can be written
        Directory.CreateDirectory(SignedFile + ".new");
        for (int start = 0; start < 2; start++)
        {
            Run("en-US", store =>
            {
                store.AddEncryptedKey("coins");
                Assert.Equal(12, store.Load("coins", 0));
                store.Save("coins", 13);
            });
        }
        Directory.Delete(SignedFile + ".new");
        Run("en-US", store => Assert.Equal(12, store.Load("coins", 0)));
        Run("en-US", store => Assert.Equal(12, store.Load("coins", 0)));
    }

    [Theory]
    [InlineData(-0f)]
    [InlineData(float.NaN)]
    [InlineData(float.NegativeInfinity)]
    [InlineData(1.17549435e-38f)]
    [InlineData("")]
    [InlineData("\0 \\ \" \r\n \ufeff \ud83d")]
    [InlineData("&#65; ] } , 1e5")]
    public void No_value_spoils_the_file_in_which_it_is_kept(object value)
    {
        Run("en-US", store =>
        {
            foreach (string key in new[] { "odd", "other" })
                store.AddEncryptedKey(key);
            store.Save("other", 3);
            if (value is float number)
                store.Save("odd", number);
            else
                store.Save("odd", (string)value);
        });
        Run("en-US", store =>
        {
            Assert.Equal(value, value is float ? store.Load("odd", 7f) : store.Load("odd", "none"));
            Assert.Equal(3, store.Load("other", 0));
        });
    }

    [Fact]
    public void A_game_that_is_killed_while_a_value_becomes_secure_still_has_it()
    {
        Run("en-US", store => store.Save("coins", 12));
        string killed = Directory.CreateTempSubdirectory("killed").FullName;
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            Preferences.Save();
            foreach (string file in Directory.GetFiles(m_Folder, "*", SearchOption.AllDirectories))
            {
                string copy = Path.Combine(killed, Path.GetRelativePath(m_Folder, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        });
        using (new TestEngine(new EngineOptions { DataFolder = killed }))
            Assert.Equal(12, SaveManager.Instance.Load("coins", 0));
        Directory.Delete(killed, recursive: true);
    }

    private sealed class LateSaver : Component
    {
        protected internal override void OnQuit() => SaveManager.Instance.Save("coins", 12);
    }

    [Fact]
    public void What_another_component_saves_while_the_game_quits_is_kept()
    {
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            new SceneObject("Late").Add<LateSaver>();
        });
        Run("en-US", store => Assert.Equal(12, store.Load("coins", 0)));
    }

    [Fact]
    public void Turning_to_another_window_saves()
    {
        using var test = new TestEngine(new EngineOptions { DataFolder = m_Folder });
        SaveManager.Instance.AddEncryptedKey("coins");
        SaveManager.Instance.Save("coins", 12);
        test.Engine.SetFocus(false);
        Assert.Contains("\"coins\":12", File.ReadAllText(SignedFile));
    }

    [Theory]
    [InlineData("both edited")]
    [InlineData("backup cut off")]
    [InlineData("no backup")]
    [InlineData("identifier deleted")]
    public void Where_neither_file_nor_backup_is_true_one_is_set_aside_and_a_new_one_begun(string how)
    {
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            store.Save("coins", 12);
        });
        string text = File.ReadAllText(SignedFile), backup = Path.ChangeExtension(SignedFile, ".ssfbackup");
        if (how == "identifier deleted")
            Directory.GetFiles(m_Folder, "device*").ToList().ForEach(File.Delete);
        else
            File.WriteAllText(SignedFile, text = text.Replace("\"coins\":12", "\"coins\":99"));
        if (how == "no backup")
            File.Delete(backup);
        else if (how != "identifier deleted")
            File.WriteAllText(backup, how == "both edited" ? text : text[..40]);
        for (int i = 0; i < 2; i++)
        {
            Run("en-US", store =>
            {
                store.AddEncryptedKey("coins");
                Assert.Equal((i * 7, i == 0), (store.Load("coins", 0), m_Lines.Exists(line => line.Contains("SignedSaveFile"))));
                store.Save("coins", 7);
            });
        }
        Assert.Equal(text, File.ReadAllText(SignedFile + ".damaged"));
    }

    [Theory]
    [InlineData("appSaveFile.ssf", 12, true)]
    [InlineData("appSaveFile.ssf*", 0, true)]
    [InlineData("device*", 0, false)]
    public void A_file_that_only_cannot_be_read_now_is_neither_set_aside_nor_begun_anew(string busy, int meanwhile, bool isNewKept)
    {
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            store.Save("coins", 12);
        });
        var holders = Directory.GetFiles(m_Folder, busy, SearchOption.AllDirectories).ToList().ConvertAll(file => File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None));
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            store.AddEncryptedKey("name");
            Assert.Equal(meanwhile, store.Load("coins", 0));
            store.Save("name", "Zoë");
            holders.ForEach(holder => holder.Dispose());
        });
        Run("en-US", store =>
        {
            store.AddEncryptedKey("name");
            Assert.Equal((12, isNewKept), (store.Load("coins", 0), store.Load("name", "") == "Zoë" && store.ContainsEncryptedKey("name")));
        });
        Assert.Empty(Directory.GetFiles(m_Folder, "*.damaged", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_plain_value_moves_into_the_signed_file_as_it_is()
    {
        Run("en-US", store =>
        {
            store.Save("largest", int.MaxValue);
            store.AddEncryptedKey("largest");
            Assert.True(store.ContainsEncryptedKey("largest"));
            Assert.False(Preferences.Has("largest"));
            Assert.Equal(int.MaxValue, store.Load("largest", 0));
        });
        Run("en-US", store => Assert.Equal(int.MaxValue, store.Load("largest", 0)));
    }

    [Theory]
    [InlineData("7", 7, true, "7")]
    [InlineData("2.5", 2, true, "2.5")]
    [InlineData("\"12\"", 12, true, "12")]
    [InlineData("true", 1, true, "True")]
    [InlineData("-1", -1, false, "-1")]
    [InlineData("\"many\"", 3, true, "many")]
    [InlineData("null", 3, true, null)]
    public void The_configuration_can_force_a_value(string forced, int number, bool isOn, string? text)
    {
        using var test = new TestEngine(new EngineOptions { DataFolder = m_Folder });
        TestContent.Add("Configs/SaveManager", """{"SaveManagerOverrides":{"":1, "forced":""" + forced + "}}");
        var store = SaveManager.Instance;
        store.Save("forced", 3);
        Assert.Equal((number, isOn, text), (store.Load("forced", 0), store.Load("forced", false), store.Load("forced", "")));
        Assert.Equal(forced == "\"many\"", test.Lines.Exists(line => line.Contains("Override forced is invalid!")));
    }

    [Fact]
    public void Values_of_other_threads_are_saved_one_a_frame_and_none_is_lost_at_the_end()
    {
        Run("en-US", store =>
        {
            Task.Run(() =>
            {
                for (int i = 0; i < 5; i++)
                    store.SaveThreadSafe($"value{i}", i);
                store.SaveThreadSafe("odd", DateTime.UnixEpoch);
            }).Wait(TestContext.Current.CancellationToken);
            Engine.Current.Step();
            Assert.Equal((true, false), (store.ContainsKey("value0"), store.ContainsKey("value1")));
        });
        Run("en-US", store => Assert.Equal(4, store.Load("value4", 0)));
    }

    [Theory]
    [InlineData("{\"old\":3,\"name\":\"x\"}", true)]
    [InlineData("{\"old\":", false)]
    public void The_older_file_is_moved_once_and_a_damaged_one_is_left_alone(string content, bool isMoved)
    {
        string older = Path.ChangeExtension(SignedFile, ".ksesf");
        Directory.CreateDirectory(Path.GetDirectoryName(older)!);
        File.WriteAllText(older, content);
        Run("en-US", store => Assert.Equal(isMoved ? 3 : 0, store.Load("old", 0)));
        Assert.Equal(!isMoved, File.Exists(older));
    }

    [Fact]
    public void Files_that_players_have_today_can_be_read_for_ever()
    {
        using var test = new TestEngine(new EngineOptions { DataFolder = m_Folder });
        SafeFile.Write(SignedFile, """
            {"Signature":"eWSdk6hM9ZQfDDG9UJ6aJ9QILTzd463FcIt+G1NzZ08=", "Signed":{"Version":2, "Data":{"f":0.10000000149011612, "b":2, "a":"x"}}}
            """);
        var file = new SignedSaveFile(SignedFile, "salt");
        file.Load();
        Assert.Equal((true, "x", 2, 0.1f), (file.IsTrusted, file.Load("a", ""), file.Load("b", 0), file.Load("f", 0f)));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    [InlineData(false, 2)]
    public void A_value_that_becomes_secure_while_the_file_is_of_no_use_is_the_newest_ever_after(bool isDiskFull, int newest)
    {
        Run("en-US", store => store.Save("coins", 1));
        File.Delete(Path.ChangeExtension(SignedFile, ".ssfbackup"));
        File.WriteAllText(SignedFile, File.ReadAllText(SignedFile).Replace("\"Version\":2", "\"Version\":3"));
        if (isDiskFull)
        {
            File.Delete(SignedFile);
            Directory.CreateDirectory(SignedFile);
        }
        Run("en-US", store =>
        {
            store.AddEncryptedKey("coins");
            Assert.Equal(1, store.Load("coins", 0));
            if (newest != 1)
                store.Save("coins", newest);
        });
        if (isDiskFull)
            Directory.Delete(SignedFile);
        for (int start = 0; start < 2; start++)
        {
            Run("en-US", store =>
            {
                store.AddEncryptedKey("coins");
                Assert.Equal((newest, false), (store.Load("coins", 0), Preferences.Has("coins")));
            });
        }
    }

    [Fact]
    public void What_is_saved_while_the_scenes_are_destroyed_is_kept()
    {
        Run("en-US", store =>
        {
            store.AddEncryptedKey("Secure");
            new SceneObject("Plain").Add<LastWord>();
            new SceneObject("Secure").Add<LastWord>().Owner.KeepAcrossScenes();
        });
        Run("en-US", store => Assert.Equal((7, 7, true), (store.Load("Plain", 0), store.Load("Secure", 0), store.ContainsEncryptedKey("Secure"))));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_file_of_the_first_format_is_renewed_only_with_a_true_digest(bool isTrue)
    {
        using var test = new TestEngine(new EngineOptions { DataFolder = m_Folder });
        var content = new Hashtable { ["Signed"] = new Hashtable { ["Data"] = new Hashtable { ["f"] = 0.5 }, ["Version"] = 1 } };
        byte[] signature = new SignedSaveFile(SignedFile).ComputeSignature(content, ["salt"]);
        content["Signature"] = Convert.ToBase64String(isTrue ? signature : new byte[32]);
        SignedSaveFile.WriteContentToFile(SignedFile, content);

        var file = new SignedSaveFile(SignedFile, "salt");
        if (isTrue)
            file.Load();
        else
            Assert.Throws<KorvoStudios.SaveManagerModule.InvalidSignatureException>(file.Load);
        Assert.Equal(isTrue ? 2 : 1, SignedSaveFile.GetVersion(SignedSaveFile.ReadContentFromFile(SignedFile)));
    }

    private void Run(string culture, Action<SaveManager> play)
    {
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        try
        {
            using var test = new TestEngine(new EngineOptions { DataFolder = m_Folder });
            m_Lines = test.Lines;
            play(SaveManager.Instance);
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    private sealed class LastWord : Component
    {
        protected internal override void OnDestroy() => SaveManager.Instance.Save(Name, 7);
    }
}
