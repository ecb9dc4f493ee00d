/*
 * Triggers a flow action, with optional parameters, when its button is released. A configuration
 * update can replace the action for this effect's ID, but the parameters stay as authored and go
 * along with the new action.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Leads to another screen.</summary>
public sealed class FlowButtonEffect : KUIButtonEffect
{
    [Authored] public string m_Action = "";
    [Authored] public SerializeableKeyValuePair[] m_Parameters = [];

    public readonly record struct SerializeableKeyValuePair(string Key, string Value);

    public string Action
    {
        get => m_Action;
        set => m_Action = value;
    }

    public static void TriggerFlowAction(string? action, SerializeableKeyValuePair[]? parameters)
    {
        if (string.IsNullOrEmpty(action))
            return;
        var table = ToDictionary(parameters);
        FlowManager.Current?.TriggerAction(action, table);
    }

    /// <summary>
    /// Null or empty input gives null, not an empty table. Keys must be unique, since ToDictionary
    /// throws on a duplicate.
    /// </summary>
    public static Dictionary<string, object?>? ToDictionary(IReadOnlyList<SerializeableKeyValuePair>? pairs)
        => pairs is [_, ..] ? pairs.ToDictionary(static p => p.Key, static p => (object?)p.Value) : null;

    protected override void OnButtonReleased(IKUIButton button)
    {
        base.OnButtonReleased(button);
        TriggerFlowAction(m_Action, m_Parameters);
    }

    protected override void OnConfigurationUpdated(KorvoUIConfiguration? configuration)
    {
        base.OnConfigurationUpdated(configuration);
        // Without settings for this ID, or with an empty FlowAction, m_Action keeps its present
        // value.
        if (configuration?.ButtonEffectsSettings.GetValueOrDefault(m_ConfigID) is { FlowAction.Length: > 0 } settings)
            m_Action = settings.FlowAction;
    }
}
