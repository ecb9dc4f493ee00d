using Keys = KorvoStudios.AgeGates.AgeGateView.FlowParameterKeys;

namespace KorvoStudios.AgeGates;

/// <summary>
/// A request for the gate: fill it, subscribe, then show it. While the flow is busy or a gate is open the request is dropped and no
/// event ever comes, so nobody may lock himself until <see cref="Closed"/>.
/// </summary>
public sealed class AgeGateBuilder
{
    public const string DEFAULT_FLOW_ACTION = "GO_TO_AGE_GATE";
    public const string DEFAULT_NOTE_MESSAGE = "AGEGATE_LEAVING_APP";

    public event Action? Opened;

    /// <summary>After one of the three others, when the gate has left the flow: the next action can be fired from here.</summary>
    public event Action<AgeGate.eResult>? Closed;

    public event Action? Succeeded;

    public event Action? Failed;

    public event Action? Cancelled;

    /// <summary>DEFAULT: what the configuration chooses.</summary>
    public AgeGate.eChallengeType ChallengeType { get; set; }

    /// <summary>None: the game's usual one.</summary>
    public KUIStyleResource? Style { get; set; }

    /// <summary>The question for the year of birth accepts children too, and keeps the year.</summary>
    public bool SaveBirthYear { get; set; }

    public bool ShowCloseButton { get; set; } = true;
    public bool ShowChallengeMessage { get; set; } = true;
    public bool ShowTitle { get; set; } = true;
    public bool ShowResultMessage { get; set; } = true;

    /// <summary>The <see cref="NoteMessage"/> shows.</summary>
    public bool ShowLeavingAgeGate { get; set; } = true;

    /// <summary>A tap beside the gate closes it.</summary>
    public bool FullScreenCloseButtonEnabled { get; set; } = true;

    /// <summary>So many wrong answers end the gate. 0: the challenge's own number.</summary>
    public int MaxAttempts { get; set; } = 2;

    public string FlowAction { get; set; } = DEFAULT_FLOW_ACTION;

    /// <summary>Leads on to another screen after the right answer. That takes the gate's place, so the one below doesn't flash up between them.</summary>
    public string NextAction { get; set; } = "";

    /// <summary>A key of the string tables.</summary>
    public string NoteMessage { get; set; } = DEFAULT_NOTE_MESSAGE;

    /// <summary>For the challenges with an app's picture; see their keys.</summary>
    public Dictionary<string, object?> ChallengeParameters { get; } = [];

    /// <summary>Sent along, in place of the request's own of the same key.</summary>
    public Dictionary<string, object?> FlowParameters { get; } = [];

    public static void SafeInvoke(Action? callback) => callback?.Invoke();

    /// <summary>False when the flow refuses it: no event will come.</summary>
    public bool ShowAgeGate() => ShowAgeGate(CreateFlowParameters());

    /// <inheritdoc cref="ShowAgeGate()"/>
    public bool ShowAgeGate(Dictionary<string, object?>? parameters) => AgeGateView.TriggerFlowAction(FlowAction, parameters);

    /// <summary>Who subscribes to <see cref="Closed"/> after this is not told.</summary>
    public Dictionary<string, object?> CreateFlowParameters()
    {
        var parameters = new Dictionary<string, object?>
        {
            [Keys.STYLE] = Style,
            [Keys.Actions.OPENED] = () => SafeInvoke(Opened),
            [Keys.Actions.CLOSED] = OnClosed + Closed,
            [Keys.MAX_ATTEMPTS] = MaxAttempts,
            [Keys.SAVE_BIRTHYEAR] = SaveBirthYear,
            [Keys.SHOW_CHALLENGE_MESSAGE] = ShowChallengeMessage,
            [Keys.SHOW_TITLE] = ShowTitle,
            [Keys.SHOW_CLOSE_BUTTON] = ShowCloseButton,
            [Keys.SHOW_RESULT_MESSAGE] = ShowResultMessage,
            [Keys.SHOW_LEAVING_NOTE] = ShowLeavingAgeGate,
            [Keys.FULL_SCREEN_CLOSE_BUTTON] = FullScreenCloseButtonEnabled,
            [Keys.CHALLENGE_PARAMETERS] = ChallengeParameters,
            [Keys.NOTE_MESSAGE] = NoteMessage,
        };
        if (ChallengeType != AgeGate.eChallengeType.DEFAULT)
            parameters[Keys.CHALLENGE_TYPE] = ChallengeType;
        if (NextAction.Length > 0)
            parameters[Keys.NEXT_ACTION] = NextAction;
        parameters.AddRange(FlowParameters, overwriteExisting: true);
        return parameters;
    }

    private void OnClosed(AgeGate.eResult result) => SafeInvoke(result switch
    {
        AgeGate.eResult.SUCCESS => Succeeded,
        AgeGate.eResult.FAILED => Failed,
        _ => Cancelled,
    });
}
