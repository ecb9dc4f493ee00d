using System.Xml.Linq;

namespace Framework;

/// <summary>One screen of the flow: the scene that holds it, and the ways that lead on from it.</summary>
public sealed class ViewNode
{
    /// <summary>How far behind the view the overlay lies.</summary>
    public const float OVERLAY_OFFSET = 1f;

    /// <summary>One that is made in code; it has no parameters and no actions yet.</summary>
    public ViewNode(string key, string name, float overlayOffset, bool exitsOnBack, string contextName, bool trackTelemetry)
        => (Key, Name, OverlayOffset, ExitsOnBack, ContextName, TrackTelemetry, DefaultAction) = (key, name, overlayOffset, exitsOnBack, contextName, trackTelemetry, "");

    /// <param name="element">The view's own description.</param>
    /// <param name="inherited">Stands in for what the description leaves out.</param>
    public ViewNode(XElement element, ViewNode? inherited = null)
    {
        string name = element.Text("name");
        Key = element.Text("key", inherited?.Key ?? "");
        Name = name.Length > 0 ? name : inherited?.Name ?? "";
        OverlayOffset = element.Float("overlayOffset", OVERLAY_OFFSET);
        DefaultAction = element.Text("defaultAction", inherited?.DefaultAction ?? "");
        ExitsOnBack = element.Text("exitsOnBack") is { Length: > 0 } exits ? exits == "true" : inherited?.ExitsOnBack ?? false;
        IsGate = element.Bool("gate", inherited?.IsGate ?? false);
        TrackTelemetry = element.Bool("trackTelemetry", true);
        ClearActionQueue = element.Bool("clearActionQueue", false);
        ContextName = element.Text("contextName", name.Length > 0 ? name : inherited?.ContextName ?? "");

        foreach (var parameter in element.Elements("parameter"))
            AddParameter(parameter.Key(), FlowManager.GetParameterValue(parameter));
        foreach (var action in element.Elements("action"))
            AddAction(new ActionNode(action));
        if (inherited is null)
            return;
        foreach (var action in inherited.Actions.Values)
            AddAction(action);
        foreach (var (key, value) in inherited.Parameters)
            AddParameter(key, value);
    }

    public string Key { get; }

    /// <summary>Of the scene, and of the object in it that carries the <see cref="View"/>.</summary>
    public string Name { get; }

    public float OverlayOffset { get; }

    /// <summary>What the back key does.</summary>
    public string DefaultAction { get; }

    /// <summary>The back key asks whether to leave the game.</summary>
    public bool ExitsOnBack { get; }

    /// <summary>Somebody waits for its result. While one is open, every action that leads to a gate is refused.</summary>
    public bool IsGate { get; }

    public bool TrackTelemetry { get; }

    /// <summary>Forgets all waiting actions once this view is current.</summary>
    public bool ClearActionQueue { get; }

    public string ContextName { get; }

    /// <summary>Given to the view each time it is shown.</summary>
    public Dictionary<string, object?> Parameters { get; } = [];

    /// <summary>Found before the flow's own ones while the view is current.</summary>
    public Dictionary<string, ActionNode> Actions { get; } = [];

    public ActionNode? GetAction(string key) => Actions.GetValueOrDefault(key);

    public object? GetParameter(string key) => Parameters.GetValueOrDefault(key);

    public void AddParameter(string key, object? value)
    {
        if (!Parameters.TryAdd(key, value))
            Dekorvo.Log(FlowManager.SCRIPT_NAME, $"A parameter with the key {key} already exists in the view {Key}");
    }

    public void AddAction(ActionNode action)
    {
        if (!Actions.TryAdd(action.Key, action))
            Dekorvo.Log(FlowManager.SCRIPT_NAME, $"An action with the key {action.Key} already exists in the view {Key}");
    }
}
