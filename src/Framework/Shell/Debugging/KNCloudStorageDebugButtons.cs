namespace Framework;

/// <summary>For testers: a button in the lower left corner that makes the game forget its cloud account.</summary>
public sealed class KNCloudStorageDebugButtons : Component
{
    private const float BUTTON_WIDTH = 200f;
    private const float BUTTON_HEIGHT = 50f;
    private const string CLOSE_ACTION = FlowManager.FLOW_ACTION_CLOSE;

    /// <summary>Without it the button never shows; with it, while the developers' buttons do.</summary>
    [Authored] public bool m_ShowOnProdBuild;

    private readonly Rect m_ButtonRect = new(0f, Screen.Height - BUTTON_HEIGHT, BUTTON_WIDTH, BUTTON_HEIGHT);
    private SceneObject? m_Button;

    protected override void OnUpdate()
    {
        bool isShown = m_ShowOnProdBuild && DisplayDebugButtons.DisplayDebugButton;
        if (isShown)
            m_Button ??= DebugButton.Make(Owner, m_ButtonRect, "Reset Cloud Account", ResetAccount);
        m_Button?.IsActive = isShown;
    }

    protected override void OnDisable() => m_Button?.IsActive = false;

    public static void ShowMessageBox(string message, string title, bool isLocalized)
    {
        var dialog = new DialogBuilder { TitleText = title, MessageText = message, ConfirmButtonText = "OK", IsLocalized = isLocalized };

        // no handler for cancelling: it would bring a second button, without words
        dialog.Confirmed += Close;
        dialog.ShowDialog();

        static void Close() => DialogBuilder.TriggerFlowAction(CLOSE_ACTION, null);
    }

    private static void ResetAccount()
    {
        SaveManager.Instance.DebugClearCloudStorage();
        ShowMessageBox("Please close the application Immediately", "Cloud Account Reset", isLocalized: false);
    }
}
