/*
 * Runs an age gate whose validate button lights up once an age seems complete. A key press extends
 * the input in OnButtonReleased; OnKeyboardRelease then either validates at once at three digits
 * or starts m_ValidAgeTimer, which ends in SetValidateButtonActive. Backspace and the clear button
 * pass through OnInputShortened, which unlocks the keypad and withdraws the validation when
 * nothing is left. The validate button submits the input, and a success is saved and kept for the
 * telemetry event in OnDestroy.
 */
using System.Globalization;

namespace KorvoStudios.AgeGates;

/// <summary>Asks the player's age for the rules of advertising. It lets children through, so it guards nothing.</summary>
public sealed class MixedAudienceAgeGate : AgeGate
{
    public const string PASSED_MIXED_AUDIENCE_AGE_GATE = "PASSED_MIXED_AUDIENCE_AGE_GATE";

    [Authored] public KUIButton? m_ClearButton;
    [Authored] public KUIButton? m_ValidateButton;
    [Authored] public KUIImage? m_ValidateButtonImage;

    /// <summary>While there is no age yet. None: the picture stays as it is.</summary>
    [Authored] public Sprite? m_CheckmarkSpritePressed;

    [Authored] public Sprite? m_ValidatedCheckmarkSpriteUnpressed;
    [Authored] public Sprite? m_ValidatedCheckmarkSpritePressed;
    [Authored] public Color m_ValidatedCheckmarkSpritePressedColor = Color.White;

    private readonly Timer m_ValidAgeTimer = new();
    /// <summary>
    /// The look set in the scene, kept in OnCreate so that ShowValidateButton can return to it
    /// after the validated look.
    /// </summary>
    private Sprite? m_CheckmarkSpriteUnpressed;
    private Color m_CheckmarkSpriteUnPressedColor;
    /// <summary>
    /// True after a success with an age above AdulthoodAge; a child who passes leaves it false,
    /// like a gate without a success.
    /// </summary>
    private bool m_HasSucceededGate;

    /// <summary>The validate button invites to be pressed.</summary>
    public bool IsValidated { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_ValidateButtonImage is { } image)
            (m_CheckmarkSpriteUnpressed, m_CheckmarkSpriteUnPressedColor) = (image.Sprite, image.Color);
        m_ValidAgeTimer.StartTime = m_Configuration?.AgeEnteredDelay ?? 0f;
        m_ValidAgeTimer.m_OnDone = SetValidateButtonActive;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        KorvoTelemetry.LogEvent("AgeGate.UserType", new() { ["result"] = m_HasSucceededGate.ToString() });
    }

    /// <summary>Always the age, whatever is asked for: these keys take three digits.</summary>
    public override AgeGateChallenge CreateChallenge(eChallengeType type) => base.CreateChallenge(eChallengeType.AGE);

    public override void Backspace()
    {
        base.Backspace();
        OnInputShortened();
    }

    public void SetValidateButtonActive() => SetValidated(true);

    protected override void RegisterDelegates()
    {
        // The base comes first: delegates run in the order they were added, and OnKeyboardRelease
        // has to read the input after the new digit was appended.
        base.RegisterDelegates();
        Keypad?.ButtonReleased += OnKeyboardRelease;
        m_ClearButton?.Released += OnClearButtonReleased;
        m_ValidateButton?.Released += OnValidateButtonReleased;
        m_ValidateButton?.StateShown += ShowValidateButton;
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        Keypad?.ButtonReleased -= OnKeyboardRelease;
        m_ClearButton?.Released -= OnClearButtonReleased;
        m_ValidateButton?.Released -= OnValidateButtonReleased;
        m_ValidateButton?.StateShown -= ShowValidateButton;
    }

    protected override void UpdateTimers()
    {
        base.UpdateTimers();
        m_ValidAgeTimer.Update();
    }

    protected override void OnButtonReleased(string value, string displayedValue)
    {
        if (value.Length == 0 || m_UserInput.Length >= MixedAudienceChallenge.AGE_STRING_LENGTH)
            return;
        m_UserInput.Append(value);
        ShowUserInput();
        // The third digit locks the keys; OnInputShortened opens them again.
        if (m_UserInput.Length >= MixedAudienceChallenge.AGE_STRING_LENGTH)
            LockKeypad();
    }

    /// <summary>
    /// An age equal to AdulthoodAge leaves the flag false, while the saved pass is set whatever the
    /// age.
    /// </summary>
    protected override void OnChallengeSucceeded()
    {
        // first: the message takes the place of the input
        m_HasSucceededGate = int.TryParse(GetUserInput(), CultureInfo.InvariantCulture, out int age) && age > AdvertisementHelper.AdulthoodAge;
        base.OnChallengeSucceeded();
        SaveManager.Instance.Save(PASSED_MIXED_AUDIENCE_AGE_GATE, true);
    }

    private void OnKeyboardRelease(string value, string displayedValue)
    {
        if (Challenge?.IsValidResponse(GetUserInput()) != true)
            return;
        // Each digit restarts the wait: after "1" and again after "12" it runs anew, and "120"
        // shows the button as ready at once.
        m_ValidAgeTimer.Reset();
        if (m_UserInput.Length == MixedAudienceChallenge.AGE_STRING_LENGTH)
            SetValidateButtonActive();
        else
            m_ValidAgeTimer.Start();
    }

    private void OnClearButtonReleased(IKUIButton button)
    {
        // the answer is given: its message stays
        if (m_WaitTimer.IsStarted)
            return;
        ClearUserInput();
        OnInputShortened();
    }

    private void OnValidateButtonReleased(IKUIButton button) => AttemptUserInput();

    /// <summary>
    /// From "120" to "12" the keypad opens and the button stays validated; an empty input alone
    /// takes that back.
    /// </summary>
    private void OnInputShortened()
    {
        UnlockKeypad();
        if (m_UserInput.Length > 0)
            return;
        // A wait still running would otherwise validate an empty input.
        m_ValidAgeTimer.Reset();
        SetValidated(false);
    }

    private void SetValidated(bool isValidated)
    {
        IsValidated = isValidated;
        ShowValidateButton(m_ValidateButton?.State ?? ControlState.Normal);
    }

    private void ShowValidateButton(ControlState state)
    {
        if (m_ValidateButtonImage is not { } image)
            return;
        var (up, down) = IsValidated ? (m_ValidatedCheckmarkSpriteUnpressed, m_ValidatedCheckmarkSpritePressed) : (m_CheckmarkSpriteUnpressed, m_CheckmarkSpritePressed);
        // Without a pressed sprite the unpressed one of the same pair is used.
        image.Sprite = state == ControlState.Pressed ? down ?? up : up;
        // The validated colour applies in each state, pressed or not.
        image.Color = IsValidated ? m_ValidatedCheckmarkSpritePressedColor : m_CheckmarkSpriteUnPressedColor;
    }
}
