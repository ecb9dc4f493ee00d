namespace KorvoStudios.Utilities.DeepLinks;

/// <summary>Marks the classes in which handlers of links are looked for.</summary>
public interface IDeepLinkHandler;

/// <summary>
/// On a static method that isn't public: it is called for links of this scheme and host whose path has as many segments as it
/// has parameters. What it gets comes from outside the game.
/// </summary>
/// <param name="overrideHandlers">It gets all links of the host; with one text as its parameter, their whole path.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true, Inherited = false)]
public sealed class DeepLinkAttribute(string deepLink, bool overrideHandlers = false) : Attribute
{
    public Uri Uri { get; } = new(deepLink, UriKind.Absolute);

    public bool OverrideHandlers => overrideHandlers;
}
