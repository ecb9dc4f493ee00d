namespace KorvoStudios.NativeUtilities;

/// <summary>Base of components that hear a plug-in's messages and answer with a change of screens or a dialog.</summary>
public class NativeListener : Component
{
    /// <summary>On an object with the name of its class, under which the plug-in finds it.</summary>
    public static T RegisterListener<T>() where T : NativeListener, new() => new SceneObject(typeof(T).Name).Add<T>();

    public static void TriggerFlowAction(string action, Dictionary<string, object?>? parameters) => FlowManager.Instance.TriggerAction(action, parameters);

    /// <summary>Shows a message whose button closes it. Both texts are keys.</summary>
    public void BuildDialogBox(string confirmationButtonText, string message)
    {
        var dialog = new DialogBuilder { IsLocalized = true, ConfirmButtonText = confirmationButtonText, MessageText = message };
        dialog.Confirmed += () => TriggerFlowAction(FlowActions.CLOSE, null);
        dialog.ShowDialog();
    }

    public static class FlowActions
    {
        public const string CLOSE = FlowManager.FLOW_ACTION_CLOSE;
    }
}
