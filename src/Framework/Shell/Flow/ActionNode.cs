using System.Xml.Linq;

namespace Framework;

/// <summary>A way to a view, or, without one, back from the uppermost view.</summary>
public sealed class ActionNode
{
    /// <summary>Tells the view which action it was opened by.</summary>
    public const string ACTION_PARAM = "ACTION";

    /// <summary>Tells the view which one was current before it.</summary>
    public const string FROM_PARAM = "FROM";

    public ActionNode(string key)
    {
        Key = key;
        Parameters.Add(ACTION_PARAM, key);
    }

    public ActionNode(XElement element) : this(element.Key())
    {
        View = element.Text("view");
        Loading = element.Bool(Keys.LOADING, Defaults.LOADING);
        Popup = element.Bool(Keys.POPUP, Defaults.POPUP);
        Reload = element.Bool(Keys.RELOAD, Defaults.RELOAD);
        Reposition = element.Bool(Keys.REPOSITION, Defaults.REPOSITION);
        Overlay = element.Bool(Keys.OVERLAY, Defaults.OVERLAY);
        UnstackAllPopup = element.Bool(Keys.UNSTACK_ALL_POPUP, Defaults.UNSTACK_ALL_POPUP);
        UnstackPreviousPopup = element.Bool(Keys.UNSTACK_PREVIOUS_POPUP, Defaults.UNSTACK_PREVIOUS_POPUP);
        Queue = element.Bool(Keys.QUEUE, Defaults.QUEUE);
        foreach (var parameter in element.Elements("parameter"))
            AddParameter(parameter.Key(), FlowManager.GetParameterValue(parameter));
    }

    public string Key { get; }

    /// <summary>Empty: the action only closes the uppermost view.</summary>
    public string View { get; init; } = "";

    /// <summary>Behind the loading screen; the old views are gone before the new one is made.</summary>
    public bool Loading { get; init; }

    /// <summary>Above the current view, which stays.</summary>
    public bool Popup { get; init; }

    /// <summary>Makes the view anew when it is open already.</summary>
    public bool Reload { get; init; }

    /// <summary>Puts the view at the depth of its place on the stack.</summary>
    public bool Reposition { get; init; } = Defaults.REPOSITION;

    public Dictionary<string, object?> Parameters { get; } = [];

    /// <summary>Dims what lies behind the popup.</summary>
    public bool Overlay { get; init; } = Defaults.OVERLAY;

    public bool UnstackAllPopup { get; init; }

    public bool UnstackPreviousPopup { get; init; }

    /// <summary>Fired during another change, it waits for that one's end; others are lost.</summary>
    public bool Queue { get; init; }

    public object? GetParameter(string key) => Parameters.GetValueOrDefault(key);

    public void AddParameter(string key, object? value)
    {
        if (!Parameters.TryAdd(key, value))
            Dekorvo.Log(FlowManager.SCRIPT_NAME, $"A parameter with the key {key} already exists in the action {Key}");
    }

    public static class Defaults
    {
        public const bool LOADING = false;
        public const bool OVERLAY = true;
        public const bool POPUP = false;
        public const bool QUEUE = false;
        public const bool RELOAD = false;
        public const bool REPOSITION = true;
        public const bool UNSTACK_ALL_POPUP = false;
        public const bool UNSTACK_PREVIOUS_POPUP = false;
    }

    public static class Keys
    {
        public const string LOADING = "loading";
        public const string OVERLAY = "overlay";
        public const string POPUP = "popup";
        public const string QUEUE = "queue";
        public const string RELOAD = "reload";
        public const string REPOSITION = "reposition";
        public const string UNSTACK_ALL_POPUP = "unstackAllPopup";
        public const string UNSTACK_PREVIOUS_POPUP = "unstackPreviousPopup";
    }
}
