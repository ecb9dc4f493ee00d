using System.Text;
using eResponse = KorvoStudios.AgeGates.Challenges.AgeGateChallenge.eResponse;

namespace KorvoStudios.AgeGates;

/// <summary>
/// The gate in front of what is meant for parents: it holds one challenge, collects what is typed, has it judged, says how that
/// went, and tells the result a moment later. Others ask for it through an <see cref="AgeGateBuilder"/>.
/// </summary>
public class AgeGate : Component
{
    public const string BIRTHYEAR_SAVE_KEY = "BIRTHYEAR";
    public const string UNDERAGE_SAVE_KEY = "UNDERAGE";
    public const string KEYPAD_NUMBER_LOCALIZED_KEY = "AGEGATE_DIGIT_";
    public const eChallengeType DEFAULT_CHALLENGE_TYPE = eChallengeType.SEQUENCE;

    /// <summary>Somebody may write a document's delay in milliseconds, and no parent gets out meanwhile.</summary>
    private const float MOST_SECONDS_FOR_MESSAGE = 5f;

    /// <summary>What it asks.</summary>
    public enum eChallengeType
    {
        DEFAULT = 0,
        AGE = 1,
        BIRTH_YEAR = 2,
        MULTIPLICATION = 3,
        SEQUENCE = 4,
        SHAPE = 5,
        CUSTOM_MIXED_AUDIENCE_GATE = 6,
        SHAPE_IMAGE = 7,
        ACCESS_CODE = 8,
        EXIT_GATE = 9,
        EXIT_SHAPE_IMAGE = 10,
    }

    public enum eResult
    {
        SUCCESS = 0,
        FAILED = 1,
        CANCELLED = 2,
    }

    public static class LocalizationKeys
    {
        public const string FAILURE = "AGEGATE_FAIL";
        public const string RETRY = "AGEGATE_TRY";
        public const string SUCCESS = "AGEGATE_VALID";
    }

    [Authored] public eChallengeType m_ChallengeType = DEFAULT_CHALLENGE_TYPE;

    /// <summary>Seconds, for challenges that have no delay of their own.</summary>
    [Authored] public float m_MessageDisplayDelayDuration = 1f;

    /// <summary>None on the screens that are made of touch buttons.</summary>
    [Authored] public AgeGateViewUI? m_AgeGateViewUI;

    protected readonly Timer m_WaitTimer = new(useUnscaledTime: true);
    protected readonly StringBuilder m_UserInput = new();
    protected readonly StringBuilder m_LocalizedUserInput = new();
    protected AgeGateConfiguration? m_Configuration;

    public event Action<eResult>? ResultReceived;

    public IAgeGateLabels? Labels { get; private set; }

    public IAgeGateKeypad? Keypad { get; private set; }

    public AgeGateChallenge? Challenge { get; private set; }

    /// <summary>Setting it asks a new question of that kind.</summary>
    public eChallengeType ChallengeType
    {
        get => m_ChallengeType;
        set => SetChallengeType(value);
    }

    /// <summary>For the challenges that are made from now on.</summary>
    public Dictionary<string, object?>? ChallengeParameters { get; set; }

    /// <inheritdoc cref="ChallengeParameters"/>
    public bool SaveBirthYear { get; set; }

    public bool ShowResultMessage { get; set; } = true;

    public eResult Result { get; private set; } = eResult.CANCELLED;

    public int MaxRetryCount
    {
        get => GetMaxRetryCount();
        set => SetMaxRetryCount(value);
    }

    /// <summary>By its exact name. The question for the age has none: it accepts every child.</summary>
    public static eChallengeType GetChallengeType(string? name) => name switch
    {
        BirthYearChallenge.NAME => eChallengeType.BIRTH_YEAR,
        ShapeChallenge.NAME => eChallengeType.SHAPE,
        ExitGateImageChallenge.NAME => eChallengeType.EXIT_SHAPE_IMAGE,
        SequenceChallenge.NAME => eChallengeType.SEQUENCE,
        ShapeImageChallenge.NAME => eChallengeType.SHAPE_IMAGE,
        ExitGateChallenge.NAME => eChallengeType.EXIT_GATE,
        AccessCodeChallenge.NAME => eChallengeType.ACCESS_CODE,
        MultiplicationChallenge.NAME => eChallengeType.MULTIPLICATION,
        _ => eChallengeType.DEFAULT,
    };

    protected override void OnCreate()
    {
        Keypad = GetInChildren<IAgeGateKeypad>(includeInactive: true);
        Labels = GetInChildren<IAgeGateLabels>(includeInactive: true);
        AgeGateInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        OnConfigurationUpdated(AgeGateInitializer.Configuration);
    }

    protected override void OnEnable() => RegisterDelegates();

    protected override void OnStart() => SetChallengeType(m_Configuration?.AgeGateChallengeType ?? m_ChallengeType);

    protected override void OnUpdate() => UpdateTimers();

    protected override void OnDisable() => UnregisterDelegates();

    protected override void OnDestroy() => AgeGateInitializer.ConfigurationUpdated -= OnConfigurationUpdated;

    public void SetChallengeType(eChallengeType type)
    {
        m_ChallengeType = type;
        m_AgeGateViewUI?.RestoreLayout();
        Challenge = CreateChallenge(type);
        InitializeChallenge();
    }

    public void SetChallenge(AgeGateChallenge? challenge)
    {
        Challenge = challenge;
        ClearUserInput();
    }

    /// <param name="location">In capitals.</param>
    public void CheckOverrideLocation(string location)
    {
        if (m_Configuration?.GetLocationOverride(location) is { } type && type != m_ChallengeType)
            SetChallengeType(type);
    }

    public virtual AgeGateChallenge CreateChallenge(eChallengeType type)
    {
        var frame = m_AgeGateViewUI;
        int minAge = m_Configuration?.MinimumAge ?? AgeGateChallenge.DEFAULT_MIN_AGE;
        int maxAge = m_Configuration?.MaximumAge ?? AgeGateChallenge.DEFAULT_MAX_AGE;
        var pictures = m_Configuration?.ExitGateImages ?? AgeGateConfiguration.Defaults.EXIT_GATE_IMAGES;
        switch (type)
        {
            case eChallengeType.AGE:
                return new MixedAudienceChallenge { MinAge = minAge, MaxAge = maxAge };
            case eChallengeType.BIRTH_YEAR:
                var birthYear = new BirthYearChallenge(frame) { MixedAudienceChallenge = SaveBirthYear, MinAge = minAge, MaxAge = maxAge };
                if (m_Configuration is not null)
                    birthYear.AdultAge = AdvertisementHelper.AdulthoodAge;
                return birthYear;
            case eChallengeType.MULTIPLICATION:
                return new MultiplicationChallenge();
            case eChallengeType.ACCESS_CODE:
                return new AccessCodeChallenge();

            // a screen without a frame has number keys only
            case eChallengeType.SHAPE when frame is not null:
                return new ShapeChallenge(frame);
            case eChallengeType.SHAPE_IMAGE when frame is not null:
                return new ShapeImageChallenge(frame, ChallengeParameters);
            case eChallengeType.EXIT_GATE when frame is not null:
                return new ExitGateChallenge(frame, pictures);
            case eChallengeType.EXIT_SHAPE_IMAGE when frame is not null:
                frame.ShowExitGateESRBLogo = m_Configuration is { ShowESRBLogoInExitGate: true };
                return new ExitGateImageChallenge(frame, pictures, ChallengeParameters);
            default:
                return new SequenceChallenge();
        }
    }

    /// <summary>A new question of the same challenge, which goes on counting the wrong answers.</summary>
    public void InitializeChallenge()
    {
        if (Challenge is { } challenge)
        {
            challenge.Reset();
            Keypad?.EnableOkButton = challenge.EnableOkButton;
            Keypad?.EnableResetInputButton = challenge.EnableResetInputButton;
            foreach (var (digit, text) in (m_AgeGateViewUI?.Keypad?.ButtonDigitTexts ?? []).Index())
                text.LocalizationKey = KEYPAD_NUMBER_LOCALIZED_KEY + digit;
            Labels?.ChallengePrompt = challenge.Prompt;
            Labels?.Title = challenge.Title;
            Labels?.TopTitle = challenge.TopTitle;
            Labels?.MiddleTitle = challenge.MiddleTitle;
        }
        ClearUserInput();
        UnlockKeypad();

        // who taps on at one picture would guess again and again
        if (Challenge is PictureChallenge)
            Touches.AwaitPause(isCostly: true);
    }

    public int GetMaxRetryCount() => Challenge?.MaxRetryCount ?? 0;

    public void SetMaxRetryCount(int count) => Challenge?.MaxRetryCount = count;

    public void LockKeypad() => Keypad?.IsInteractable = false;

    public void UnlockKeypad() => Keypad?.IsInteractable = true;

    public string GetUserInput() => m_UserInput.ToString();

    public string GetLocalizedUserInput() => m_LocalizedUserInput.ToString();

    public void ClearUserInput()
    {
        m_UserInput.Clear();
        m_LocalizedUserInput.Clear();
        ShowUserInput();
    }

    public virtual void Backspace()
    {
        if (m_UserInput.Length == 0 && m_LocalizedUserInput.Length == 0)
            return;
        m_UserInput.Length = System.Math.Max(0, m_UserInput.Length - 1);
        m_LocalizedUserInput.Length = System.Math.Max(0, m_LocalizedUserInput.Length - 1);
        ShowUserInput();
    }

    /// <summary>Nothing is judged while the last answer's message shows.</summary>
    public void AttemptChallenge(string value)
    {
        if (value.Length > 0 && !m_WaitTimer.IsStarted)
            Challenge?.Attempt(value, OnChallengeResponseReceived);
    }

    /// <summary>Locks the keys, shows the message, and calls back when it has been there long enough.</summary>
    public void DisplayMessage(string messageKey, params Action[] callbacks)
    {
        LockKeypad();
        if (ShowResultMessage)
        {
            ClearUserInput();
            Labels?.UserInput = AgeGateUtilities.GetLocalizedText(messageKey);
        }
        float delay = Challenge?.MessageDisplayDelayDuration ?? AgeGateChallenge.NO_DELAY_OF_ITS_OWN;
        if (delay == AgeGateChallenge.NO_DELAY_OF_ITS_OWN)
            delay = m_MessageDisplayDelayDuration;
        StartWaitTimer(System.Math.Min(delay, MOST_SECONDS_FOR_MESSAGE), (Action?)Delegate.Combine(callbacks));
    }

    public void StartWaitTimer(float seconds, Action? callback)
    {
        if (callback is null)
            return;
        m_WaitTimer.m_OnDone = callback.Invoke;
        m_WaitTimer.Start(seconds);
    }

    /// <summary>Takes back an answer whose result hasn't been told yet, and takes no more keys.</summary>
    public void Cancel()
    {
        m_WaitTimer.Stop();
        Result = eResult.CANCELLED;
        ClearUserInput();
        LockKeypad();
    }

    public void SignalResult() => ResultReceived?.Invoke(Result);

    protected virtual void RegisterDelegates()
    {
        if (Keypad is null)
            return;
        Keypad.ButtonReleased += OnButtonReleased;
        Keypad.OKButtonReleased += AttemptUserInput;
        Keypad.ResetInputButtonReleased += ClearUserInput;
        Keypad.BackspacePressed += OnBackspacePressed;
    }

    protected virtual void UnregisterDelegates()
    {
        if (Keypad is null)
            return;
        Keypad.ButtonReleased -= OnButtonReleased;
        Keypad.OKButtonReleased -= AttemptUserInput;
        Keypad.ResetInputButtonReleased -= ClearUserInput;
        Keypad.BackspacePressed -= OnBackspacePressed;
    }

    protected virtual void UpdateTimers() => m_WaitTimer.Update();

    protected virtual void OnChallengeFailed()
    {
        Result = eResult.FAILED;
        m_AgeGateViewUI?.Shake();
        DisplayMessage(LocalizationKeys.FAILURE, SignalResult);
    }

    protected virtual void OnChallengeRetry()
    {
        m_AgeGateViewUI?.Shake();
        DisplayMessage(LocalizationKeys.RETRY, InitializeChallenge);
    }

    protected virtual void OnChallengeSucceeded()
    {
        Result = eResult.SUCCESS;
        DisplayMessage(LocalizationKeys.SUCCESS, SignalResult);
    }

    protected virtual void OnButtonReleased(string value, string displayedValue)
    {
        // a palm must not guess
        if (Challenge is PictureChallenge && !Touches.AreDeliberate)
            return;
        if (value.Length == 0 || (Challenge is { MaxInputLength: >= 0 and var most } && m_UserInput.Length >= most))
            return;
        m_UserInput.Append(value);
        m_LocalizedUserInput.Append(displayedValue);
        ShowUserInput();
        if (Challenge is { ChallengeOnButtonPress: true })
            AttemptUserInput();
    }

    protected void AttemptUserInput() => AttemptChallenge(GetUserInput());

    protected void ShowUserInput() => Labels?.UserInput = m_LocalizedUserInput.Length > 0 ? GetLocalizedUserInput() : GetUserInput();

    private void OnBackspacePressed()
    {
        // the answer is given: its message stays
        if (!m_WaitTimer.IsStarted)
            Backspace();
    }

    private void OnChallengeResponseReceived(eResponse response)
    {
        switch (response)
        {
            case eResponse.FAIL:
                OnChallengeFailed();
                break;
            case eResponse.RETRY:
                OnChallengeRetry();
                break;
            case eResponse.SUCCESS:
                OnChallengeSucceeded();
                break;
        }
    }

    private void OnConfigurationUpdated(AgeGateConfiguration? configuration) => m_Configuration = configuration ?? m_Configuration;
}
