using SDL;

namespace Vantor;

/// <summary>Shows web pages in the browser of the player's choice.</summary>
public static class Browser
{
    private static readonly EngineLocal<Func<string, bool>> s_Opener = new(() => address => SDL3.SDL_OpenURL(address));

    /// <summary>What takes a checked address to the browser. Tests put their own here.</summary>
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
        if (!Uri.TryCreate(address?.Trim(), UriKind.Absolute, out var uri)
            || (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps) || uri.Host.Length == 0)
        {
            Log.Warning("Browser", $"'{address}' is refused: only http and https addresses are opened.");
            return false;
        }

        // the address as .NET writes it: blanks, quotes and control characters are escaped in it
        bool isOpened = Opener(uri.AbsoluteUri);
        if (!isOpened)
            Log.Warning("Browser", $"No browser could be found for {uri.AbsoluteUri}.");
        return isOpened;
    }
}
