/*
 * Starts the built game on virtual screens and judges it from outside: by the share of pixels of a
 * colour, its exit code, its complaints, its log and the files it leaves. Most tests create the
 * screen first, then the game on its display, and then find the window, whose corner is added to
 * the picture's coordinates. Some preload a small C library or hide system libraries to imitate a
 * troubled machine. Because the game runs in its own process, effects are awaited with WaitFor
 * before the next step relies on them.
 */
using System.Text;

namespace Window;

public class WindowTests
{
    [Fact]
    public void The_game_shows_itself_follows_the_mouse_and_ends_in_good_order()
    {
        using var screen = new VirtualScreen(900, 1100);
        using var game = new GameProcess(screen.Display, "--gallery", "--size", "768x1024");
        var (left, top) = screen.FindWindow();

        // the kitten sits in the middle, the right side is free
        game.WaitFor(() => Orange(300) > 0.2, "the picture never came");
        // The area to which the kitten is dragged must be empty beforehand, or finding orange
        // there later would prove nothing.
        Assert.True(Orange(600) < 0.01);

        screen.Do($"mousemove {left + 384} {top + 462} mousedown 1");
        // The pause leaves the game time to see the press at the old place before the pointer
        // moves on.
        Thread.Sleep(200);
        screen.Do($"mousemove {left + 684} {top + 462} mouseup 1");
        game.WaitFor(() => Orange(600) > 0.2 && Orange(300) < 0.01, "the kitten doesn't follow the mouse");

        // half as large, with bars at both sides
        screen.Do("search --name Mirelle windowsize 768 512");
        // A picture of 3 to 4 in a window of 768 by 512 is 384 wide, which leaves bars of 192. The
        // kitten's area at 600, 400 is thus found at 192 + 300 = 492 and 200, with both sides
        // halved to 80 by 60.
        game.WaitFor(() => Orange(492, 200, 80, 60) > 0.2, "the picture doesn't follow the window");
        // The same sum gives the mouse its places: 684 becomes 192 + 342 = 534, the middle stays
        // at 192 + 192 = 384, and the height 462 becomes 231.
        screen.Do($"mousemove {left + 534} {top + 231} mousedown 1");
        Thread.Sleep(200);
        screen.Do($"mousemove {left + 384} {top + 231} mouseup 1");
        game.WaitFor(() => Orange(342, 200, 80, 60) > 0.2, "the mouse doesn't follow the window");

        game.AskToEnd();
        Assert.Equal(0, game.WaitForExit());
        Assert.DoesNotContain("Error [", game.Complaints, StringComparison.Ordinal);

        // Coordinates count from the window's corner, not the screen's. The bounds take in a range
        // of orange, so shading within the fur doesn't matter, and the result is a share of the
        // area from 0 to 1.
        double Orange(int x, int y = 400, int width = 160, int height = 120) => screen.Share(left + x, top + y, width, height, (red, green, blue) => red > 200 && green is > 120 and < 190 && blue < 90);
    }

    [Fact]
    public void After_a_sleep_in_which_the_graphics_card_forgot_everything_the_picture_is_whole()
    {
        using var screen = new VirtualScreen(900, 1100);
        var laptop = Directory.CreateTempSubdirectory("laptop-");
        string sleep = Path.Combine(laptop.FullName, "sleep");
        // LD_PRELOAD makes the loader take the built library before the others, and SLEEP tells it
        // the path of the file through which the test gives its signal.
        var environment = new Dictionary<string, string> { ["LD_PRELOAD"] = StandIn.Build("sleep.c", laptop.FullName), ["SLEEP"] = sleep };
        using var game = new GameProcess(screen.Display, environment, "--gallery", "--opengl", "--size", "768x1024");
        var (left, top) = screen.FindWindow();
        game.WaitFor(() => Orange(300) > 0.2, "the picture never came");

        // Creating the file asks for the sleep, and its disappearance is the answer. The drag must
        // come after that, so that the picture checked is one drawn after the sleep.
        File.WriteAllText(sleep, "");
        game.WaitFor(() => !File.Exists(sleep), "it never slept");
        screen.Do($"mousemove {left + 384} {top + 462} mousedown 1");
        Thread.Sleep(200);
        screen.Do($"mousemove {left + 684} {top + 462} mouseup 1");
        game.WaitFor(() => Orange(600) > 0.2 && Orange(300) < 0.01, "the kitten is lost");
        laptop.Delete(recursive: true);

        double Orange(int x) => screen.Share(left + x, top + 400, 160, 120, (red, green, blue) => red > 200 && green is > 120 and < 190 && blue < 90);
    }

    [Fact]
    public void A_network_that_is_unplugged_does_not_end_the_game()
    {
        using var screen = new VirtualScreen(900, 1100);
        var laptop = Directory.CreateTempSubdirectory("laptop-");
        string plug = Path.Combine(laptop.FullName, "plug");
        var environment = new Dictionary<string, string> { ["LD_PRELOAD"] = StandIn.Build("unplugged.c", laptop.FullName), ["PLUG"] = plug };
        using var game = new GameProcess(screen.Display, environment, "--size", "384x512", "doll://pack/1");
        // The complaint about the link shows that the game is running; only then is the plug
        // pulled.
        game.WaitFor(() => game.Complaints.Contains("doll://pack/1"), "the game never ran");

        File.WriteAllText(plug, "");
        // When the file is gone, the signal has been taken. A clean end afterwards shows that the
        // game outlived it.
        game.WaitFor(() => !File.Exists(plug), "the game doesn't look at its network");
        game.AskToEnd();
        Assert.Equal(0, game.WaitForExit());
        laptop.Delete(recursive: true);
    }

    [Fact]
    public void The_players_language_is_known_before_SDL_changes_the_locale_for_a_moment()
    {
        using var screen = new VirtualScreen(900, 1100);
        var machine = Directory.CreateTempSubdirectory("machine-");
        using var game = new GameProcess(screen.Display, new Dictionary<string, string> { ["LD_PRELOAD"] = StandIn.Build("locale-race.c", machine.FullName) }, "--size", "384x512", "doll://pack/1");
        // What is checked is that the game gets as far as its complaint about the link with the
        // preloaded library in place.
        game.WaitFor(() => game.Complaints.Contains("doll://pack/1"), "the game never ran");
        machine.Delete(recursive: true);
    }

    [Fact]
    public void The_first_press_counts_after_the_window_was_away_and_the_button_was_let_go_meanwhile()
    {
        using var screen = new VirtualScreen(900, 1100);
        using var game = new GameProcess(screen.Display, "--gallery", "toolbox", "--size", "768x1024");
        var (left, top) = screen.FindWindow();
        game.WaitFor(() => Green() > 0.5, "the polygon never came");

        // The button goes down over the window and comes up while the window is unmapped, so the
        // release happens out of the game's sight. A game that still believed the button held
        // would miss the next press.
        screen.Do($"mousemove {left + 100} {top + 700} mousedown 1");
        screen.Do("search --name Mirelle windowunmap --sync");
        screen.Do("mouseup 1");
        screen.Do("search --name Mirelle windowmap --sync windowfocus --sync");

        // with the second of these pictures, it has also seen that nothing is pressed
        screen.Do("search --name Mirelle windowsize 768 512");
        // This is the green area of the full size, halved and moved by the bar of 192: 160 becomes
        // 192 + 80 = 272, and 550 becomes 275.
        game.WaitFor(() => Green(272, 275, 50, 25) > 0.5, "the picture doesn't come back");
        screen.Do("search --name Mirelle windowsize 768 1024");
        game.WaitFor(() => Green() > 0.5, "the picture doesn't follow the window");

        screen.Do($"mousemove {left + 214} {top + 580} mousedown 1");
        // The press at 214, 580 lies inside the measured area, 160 to 260 by 550 to 600, and the
        // green there must all but vanish.
        game.WaitFor(() => Green() < 0.05, "the polygon doesn't blush at the first press");

        double Green(int x = 160, int y = 550, int width = 100, int height = 50) => screen.Share(left + x, top + y, width, height, (_, green, _) => green > 160);
    }

    [Fact]
    public void The_toolbox_shows_what_its_loader_has_brought_its_markers_and_a_polygon_that_feels_the_mouse()
    {
        using var screen = new VirtualScreen(900, 1100);
        using var game = new GameProcess(screen.Display, "--gallery", "toolbox", "--size", "768x1024");
        var (left, top) = screen.FindWindow();
        game.WaitFor(() => screen.Share(left + 520, top + 400, 160, 120, (red, green, blue) => red > 200 && green is > 120 and < 190 && blue < 90) > 0.2, "the kitten never came");
        // At least nine tenths of this square must be red, so a marker that is missing or out of
        // place fails the test.
        Assert.True(screen.Share(left + 124, top + 832, 40, 40, (red, green, _) => red > 200 && green < 60) > 0.9);

        screen.Do($"mousemove {left + 214} {top + 580} mousedown 1");
        game.WaitFor(() => screen.Share(left + 160, top + 550, 100, 50, (_, green, _) => green > 160) < 0.05, "the polygon doesn't blush");
        Assert.DoesNotContain("Error [", game.Complaints, StringComparison.Ordinal);
    }

    [Fact]
    public void The_widgets_pages_turn_and_leave_the_players_game_alone()
    {
        using var screen = new VirtualScreen(900, 1100);
        using var game = new GameProcess(screen.Display, "--gallery", "widgets", "--size", "768x1024");
        var (left, top) = screen.FindWindow();
        // The darkest of the three channels must exceed 245, which means nearly white; a bright
        // but coloured area doesn't count.
        game.WaitFor(() => screen.Share(left + 30, top + 490, 60, 30, (red, green, blue) => Math.Min(red, Math.Min(green, blue)) > 245) > 0.9, "the first page never came");

        // each page has a title of another length
        var titles = new List<double> { Title() };
        for (int page = 0; page < 6; page++)
        {
            screen.Do($"mousemove {left + 710} {top + 52} click 1");
            // A title that is absent for a moment gives 0 and is not taken for the next page. The
            // comparison is with the last title only, so two pages that aren't neighbours may have
            // equal shares.
            game.WaitFor(() => Title() > 0 && Title() != titles[^1], "the page doesn't turn");
            titles.Add(Title());
        }
        game.AskToEnd();
        Assert.Equal(0, game.WaitForExit());
        Assert.DoesNotContain("Error [", game.Complaints, StringComparison.Ordinal);
        // The data folder must still be empty: turning the pages may not write anything into the
        // player's game.
        Assert.Empty(Directory.GetFileSystemEntries(game.DataFolder));

        // Counts the dark pixels of the title's strip, 500 by 60. The share is a count divided by
        // 30000, so an unchanged picture gives exactly the same number and can be compared without
        // a tolerance.
        double Title() => screen.Share(left + 134, top + 22, 500, 60, (red, green, blue) => red < 120 && green < 80 && blue < 110);
    }

    [Theory]
    [InlineData("1", 80)]
    [InlineData("2.5", 200)]
    public void A_new_window_leaves_room_for_a_title_bar_of_the_systems_scale_and_has_no_bars_beside_its_picture(string scale, int room)
    {
        using var screen = new VirtualScreen(1366, 768);
        using var game = new GameProcess(screen.Display, new Dictionary<string, string> { ["SDL_VIDEO_X11_SCALING_FACTOR"] = scale });
        screen.FindWindow();
        // The room is 80 pixels times the scale. At scale 1 the height is 768 - 80 = 688 and the
        // width 516; at 2.5 it is 568 and 426. A width of exactly three quarters leaves no bars.
        int height = 768 - room;
        Assert.Contains($"Geometry: {height * 3 / 4}x{height}", screen.Do("search --onlyvisible --name Mirelle getwindowgeometry"), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(24, 4)]
    [InlineData(16, 2)]
    public void No_other_user_of_the_machine_can_read_the_window(int depth, int bytesPerPixel)
    {
        using var screen = new VirtualScreen(900, 1100, depth);
        using var game = new GameProcess(screen.Display, "--gallery", "--size", "768x1024");
        // 600 are the Unix rights that let only the owner read and write. The size picks out the
        // window's own memory: 768 × 1024 × 4 = 3145728 bytes at depth 24, and half of that at
        // depth 16.
        game.WaitFor(() => game.SharedMemory.Contains($"600 {768 * 1024 * bytesPerPixel}"), "the window is open to others");
        // Another size needs another amount of memory, so the rights are checked again for 600 ×
        // 800 pixels.
        screen.Do("search --sync --onlyvisible --name Mirelle windowsize 600 800");
        game.WaitFor(() => game.SharedMemory.Contains($"600 {600 * 800 * bytesPerPixel}"), "the window is open to others, now that it has another size");
    }

    [Fact]
    public void A_link_starts_the_game_or_is_handed_to_the_running_one()
    {
        using var screen = new VirtualScreen(900, 1100);
        using var game = new GameProcess(screen.Display, "--size", "384x512", "doll://pack/1");
        game.WaitFor(() => game.Complaints.Contains("unexpected scheme (doll://pack/1)"), "the link never came");

        // The window is hidden first, so the second link has to reach a game that is out of sight.
        screen.Do("search --name Mirelle windowunmap --sync");
        using var second = new GameProcess(screen.Display, "--data", game.DataFolder, "doll://pack/2");
        // The second start shares the data folder of the first, and that is how the two find each
        // other. It must end with code 0 and without a word, while the first game complains about
        // the new link.
        Assert.Equal((0, ""), (second.WaitForExit(), second.Complaints));
        game.WaitFor(() => game.Complaints.Contains("unexpected scheme (doll://pack/2)"), "the game never came forward with the second link");

        string links = Path.Combine(game.DataFolder, "links");
        // This deletes only an empty folder, so it also fails if a link was left lying there. The
        // file put in its place leaves the third start nowhere to hand over its link.
        Directory.Delete(links);
        File.WriteAllText(links, "in the way");
        using var third = new GameProcess(screen.Display, "--data", game.DataFolder, "doll://pack/3");
        Assert.Equal(1, third.WaitForExit());
        Assert.Contains("link cannot be handed", OnlySentence(third), StringComparison.Ordinal);
    }

    [Fact]
    public void A_second_start_is_answered_by_the_game_that_is_out_of_sight()
    {
        using var screen = new VirtualScreen(900, 1100);
        using var game = new GameProcess(screen.Display, "--size", "384x512", "doll://pack/1");
        game.WaitFor(() => game.Complaints.Contains("doll://pack/1"), "the game never ran");
        screen.Do("search --name Mirelle windowunmap --sync");
        using var second = new GameProcess(screen.Display, "--data", game.DataFolder);
        // Without a link there is nothing to hand over, yet the second start must still end
        // quietly and with code 0.
        Assert.Equal((0, ""), (second.WaitForExit(), second.Complaints));
    }

    [Fact]
    public void Started_from_an_icon_it_tells_its_failure_in_a_box()
    {
        using var screen = new VirtualScreen(900, 1100);
        // The shell sends the error output to nowhere, as for a program started without a
        // terminal, so the failure has to appear on the screen.
        using var game = new GameProcess(screen.Display, [], shell: "exec 2>/dev/null", ["--servers", "nowhere.json"]);
        // More than a hundredth of the screen, 9900 of 990000 pixels, must be lit; there is no
        // other program on it.
        game.WaitFor(() => screen.Share(0, 0, 900, 1100, (red, _, _) => red > 100) > 0.01, "no box came");
    }

    [Fact]
    public void Without_libicu_it_starts_in_the_language_of_the_family()
    {
        using var screen = new VirtualScreen(900, 1100);
        // The second number of Range is a count: the names run from version 50 to 119, and a
        // libicu outside that span would still be found.
        var hiding = Hide(Enumerable.Range(50, 70).Select(version => $"libicuuc.so.{version}"));
        using var game = new GameProcess(screen.Display, new Dictionary<string, string> { ["LD_LIBRARY_PATH"] = hiding.FullName, ["LC_ALL"] = "de_DE.UTF-8" }, "--size", "384x512", "doll://pack/1");
        game.WaitFor(() => game.Complaints.Contains("doll://pack/1"), "the game never ran");
        game.WaitFor(() => game.Log.Contains("Locale set: \"de\""), "it never spoke German");
        game.AskToEnd();
        Assert.Equal(0, game.WaitForExit());
        hiding.Delete(recursive: true);
    }

    [Fact]
    public void Without_a_screen_it_says_so_in_one_sentence()
    {
        using var game = new GameProcess(display: null);
        Assert.Equal(1, game.WaitForExit());
        Assert.Contains("needs a screen", OnlySentence(game), StringComparison.Ordinal);
    }

    [Fact]
    public void Without_the_library_that_opens_windows_it_names_that_and_not_the_screen()
    {
        // The display :0 is named so that the game cannot simply blame a missing screen; the
        // sentence must speak of the library.
        var hiding = Hide(["libXext.so.6"]);
        using var game = new GameProcess(":0", new Dictionary<string, string> { ["LD_LIBRARY_PATH"] = hiding.FullName });
        Assert.Equal(1, game.WaitForExit());
        Assert.Contains("needs the library libXext", OnlySentence(game), StringComparison.Ordinal);
        hiding.Delete(recursive: true);
    }

    [Fact]
    public void The_program_does_not_name_the_folder_in_which_it_was_built()
    {
        // Three levels above the tests' output lies the project's folder, given the usual bin,
        // configuration and framework folders. If the output moves elsewhere, another path is
        // searched for.
        byte[] folder = Encoding.UTF8.GetBytes(Path.GetFullPath("../../..", AppContext.BaseDirectory));
        // Debug symbols are passed over, since they commonly hold the paths of the sources.
        foreach (string file in Directory.EnumerateFiles(Path.GetDirectoryName(GameProcess.Program)!).Where(file => !file.EndsWith(".pdb", StringComparison.Ordinal)))
            Assert.False(File.ReadAllBytes(file).AsSpan().IndexOf(folder) >= 0, file);
    }

    /// <summary>
    /// The first value is what the complaint must contain, the rest is the command line. There is
    /// no display, so code 2 instead of 1 also shows that options are judged before the screen is
    /// missed.
    /// </summary>
    [Theory]
    [InlineData("--dance", "--dance")]
    [InlineData("--data", "--data", "")]
    [InlineData("--size", "--size")]
    [InlineData("nowhere.json", "--servers", "nowhere.json")]
    [InlineData("65535x65535", "--size", "65535x65535")]
    public void A_wrong_option_is_named_in_one_sentence(string named, params string[] options)
    {
        using var game = new GameProcess(display: null, options);
        Assert.Equal(2, game.WaitForExit());
        Assert.Contains(named, OnlySentence(game), StringComparison.Ordinal);
    }

    [Fact]
    public async Task Asking_for_help_is_no_mistake()
    {
        using var game = new GameProcess(display: null, "--help");
        // Help is no complaint: it goes to the standard output, and the error output stays empty.
        Assert.Equal((0, ""), (game.WaitForExit(), game.Complaints));
        Assert.Contains("--size", await game.Output, StringComparison.Ordinal);
    }

    /// <summary>An empty file of its name, found first, keeps a library from being loaded.</summary>
    private static DirectoryInfo Hide(IEnumerable<string> libraries)
    {
        // The folder works only if the caller names it in LD_LIBRARY_PATH, which the loader
        // searches before the system's folders. The caller also deletes it.
        var hiding = Directory.CreateTempSubdirectory("hiding-");
        foreach (string library in libraries)
            File.WriteAllText(Path.Combine(hiding.FullName, library), "");
        return hiding;
    }

    /// <summary>
    /// Fails on silence as well as on a second line, so a stack trace after the sentence doesn't
    /// pass.
    /// </summary>
    private static string OnlySentence(GameProcess game) => Assert.Single(game.Complaints.Split('\n', StringSplitOptions.RemoveEmptyEntries));
}
