/*
 * Turns button events into telemetry: a handler runs the base effect, LogIf checks the flag for
 * that event, and the instance LogEvent builds the full name and hands it on with Parameters to
 * the static LogEvent, which passes a copy to KorvoTelemetry. The four log flags start out false,
 * so nothing is reported until one is set. Parameters belongs to the effect and is kept from one
 * event to the next, so an entry put there goes out with later events too.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Reports what is done with its button. Events are called "Paid.NAME_Tapped" and the like.</summary>
public sealed class TelemetryButtonEffect : KUIButtonEffect
{
    public const string STATE_DELIMITER = "_";
    public const string TOKEN_DELIMITER = ".";

    [Authored] public string m_EventName = "";
    [Authored] public bool m_LogDeselectedEvent;
    [Authored] public bool m_LogPressedEvent;
    [Authored] public bool m_LogReleasedEvent;
    [Authored] public bool m_LogSelectedEvent;
    [Authored] public bool m_PrependUserType = true;

    /// <summary>
    /// These words become the last part of the reported event names, so changing one changes the
    /// name under which events arrive.
    /// </summary>
    public static class EventTypeNames
    {
        public const string PRESSED = "Tapped";
        public const string RELEASED = "Released";
        public const string SELECTED = "Selected";
        public const string DESELECTED = "Deselected";
    }

    public static class EventParameters
    {
        public const string TOGGLED = "Toggled";
    }

    public static class UserTypeNames
    {
        public const string PAID = "Paid";
    }

    [Authored] public Dictionary<string, string> Parameters { get; set; } = [];

    public static string GetUserTypeName() => UserTypeNames.PAID;

    public static void LogEvent(string eventName, Dictionary<string, string> parameters)
    {
        // reports are sent later, and the next one changes the map
        if (eventName.Length > 0)
            KorvoTelemetry.LogEvent(eventName, new(parameters));
    }

    public void LogEvent(string eventType)
    {
        if (eventType.Length == 0)
            return;
        if (m_Button is KUIToggle toggle)
            Parameters[EventParameters.TOGGLED] = toggle.IsOn ? "False" : "True";
        LogEvent(FormatEventName(m_EventName, eventType), Parameters);
    }

    /// <summary>
    /// With the name Shop and the type Released this gives Paid.Shop_Released, or Shop_Released
    /// when m_PrependUserType is off.
    /// </summary>
    public string FormatEventName(string eventName, string eventType)
        => (m_PrependUserType ? GetUserTypeName() + TOKEN_DELIMITER : "") + eventName + STATE_DELIMITER + eventType;

    protected override void OnButtonPressed(IKUIButton button)
    {
        base.OnButtonPressed(button);
        LogIf(m_LogPressedEvent, EventTypeNames.PRESSED);
    }

    protected override void OnButtonReleased(IKUIButton button)
    {
        base.OnButtonReleased(button);
        LogIf(m_LogReleasedEvent, EventTypeNames.RELEASED);
    }

    protected override void OnButtonSelected(IKUIButton button)
    {
        base.OnButtonSelected(button);
        LogIf(m_LogSelectedEvent, EventTypeNames.SELECTED);
    }

    protected override void OnButtonDeselected(IKUIButton button)
    {
        base.OnButtonDeselected(button);
        LogIf(m_LogDeselectedEvent, EventTypeNames.DESELECTED);
    }

    private void LogIf(bool isWanted, string eventType)
    {
        if (isWanted)
            LogEvent(eventType);
    }
}
