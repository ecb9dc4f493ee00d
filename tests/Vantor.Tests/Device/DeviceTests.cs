namespace Vantor;

public class DeviceTests
{
    [Fact]
    public void The_identifier_is_made_once_for_a_data_folder()
    {
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName;
        string Start()
        {
            using var test = new TestEngine(new EngineOptions { DataFolder = folder });
            Preferences.DeleteAll();
            return DeviceInfo.Identifier;
        }

        string first = Start();
        Assert.Matches("^[0-9a-f]{32}$", first);
        Assert.Equal(first, Start());
        File.WriteAllText(Path.Combine(folder, "device"), "");
        Assert.Equal(first, Start());
        File.Delete(Path.Combine(folder, "device.backup"));
        Assert.Equal(first, Start());
        foreach (string copy in Directory.GetFiles(folder, "device*"))
            File.Delete(copy);
        Assert.NotEqual(first, Start());
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Only_a_system_that_soon_says_so_has_no_browser_and_no_frame_waits_for_it()
    {
        if (!OperatingSystem.IsLinux())
        {
            Assert.Skip("Only there can the opener be replaced.");
            return;
        }
        string folder = Directory.CreateTempSubdirectory("vantor-test-").FullName, program = Path.Combine(folder, "xdg-open"), asked = Path.Combine(folder, "asked");
        string path = Environment.GetEnvironmentVariable("PATH")!;
        File.WriteAllText(program, $"""
            #!/bin/sh
            echo "$*" >> '{asked}'
            case "$1" in */none) exit 3 ;; */soon) sleep 0.1; exit 3 ;; */hangs) sleep 3; exit 3 ;; esac
            """);
        File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Environment.SetEnvironmentVariable("PATH", $"{folder}:{path}");
        using (var test = new TestEngine())
        {
            string[] pages = ["none", "soon", "hangs", "$(exit)'%22;exit/opens"];
            var answers = new List<string>();

            // on a busy machine the opener may say it too late: then it is asked again
            test.StepUntil(() =>
            {
                File.Delete(asked);
                answers.Clear();
                foreach (string page in pages)
                    Assert.True(Browser.Open("http://127.0.0.1/" + page, isOpened => answers.Add($"{page} {isOpened}")));
                Assert.Empty(answers);
                test.StepUntil(() => answers.Count == pages.Length && File.Exists(asked) && File.ReadAllLines(asked).Length == pages.Length);
                return !answers.Contains("none True") && !answers.Contains("soon True");
            });
            Assert.Equal(["$(exit)'%22;exit/opens True", "hangs True", "none False", "soon False"], answers.Order(StringComparer.Ordinal));
            Assert.Equal(pages.Select(page => "http://127.0.0.1/" + page).Order(StringComparer.Ordinal), File.ReadAllLines(asked).Order(StringComparer.Ordinal));
        }
        Environment.SetEnvironmentVariable("PATH", path);
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("https://example.org/a?b=c&d=e", "https://example.org/a?b=c&d=e")]
    [InlineData(" HTTP://example.org ", "http://example.org/")]
    [InlineData("https://example.org/$(reboot) \"x\"", "https://example.org/$(reboot)%20%22x%22")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("mailto:someone@example.org", null)]
    [InlineData("/usr/bin/true", null)]
    [InlineData("--version", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData("https://", null)]
    [InlineData("", null)]
    [InlineData(null, null)]
    public void Only_web_addresses_are_opened(string? address, string? expected)
    {
        using var test = new TestEngine();
        string? opened = null;
        Browser.Opener = a => { opened = a; return true; };
        Assert.Equal(expected is not null, Browser.Open(address));
        Assert.Equal(expected, opened);
    }

    [Fact]
    public void Without_its_content_the_game_opens_no_window()
    {
        var options = new EngineOptions { Window = true, ContentFolder = Path.Combine(AppContext.BaseDirectory, "nowhere") };
        Assert.Contains("\"content\" is missing", Assert.Throws<StartException>(() => new Engine(options)).Message, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("", "de_DE.UTF-8", "de-DE")]
    [InlineData("fr_BE@euro", "de_DE", "fr-BE")]
    [InlineData("C.UTF-8", "de_DE", null)]
    [InlineData(null, null, null)]
    public void An_empty_language_setting_leaves_the_word_to_the_next(string? all, string? usual, string? language)
        => Assert.Equal(language, DeviceInfo.LanguageOfEnvironment(name => name == "LC_ALL" ? all : name == "LANG" ? usual : null));

    [Fact]
    public void Facts_are_plausible()
    {
        using var test = new TestEngine();
        Assert.InRange(DeviceInfo.MemoryMegabytes, 100, 100_000_000);
        Assert.InRange(DeviceInfo.FreeDiskBytes, 1, DeviceInfo.TotalDiskBytes);
        Assert.InRange(DeviceInfo.BatteryLevel, -1f, 1f);
        Assert.DoesNotContain(Environment.MachineName, DeviceInfo.Name + DeviceInfo.Model);
    }
}
