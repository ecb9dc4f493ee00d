using System.Globalization;

namespace Framework;

/// <summary>What the system shows over the game.</summary>
public static partial class Utils
{
    /// <summary>While the device is busy a sign turns, and touches do nothing.</summary>
    /// <param name="useOverlay">Dims what is behind it.</param>
    /// <param name="callbackObjectName">For platforms whose player can call the waiting off; a desktop has nothing to report.</param>
    public static void ShowSpinner(bool show, bool useOverlay = false, string callbackObjectName = "")
    {
        TouchManager.Instance.IsHandlingTouches = !show;
        if (show)
            BusySign.Show(useOverlay);
        else
            BusySign.Hide();
    }

    /// <summary>Shows a popup of the system. The pressed button's number comes as a message to the receiver, if that listens: 0 for the cancel button.</summary>
    public static void ShowNativePopup(string? title, string? message, string? cancelButtonTitle, IEnumerable<string?>? otherButtonTitles,
        SceneObject? nativePopupDelegate, bool setCancelable)
    {
        if (string.IsNullOrEmpty(cancelButtonTitle))
        {
            Dekorvo.LogError("Utils: A Native Popup must have a cancel button.");
            return;
        }
        if (string.IsNullOrEmpty(title) && string.IsNullOrEmpty(message))
        {
            Dekorvo.LogError("Utils: A Native Popup must have a title or a message.");
            return;
        }

        var others = (otherButtonTitles ?? []).OfType<string>().Where(text => text.Length > 0);
        int pressed = SystemPopup.Show(new(title ?? "", message ?? "", [cancelButtonTitle, .. others]) { IsCancellable = setCancelable });
        if (nativePopupDelegate.Exists() && nativePopupDelegate.Get<INativePopupListener>() != null)
        {
            string method = pressed == 0 ? nameof(INativePopupListener.OnNativePopupCancel) : nameof(INativePopupListener.OnNativePopupOtherButton);
            PluginMessages.Send(nativePopupDelegate.Name, method, pressed.ToString(CultureInfo.InvariantCulture));
        }
    }
}
