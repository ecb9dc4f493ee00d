using System.Globalization;
using System.Text;
using SDL;

namespace Vantor;

/// <summary>Shows web pages in the browser of the player's choice.</summary>
public static class Browser
{
    private const char FIRST_VARIANT_LETTER = '\uF900';

    private static readonly EngineLocal<Func<string, bool>> s_Opener = new(() => address => SDL3.SDL_OpenURL(address));

    /// <summary>What takes a checked address to the program that the system has for it. Tests put their own here.</summary>
    public static Func<string, bool> Opener
    {
        get => s_Opener.Value;
        set => s_Opener.Value = value;
    }

    /// <summary>
    /// Opens an http or https address; anything else (files, programs, mail) is refused. False when nothing was opened.
    /// </summary>
    public static bool Open(string? address)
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
        bool isOpened = Opener(uri.AbsoluteUri);
        if (!isOpened)
            Log.Warning("Browser", $"No browser could be found for {uri.AbsoluteUri}.");
        return isOpened;
    }

    /// <summary>Shows the data folder as the system shows folders.</summary>
    public static bool OpenDataFolder() => OpenOwn(Folders.Data);

    /// <summary>Only for what the game has made itself: the system would also run a program.</summary>
    internal static bool OpenOwn(string path) => Opener(new UriBuilder(Uri.UriSchemeFile, "") { Path = path.Replace("%", "%25") }.Uri.AbsoluteUri);

    internal static Uri? ReadPageAddress(string? address)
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
