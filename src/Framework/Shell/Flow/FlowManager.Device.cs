using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Framework;

/// <summary>What the device does to the screens: its back key, its turning, and the way out of the game.</summary>
public sealed partial class FlowManager
{
    public const string FLOW_ACTION_CLOSE = "CLOSE";

    private const float EXIT_DELAY = 0.5f;

    private bool m_IsExitDue;

    public delegate void BackButtonPressed();

    public delegate void OrientationChanged(ScreenOrientation orientation);

    private static class LocalizationKeys
    {
        public const string EXIT_PROMPT_TEXT = "QUIT_CONFIRMATION_MESSAGE";
        public const string CONFIRM_BUTTON_TEXT = "CONFIRM_BUTTON_MSG";
        public const string CANCEL_BUTTON_TEXT = "CANCEL_BUTTON_MSG";
    }

    public bool IsAndroidBackButtonEnabled { get; set; } = true;

    /// <summary>Takes the place of everything else that the back key does. A handler is held once.</summary>
    public BackButtonPressed? OnBackButtonPressed
    {
        get;
        set
        {
            field = null;
            Callbacks.AddOnce(ref field, value);
        }
    }

    /// <summary>A handler is held once.</summary>
    [AllowNull]
    public OrientationChanged OnOrientationChanged
    {
        get => field ?? (static _ => { });
        set
        {
            field = null;
            Callbacks.AddOnce(ref field, value);
        }
    }

    // whoever turns to another window stops the clock, and would see the game end when she comes back
    protected override void OnFocus(bool hasFocus)
    {
        if (!hasFocus)
            ExitIfDue();
    }

    protected override void OnPause(bool isPaused)
    {
        if (isPaused)
            ExitIfDue();
    }

    /// <summary>A message of the device.</summary>
    public void OnOrientationChange(string message)
        => OnOrientationChanged(message == "PORTRAIT" ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft);

    /// <summary>The back key of a remote control: it knows the view's default action and nothing else.</summary>
    public void OnAppleTVBackButton()
    {
        if (CurrentViewNode is { DefaultAction.Length: > 0 } node)
            TriggerAction(node.DefaultAction);
    }

    private void OnAndroidBackButton()
    {
        if (CurrentViewNode is not { } node || !TouchManager.Instance.IsHandlingTouches)
            return;
        if (OnBackButtonPressed is { } pressed)
            pressed();
        else if (node.ExitsOnBack)
            ShowExitPrompt();
        else if (node.DefaultAction.Length > 0)
            TriggerAction(node.DefaultAction);
    }

    private void ShowExitPrompt()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            MessageText = LocalizationKeys.EXIT_PROMPT_TEXT,
            ConfirmButtonText = LocalizationKeys.CONFIRM_BUTTON_TEXT,
            CancelButtonText = LocalizationKeys.CANCEL_BUTTON_TEXT,

            // its cross would stand beside that of the answer which ends the game, and mean the opposite
            IsCloseButtonActive = false,
        };
        dialog.Confirmed += SendAppToBackground;
        dialog.Cancelled += () => TriggerAction(FLOW_ACTION_CLOSE);
        dialog.ShowDialog();
    }

    private void SendAppToBackground()
    {
        TriggerAction(FLOW_ACTION_CLOSE);
        m_IsExitDue = true;
        StartRoutine(ExitAfterDelay());
    }

    private IEnumerator ExitAfterDelay()
    {
        yield return Wait.Seconds(EXIT_DELAY);
        ExitIfDue();
    }

    private void ExitIfDue()
    {
        if (!m_IsExitDue)
            return;
        m_IsExitDue = false;
        ExitToHomeScreen();
    }

    /// <summary>A desktop has no home screen to go to: the game is put away as by a pause, then closed.</summary>
    public static void ExitToHomeScreen() => Engine.Current.PutAway();
}
