/*
 * Turns the XML flow description into views and actions by key, and takes the flow's settings from
 * its root. Load fetches the text and hands it to Read, which fills the shared s_Settings first,
 * then collects the actions, and leaves the views to ReadViews, which settles their inheritance. A
 * format error in any of these steps comes up to Load, which answers with two empty tables.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Framework;

public sealed partial class FlowManager
{
    /// <summary>Of the whole flow; the description's root may set them.</summary>
    private sealed class Settings
    {
        public bool m_ClearActionQueue = true;
        public float m_LoadingDepth = LOADING_DEPTH;
        public float m_PopupDepth = POPUP_DEPTH;
        public float m_PopupDepthOffset = POPUP_DEPTH_OFFSET;
        public float m_OverlayDepth = OVERLAY_DEPTH;
        public float m_OverlayOffset;
        /// <summary>
        /// Tells a written offset of 0 from none at all. When set, RefreshOverlay follows the
        /// current view even without a target.
        /// </summary>
        public bool m_HasOverlayOffset;
    }

    private static readonly EngineLocal<Settings> s_Settings = new(() => new Settings());

    /// <summary>What the flow description says.</summary>
    public readonly record struct sFlowManagerXMLData(Dictionary<string, ViewNode> views, Dictionary<string, ActionNode> flowActions);

    /// <summary>Reads a flow description. One that can't be read is logged and gives nothing at all.</summary>
    public static sFlowManagerXMLData Load(string path)
    {
        try
        {
            var text = Resources.Load<TextAsset>(path) ?? throw new FileNotFoundException("there is no such file in the content.");
            return Read(XElement.Parse(text.Text));
        }
        catch (Exception e) when (e is IOException or XmlException or FormatException or OverflowException)
        {
            // A missing file lands here as well, since FileNotFoundException is an IOException;
            // OverflowException comes from an int parameter such as 3000000000.
            Dekorvo.LogError(SCRIPT_NAME, $"The flow description '{path}' can't be read, so there are no screens: {e.Message}");
            return new([], []);
        }
    }

    /// <summary>
    /// An absent or unknown type gives null, and ActionNode still adds the parameter under its key.
    /// An empty bool or number throws, as there is no default here.
    /// </summary>
    public static object? GetParameterValue(XElement parameter) => parameter.Text("type") switch
    {
        "string" => parameter.Value,
        "bool" => bool.Parse(parameter.Value),
        "float" => float.Parse(parameter.Value, CultureInfo.InvariantCulture),
        "int" => int.Parse(parameter.Value, CultureInfo.InvariantCulture),
        _ => null,
    };

    private static sFlowManagerXMLData Read(XElement root)
    {
        var settings = s_Settings.Value;
        // The present value serves as the default, so an attribute that is left out keeps what an
        // earlier read has set.
        settings.m_ClearActionQueue = root.Bool("clearActionQueue", settings.m_ClearActionQueue);
        settings.m_LoadingDepth = root.Float("loadingDepth", settings.m_LoadingDepth);
        settings.m_PopupDepth = root.Float("popupDepth", settings.m_PopupDepth);
        settings.m_PopupDepthOffset = root.Float("popupDepthOffset", settings.m_PopupDepthOffset);
        settings.m_OverlayDepth = root.Float("overlayDepth", settings.m_OverlayDepth);
        settings.m_OverlayOffset = root.Float("overlayOffset", settings.m_OverlayOffset);
        settings.m_HasOverlayOffset = root.Attribute("overlayOffset") is not null;

        var actions = new Dictionary<string, ActionNode>();
        foreach (var element in root.Elements("action"))
        {
            var action = new ActionNode(element);
            // The first action with a key wins.
            if (!actions.TryAdd(action.Key, action))
                Dekorvo.Log(SCRIPT_NAME, $"An action with the key {action.Key} already exists in the FlowManager");
        }
        return new(ReadViews([.. root.Elements("view")]), actions);
    }

    /// <summary>A view may stand before the one that it inherits from, so several rounds may be needed.</summary>
    private static Dictionary<string, ViewNode> ReadViews(List<XElement> remaining)
    {
        var views = new Dictionary<string, ViewNode>();
        while (remaining.Count > 0)
        {
            // The test also fills the table, so a base helps the views after it in the same round.
            // In the order A, B from A, C from B, one round is enough; in the reverse order each
            // round takes one view, which makes three.
            int taken = remaining.RemoveAll(element =>
            {
                string inherited = element.Text("base");
                if (inherited.Length > 0 && !views.ContainsKey(inherited))
                    return false;
                var view = new ViewNode(element, views.GetValueOrDefault(inherited));
                if (view.Key.Length == 0)
                    throw new FormatException($"the view '{view.Name}' needs a key.");
                if (views.TryAdd(view.Key, view))
                    return true;
                Dekorvo.LogWarning(SCRIPT_NAME, $"A view with the key {view.Key} already exists");
                return false;
            });
            if (taken > 0)
                continue;
            // A round that took nothing would repeat forever, as with a base that doesn't exist or
            // two views that inherit from each other. The views read so far are still returned.
            Dekorvo.LogError(SCRIPT_NAME, "There are remaining views to be added, however no more views can be qualified. Fix your inheritance hierarchies!");
            break;
        }
        return views;
    }
}
