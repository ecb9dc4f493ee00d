using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Vantor;

/// <summary>Shows web pages in the browser of the player's choice.</summary>
public static class Browser
{
    private const char FIRST_VARIANT_LETTER = '\uF900';
    private const int MILLISECONDS_TO_FAIL = 500;

    // in a session of its own, so that a browser outlives the game's terminal, and prints nothing there
    private const string LINUX_OPENER = "exec $(command -v setsid) xdg-open \"$1\" < /dev/null > /dev/null 2>&1";

    private static readonly EngineLocal<Func<string, bool>?> s_Opener = new();

    /// <summary>Takes checked addresses in place of the program that the system has for them, and answers whether it could. For tests.</summary>
    public static Func<string, bool> Opener
    {
        set => s_Opener.Value = value;
    }

    /// <summary>Opens an http or https address; anything else (files, programs, mail) is refused with false, and then no answer comes.</summary>
    /// <param name="answered">Whether a browser has taken it. On the main thread, about half a second later at the latest.</param>
    public static bool Open(string? address, Action<bool>? answered = null)
    {
        if (ReadPageAddress(address) is not { } uri)
        {
            Log.Warning("Browser", $"'{address}' is refused: only http and https addresses are opened.");
            return false;
        }

        // without libicu a browser might read other letters as another host than the one that was checked
        if (!Ascii.IsValid(uri.Host) && CultureData.IsMissing)
            uri = new UriBuilder(uri) { Host = uri.IdnHost }.Uri;

        // the address as .NET writes it: blanks, quotes and control characters are escaped in it
        HandOver(uri.AbsoluteUri, isOpened =>
        {
            if (!isOpened)
                Log.Warning("Browser", $"No browser could be found for {uri.AbsoluteUri}.");
            answered?.Invoke(isOpened);
        });
        return true;
    }

    /// <summary>Shows the data folder as the system shows folders.</summary>
    public static void OpenDataFolder() => OpenOwn(Folders.Data);

    /// <summary>Only for what the game has made itself: the system would also run a program.</summary>
    internal static void OpenOwn(string path, Action<bool>? answered = null)
        => HandOver(new UriBuilder(Uri.UriSchemeFile, "") { Path = path.Replace("%", "%25") }.Uri.AbsoluteUri, answered);

    /// <summary>To the program that the system has for such a checked address. The answer comes as with <see cref="Open"/>.</summary>
    internal static void HandOver(string address, Action<bool>? answered)
    {
        if (s_Opener.Value is { } opener)
            answered?.Invoke(opener(address));
        else
            BackgroundWork.Run(() => OpenWithSystem(address), isOpened => answered?.Invoke(isOpened));
    }

    /// <summary>
    /// A system without a program for the address says so at once, or by the end of its opener. One that goes on has found a program,
    /// or is that program itself; on Windows it always is, and may end as it likes.
    /// </summary>
    private static bool OpenWithSystem(string address)
    {
        var start = new ProcessStartInfo(address) { UseShellExecute = true };
        if (OperatingSystem.IsLinux())
        {
            start = new ProcessStartInfo("/bin/sh", ["-c", LINUX_OPENER, "sh", address]);

            // what a launcher loads into the game can keep a browser from starting
            start.Environment.Remove("LD_PRELOAD");
        }
        try
        {
            using var process = Process.Start(start);
            return process is null || OperatingSystem.IsWindows() || !process.WaitForExit(MILLISECONDS_TO_FAIL) || process.ExitCode == 0;
        }
        catch (Win32Exception e)
        {
            Log.Warning("Browser", $"The system opens nothing: {e.Message}");
            return false;
        }
    }

    /// <summary>None for what <see cref="Open"/> refuses.</summary>
    public static Uri? ReadPageAddress(string? address)
    {
        try
        {
            return Uri.TryCreate(address?.Trim(), UriKind.Absolute, out var uri) && uri is { Scheme: "http" or "https", IdnHost.Length: > 0 }
                && (uri.Host.All(IsPlain) || !CultureData.IsMissing) ? uri : null;
        }
        catch (UriFormatException)
        {
            // letters that no host may have show only when it is spelled for the name servers
            return null;
        }
    }

    // Only libicu knows which host is meant by wide letters, loose accents or soft hyphens.
    private static bool IsPlain(char letter)
        => char.IsAscii(letter) || (letter < FIRST_VARIANT_LETTER && char.GetUnicodeCategory(letter) is UnicodeCategory.LowercaseLetter or UnicodeCategory.OtherLetter);
}
