/*
 * Reads the document that decides whether the parents' notice is shown, with which texts, logo and
 * links. LoadFromJsonFile replaces the values each time a document with content is loaded, so
 * readers can see other values after a later load. LegalRequirementsManager decides from them
 * whether to show the notice, and LegalPromptView lays out the links and the logo.
 */
using System.Collections;

namespace Korvo.LegalRequirements.Popup;

/// <summary>Whether there is a notice for parents at the start, and what it says.</summary>
public sealed class LegalPopupConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "LegalPopup";

    /// <summary>A link below the message.</summary>
    /// <param name="TextKey">Of its label, in the string tables.</param>
    public readonly record struct PopupItem(string TextKey, LocalizedUrl UrlMap, bool UseAgeGate)
    {
        /// <summary>
        /// Only an explicit false takes the gate away; a link without "UseAgeGate" keeps it. A
        /// missing "Text" becomes an empty key.
        /// </summary>
        public PopupItem(Hashtable link) : this(link.Find<string>("Text") ?? "", new LocalizedUrl(link.FindAddresses("URL")), link.FindSwitch("UseAgeGate") != false)
        {
        }
    }

    public override string Key => CONFIG_FILENAME;

    public bool Enabled { get; private set; }

    public string TitleKey { get; private set; } = "";

    /// <summary>Another key is another notice, and must be confirmed again.</summary>
    public string MessageKey { get; private set; } = "";

    /// <summary>The notice itself follows <see cref="ESRBLogo"/>.</summary>
    public bool ShowESRB { get; private set; } = true;

    public ExternalLogo ESRBLogo { get; private set; } = Defaults.ESRB;

    public bool ShowCloseButton { get; private set; }

    /// <summary>At every start on the maker's own devices, and on no others.</summary>
    public bool InternalForceShow { get; private set; }

    public IReadOnlyList<PopupItem> Links { get; private set; } = [];

    public bool DidUpdateFromServer => true;

    /// <summary>
    /// No list at all gives an empty one, so Links is never null after a load.
    /// </summary>
    public static List<PopupItem> LoadItems(IEnumerable<Hashtable>? links) => [.. (links ?? []).Select(link => new PopupItem(link))];

    protected override void LoadFromJsonFile(JSONFile? jsonFile)
    {
        // Leaves before anything is assigned: a document without content keeps the values of the
        // last one.
        if (jsonFile is null || !ContainsContent(jsonFile))
            return;
        // A key that is missing goes back to its default and doesn't keep its earlier value. If
        // "Enabled" was true and the next document leaves it out, the notice is off.
        Enabled = jsonFile.GetBoolValue(Keys.ENABLED, false);
        TitleKey = jsonFile.GetStringValue(Keys.TITLE_KEY, "") ?? "";
        MessageKey = jsonFile.GetStringValue(Keys.MESSAGE_KEY, "") ?? "";
        ShowESRB = jsonFile.GetBoolValue(Keys.SHOW_ESRB, true);
        // Unlike the other values, the logo stays as it was when Read returns null.
        ESRBLogo = ExternalLogo.Read(jsonFile, Keys.ESRB, Defaults.ESRB) ?? ESRBLogo;
        ShowCloseButton = jsonFile.GetBoolValue(Keys.SHOW_CLOSE_BUTTON, false);
        InternalForceShow = jsonFile.GetBoolValue(Keys.INTERNAL_FORCE_SHOW, false);
        Links = LoadItems(jsonFile.Values.FindList<Hashtable>(Keys.LINKS));
        // LegalRequirementsManager finds no text for an empty key and so doesn't show the notice,
        // unless it is forced on an internal device.
        if (Enabled && MessageKey.Length == 0)
            Warn($"It is switched on, but shows nothing without a \"{Keys.MESSAGE_KEY}\".");
    }

    public static class Defaults
    {
        /// <summary>
        /// The address is empty, and OpenLinkButtonEffect ignores a press without one, so this logo
        /// is shown but opens nothing.
        /// </summary>
        public static readonly ExternalLogo ESRB = new(Show: true, CanTap: true, Url: "", UseAgeGate: true);
    }

    public static class Keys
    {
        public const string BUTTONS = "Buttons";
        public const string ENABLED = "Enabled";
        public const string ESRB = "ESRB";
        public const string FOOTER_IMAGES = "FooterImages";
        public const string HEADER_IMAGES = "HeaderImages";
        public const string INTERNAL_FORCE_SHOW = "InternalForceShow";
        public const string LINKS = "Links";
        public const string MESSAGE_KEY = "MessageKey";
        public const string SHOW_CLOSE_BUTTON = "ShowCloseButton";
        public const string SHOW_ESRB = "ShowESRB";
        public const string TITLE_KEY = "TitleKey";
    }
}
