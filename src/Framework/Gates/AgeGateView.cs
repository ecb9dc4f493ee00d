using System.Globalization;

namespace KorvoStudios.AgeGates;

/// <summary>
/// The gate's screen: reads the request, and reports the result to the flow and to whoever asked. They fire their next action from
/// inside <see cref="CloseView"/>, so the gate must close at once: no animation, and no loading screen on "SUCCESS" and "CLOSE".
/// </summary>
public class AgeGateView : KUIView
{
    public const string DEBUG_TAG = "AgeGate";
    public const string TELEMETRY_USER_PROPERTY_AGE_GATE_SUCCESS = "{0}_AgeGateSuccess";
    public const string AGE_GATE_SUCCESSES_SAVE_KEY = "AGE_GATE_SUCCESSES";

    [Authored] public AgeGate? m_AgeGate;

    protected IAgeGateViewUI? m_UI;

    private readonly Dictionary<string, int> m_AgeGateSuccessesTracker = [];
    private Action? m_Opened;
    private Action<AgeGate.eResult>? m_Closed;
    private AgeGate.eResult m_Result = AgeGate.eResult.CANCELLED;
    private object? m_ViewLoadedParameters;
    private string m_NextAction = "";
    private string m_Location = "";
    private string m_FiringLocation = "";
    private ulong? m_RandomState;

    private AgeGate.eChallengeType ChallengeType => m_AgeGate?.ChallengeType ?? AgeGate.eChallengeType.DEFAULT;

    public static bool TriggerFlowAction(string action, Dictionary<string, object?>? parameters) => DialogBuilder.TriggerFlowAction(action, parameters);

    public static AgeGate.eChallengeType ParseChallengeType(object? value)
        => value as AgeGate.eChallengeType? ?? AgeGate.GetChallengeType(value as string);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_UI = GetInChildren<IAgeGateViewUI>(includeInactive: true);
        Touches.LimitToOneFinger(this);
        TouchManager.Instance.CancelAllTouches();
    }

    // a view can be dropped without being closed
    protected override void OnDestroy()
    {
        base.OnDestroy();
        Touches.EndOneFingerLimit(this);
        RestoreRandomState();
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        BackupRandomState();
        ReseedRandom();
        m_Opened = GetParameter(FlowParameterKeys.Actions.OPENED) as Action;
        m_Closed = GetParameter(FlowParameterKeys.Actions.CLOSED) as Action<AgeGate.eResult>;
        m_Location = FromViewKey;
        m_ViewLoadedParameters = GetParameter(FlowParameterKeys.PARAMETER);
        m_NextAction = GetParameter(FlowParameterKeys.NEXT_ACTION) as string ?? "";
        ApplyOptions();

        // what the caller asks for wins over what is configured for its location
        if (m_FiringLocation.Length > 0)
            m_AgeGate?.CheckOverrideLocation(m_FiringLocation);
        if (ParseChallengeType(GetParameter(FlowParameterKeys.CHALLENGE_TYPE)) is not AgeGate.eChallengeType.DEFAULT and var type)
            SetChallengeType(type);
        if (GetParameter(FlowParameterKeys.MAX_ATTEMPTS) is int attempts and > 0)
            m_AgeGate?.MaxRetryCount = attempts;

        KorvoTelemetry.LogEvent($"{(m_FiringLocation.Length > 0 ? m_FiringLocation + "." : "")}AgeGate.{ChallengeType}.Open", null);
        m_AgeGate?.ResultReceived += OnAgeGateResultReceived;
        m_UI?.CloseButtonAction += OnCloseButtonReleased;
    }

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        base.OpenView(parameters);
        m_Opened?.Invoke();
    }

    public override void CloseView(Dictionary<string, object?>? parameters)
    {
        m_AgeGate?.ResultReceived -= OnAgeGateResultReceived;
        m_UI?.CloseButtonAction -= OnCloseButtonReleased;
        if (m_ViewLoadedParameters is SceneObject requester && requester.Exists())
            PluginMessages.SendNow(requester, Messages.CLOSED, parameters?.GetValueOrDefault(ActionNode.ACTION_PARAM) as string ?? "");
        base.CloseView(parameters);
        KorvoTelemetry.LogEvent(DEBUG_TAG, new()
        {
            ["result"] = (m_AgeGate?.Result ?? m_Result).ToString(),
            ["type"] = ChallengeType.ToString(),
            ["location"] = m_FiringLocation.Length > 0 ? m_FiringLocation : m_Location,
            ["failedAttempts"] = (m_AgeGate?.Challenge?.AttemptsCount ?? 0).ToString(CultureInfo.InvariantCulture),
        });
        m_Closed?.Invoke(m_Result);
        (m_Opened, m_Closed) = (null, null);
        Touches.EndOneFingerLimit(this);
    }

    // its result would close what lies above it, and stay behind for whoever closes the gate later
    public override void LoseFocus(Dictionary<string, object?>? parameters)
    {
        m_AgeGate?.Cancel();
        base.LoseFocus(parameters);
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        TriggerFlowAction(FlowActionKeys.CLOSE, null);
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        RestoreRandomState();
    }

    public void SetChallengeType(AgeGate.eChallengeType type) => m_AgeGate?.SetChallengeType(type);

    public void SetChallengeMessageActive(bool isActive) => m_UI?.ShowChallengeMessage = isActive;

    public void SetCloseButtonActive(bool isActive) => m_UI?.ShowCloseButton = isActive;

    public void SetFullScreenCloseButtonEnabled(bool isEnabled) => m_UI?.FullScreenCloseButtonEnabled = isEnabled;

    public void SetNoteMessageActive(bool isActive) => m_UI?.ShowLeavingAppDisclaimer = isActive;

    public void SetShowTitle(bool isShown) => m_UI?.ShowTitle = isShown;

    public void BackupRandomState() => m_RandomState = Dice.State;

    /// <summary>A game that throws its dice from a fixed seed would ask the same question every time.</summary>
    public static void ReseedRandom() => Dice.State = (uint)Time.LocalNow.Ticks;

    public void RestoreRandomState()
    {
        Dice.State = m_RandomState ?? Dice.State;
        m_RandomState = null;
    }

    /// <summary>What the request leaves out stays as the scene has it.</summary>
    private void ApplyOptions()
    {
        Apply(FlowParameterKeys.SAVE_BIRTHYEAR, isOn => m_AgeGate?.SaveBirthYear = isOn);
        Apply(FlowParameterKeys.SHOW_CHALLENGE_MESSAGE, SetChallengeMessageActive);
        Apply(FlowParameterKeys.SHOW_CLOSE_BUTTON, SetCloseButtonActive);
        Apply(FlowParameterKeys.FULL_SCREEN_CLOSE_BUTTON, SetFullScreenCloseButtonEnabled);
        Apply(FlowParameterKeys.SHOW_RESULT_MESSAGE, isOn => m_AgeGate?.ShowResultMessage = isOn);
        Apply(FlowParameterKeys.SHOW_LEAVING_NOTE, SetNoteMessageActive);
        Apply(FlowParameterKeys.SHOW_TITLE, SetShowTitle);
        m_FiringLocation = (GetParameter(FlowParameterKeys.AGE_GATE_FIRING_LOCATION) as string ?? "").ToUpperInvariant();
        m_AgeGate?.ChallengeParameters = GetParameter(FlowParameterKeys.CHALLENGE_PARAMETERS) as Dictionary<string, object?>;

        string note = AgeGateUtilities.GetLocalizedText(AgeGateBuilder.DEFAULT_NOTE_MESSAGE, "");
        m_AgeGate?.Labels?.BottomTitle = GetParameter(FlowParameterKeys.NOTE_MESSAGE) is string key ? AgeGateUtilities.GetLocalizedText(key, note) : note;

        void Apply(string option, Action<bool> set)
        {
            if (GetParameter(option) is bool isOn)
                set(isOn);
        }
    }

    private void OnAgeGateResultReceived(AgeGate.eResult result)
    {
        m_Result = result;
        bool isPassed = result == AgeGate.eResult.SUCCESS;
        if (isPassed && m_FiringLocation.Length > 0)
            CountSuccess(m_FiringLocation);
        var parameters = new Dictionary<string, object?> { [FlowParameterKeys.PARAMETER] = m_ViewLoadedParameters, [FlowParameterKeys.RESULT] = result };
        if (!isPassed || !TriggerFlowAction(m_NextAction, parameters))
            TriggerFlowAction(isPassed ? FlowActionKeys.SUCCESS : FlowActionKeys.CLOSE, parameters);
    }

    private void CountSuccess(string location)
    {
        string key = $"{AGE_GATE_SUCCESSES_SAVE_KEY}_{location}";
        int count = m_AgeGateSuccessesTracker[location] = SaveManager.Instance.Load(key, 0) + 1;
        SaveManager.Instance.Save(key, count);
        KorvoTelemetry.SetUserProperties(new Dictionary<string, string>
        {
            [string.Format(CultureInfo.InvariantCulture, TELEMETRY_USER_PROPERTY_AGE_GATE_SUCCESS, location)] = count.ToString(CultureInfo.InvariantCulture),
        });
    }

    private void OnCloseButtonReleased() => TriggerFlowAction(FlowActionKeys.CLOSE, null);

    public static class FlowActionKeys
    {
        public const string CLOSE = "CLOSE";
        public const string SUCCESS = "SUCCESS";
    }

    public static class Messages
    {
        /// <summary>To the scene object that came as "PARAMETER", with the name of the action that closed the gate.</summary>
        public const string CLOSED = "OnAgeGateClosed";
    }

    public static new class FlowParameterKeys
    {
        public const string AGE_GATE_FIRING_LOCATION = "AGE_GATE_FIRING_LOCATION";
        public const string CHALLENGE_PARAMETERS = "CHALLENGE_PARAMETERS";
        public const string CHALLENGE_TYPE = "CHALLENGE_TYPE";
        public const string FULL_SCREEN_CLOSE_BUTTON = "FULL_SCREEN_CLOSE_BUTTON";
        public const string LOCATION = "LOCATION";
        public const string MAX_ATTEMPTS = "MAX_ATTEMPTS";
        public const string NEXT_ACTION = "NEXT_ACTION";
        public const string NOTE_MESSAGE = "NOTE_MESSAGE";
        public const string PARAMETER = "PARAMETER";
        public const string RESULT = "RESULT";
        public const string SAVE_BIRTHYEAR = "SAVE_BIRTHYEAR";
        public const string SHOW_CHALLENGE_MESSAGE = "SHOW_CHALLENGE_MESSAGE";
        public const string SHOW_CLOSE_BUTTON = "SHOW_CLOSE_MESSAGE";
        public const string SHOW_LEAVING_NOTE = "SHOW_NOTE_MESSAGE";
        public const string SHOW_RESULT_MESSAGE = "SHOW_RESULT_MESSAGE";
        public const string SHOW_TITLE = "SHOW_TITLE";
        public const string STYLE = KUIView.FlowParameterKeys.STYLE;

        public static class Actions
        {
            public const string CLOSED = "CLOSED_ACTION";
            public const string OPENED = "OPENED_ACTION";
        }

        public static class Text
        {
            public const string TITLE = "TITLE";
        }
    }
}
