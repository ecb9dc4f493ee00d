/*
 * Holds the references that challenges use to arrange the gate's screen, and handles its ways out.
 * Switches set by the request are kept in fields, so RestoreLayout can apply them again after it
 * has put the scene's own layout back. That layout is recorded on the first RestoreLayout call,
 * which therefore has to come before a challenge changes anything. The three closing buttons share
 * one pair of handlers: the press decides whether it came too soon after the screen appeared, and
 * the release invokes CloseButtonAction or drops it.
 */
namespace KorvoStudios.AgeGates.UI;

/// <summary>The frame of the gate's screen. It holds the parts of all challenges, and each challenge arranges those that it needs.</summary>
public sealed class AgeGateViewUI : Component, IAgeGateViewUI, IKUIStylable
{
    private const float SHAKE_SECONDS = 0.7f;

    [Authored] public KUIButton? m_CloseButton;
    [Authored] public Rectangle? m_CloseButtonGraphic;
    [Authored] public KUIButton? m_FullScreenCloseButton;
    [Authored] public KUIText? m_LeavingAppDisclaimerText;
    [Authored] public SceneObject? m_ChallengeMessage;
    [Authored] public SceneObject? m_TitleText;
    [Authored] public KUIImage? m_TopSectionBackground;
    [Authored] public SceneObject? m_ChallengePromptText;
    [Authored] public SceneObject? m_UserInputField;
    [Authored] public SceneObject? m_KeypadNumbers;
    [Authored] public SceneObject? m_InputLayout;
    [Authored] public Rectangle? m_Background;
    [Authored] public KUIGrayscaleImage? m_BackgroundGrayscaleImage;
    [Authored] public ColumnLayout? m_VerticalLayout;
    [Authored] public ColumnLayout? m_RightTextVerticalLayout;
    [Authored] public AgeGateKeypad? m_Keypad;
    [Authored] public AgeGateLabels? m_Labels;
    [Authored] public SceneObject? m_KeypadShapes;
    [Authored] public KUIGrayscaleImage? m_KeypadBackground;
    [Authored] public KUIImage? m_AppImage;
    [Authored] public KUIImage? m_TitleBackground;
    [Authored] public SceneObject? m_KeypadTShirt;
    [Authored] public SceneObject? m_ExitGateContent;
    [Authored] public ExitGateTitleText? m_ExitGateTitleText;
    [Authored] public KUIButton? m_ExitGateBackButton;
    [Authored] public KUIImage? m_ExitGateAppImage;
    [Authored] public KUIImage? m_ExitGateAppImageOutline;
    [Authored] public SceneObject? m_ExitGateESRBLogo;
    [Authored] public SoundClip? m_ExitGateFailSFX;

    private bool m_ShowChallengeMessage = true;
    private bool m_ShowCloseButton = true;
    private bool m_ShowLeavingAppDisclaimer = true;
    private bool m_FullScreenCloseButtonEnabled = true;
    private bool m_ShowTitle = true;
    /// <summary>
    /// Null until the first RestoreLayout; afterwards it holds the setters that bring back the
    /// recorded values.
    /// </summary>
    private Action? m_RestoreSceneLayout;
    private Tween? m_Shake;
    private float m_ShownSince;
    /// <summary>
    /// Carries the verdict from press to release, since a slow release may come after the double
    /// click time has run out.
    /// </summary>
    private bool m_IsPressTooEarly;

    public Action? CloseButtonAction { get; set; }

    public bool ShowChallengeMessage { get => m_ShowChallengeMessage; set => SetShowChallengeMessage(value); }
    public bool ShowCloseButton { get => m_ShowCloseButton; set => SetShowCloseButton(value); }
    public bool ShowLeavingAppDisclaimer { get => m_ShowLeavingAppDisclaimer; set => SetShowLeavingAppDisclaimer(value); }
    public bool FullScreenCloseButtonEnabled { get => m_FullScreenCloseButtonEnabled; set => SetFullScreenButtonState(value); }
    public bool ShowTitle { get => m_ShowTitle; set => SetShowTitle(value); }
    public bool ShowExitGateESRBLogo { set => SetShowExitGateESRBLogo(value); }

    /// <summary>The game's usual one until the view has read its request.</summary>
    public KUIStyleResource? Style { get => field ?? KUIView.ParseStyleResource(null); set; }

    public AgeGateKeypad? Keypad => m_Keypad;
    public AgeGateLabels? Labels => m_Labels;
    public SceneObject? ChallengePromptText => m_ChallengePromptText;
    public SceneObject? UserInputField => m_UserInputField;
    public SceneObject? KeypadNumbers => m_KeypadNumbers;
    public SceneObject? KeypadShapes => m_KeypadShapes;
    public SceneObject? KeypadTShirt => m_KeypadTShirt;
    public SceneObject? ExitGateContent => m_ExitGateContent;
    public SceneObject? InputLayout => m_InputLayout;
    public KUIImage? TopSectionBackground => m_TopSectionBackground;
    public Rectangle? Background => m_Background;
    public KUIGrayscaleImage? BackgroundGrayscaleImage => m_BackgroundGrayscaleImage;
    public KUIGrayscaleImage? KeypadBackground => m_KeypadBackground;
    public KUIImage? AppImage => m_AppImage;
    public KUIImage? TitleBackground => m_TitleBackground;
    public ExitGateTitleText? ExitGateTitle => m_ExitGateTitleText;
    public KUIImage? ExitGateAppImage => m_ExitGateAppImage;
    public KUIText? LeavingAppDisclaimerText => m_LeavingAppDisclaimerText;
    public ColumnLayout? RightTextVerticalLayout => m_RightTextVerticalLayout;
    public ColumnLayout? VerticalLayout => m_VerticalLayout;
    public Rectangle? CloseButtonGraphic => m_CloseButtonGraphic;

    /// <summary>What holds the note: its text comes and goes by itself, with its words.</summary>
    public SceneObject? LeavingAppDisclaimer => m_LeavingAppDisclaimerText?.Owner.Parent;

    /// <summary>
    /// OnEnable and OnDisable both go through this list, so a button added here is attached and
    /// detached alike. Entries may be null.
    /// </summary>
    private KUIButton?[] WaysOut => [m_CloseButton, m_ExitGateBackButton, m_FullScreenCloseButton];

    protected override void OnEnable()
    {
        // Starts the double click window anew each time the screen is enabled. Unscaled time keeps
        // it the same length when the game's time is slowed or stopped.
        m_ShownSince = Time.UnscaledNow;
        foreach (var button in WaysOut)
        {
            button?.Pressed += OnCloseButtonPressed;
            button?.Released += OnCloseButtonReleased;
        }
    }

    protected override void OnDisable()
    {
        foreach (var button in WaysOut)
        {
            button?.Pressed -= OnCloseButtonPressed;
            button?.Released -= OnCloseButtonReleased;
        }
    }

    /// <summary>
    /// The assignment inside the call stores the flag and passes it on, so the getter is right even
    /// when the part is missing.
    /// </summary>
    public void SetShowChallengeMessage(bool isShown) => Show(m_ChallengeMessage, m_ShowChallengeMessage = isShown);

    public void SetShowCloseButton(bool isShown) => Show(m_CloseButton?.Owner, m_ShowCloseButton = isShown);

    public void SetShowLeavingAppDisclaimer(bool isShown) => Show(LeavingAppDisclaimer, m_ShowLeavingAppDisclaimer = isShown);

    public void SetShowTitle(bool isShown) => Show(m_TitleText, m_ShowTitle = isShown);

    public void SetShowExitGateESRBLogo(bool isShown) => Show(m_ExitGateESRBLogo, isShown);

    /// <summary>
    /// Switches the button component only; its object stays as active as it was.
    /// </summary>
    public void SetFullScreenButtonState(bool isEnabled)
    {
        m_FullScreenCloseButtonEnabled = isEnabled;
        m_FullScreenCloseButton?.Enabled = isEnabled;
    }

    /// <summary>
    /// Acts only when both the picture and its outline are set; with one missing, neither changes.
    /// </summary>
    public void HideExitGateAppImage()
    {
        if (m_ExitGateAppImage is not null && m_ExitGateAppImageOutline is not null)
            m_ExitGateAppImage.Enabled = m_ExitGateAppImageOutline.Enabled = false;
    }

    /// <summary>
    /// The picture's object stays active with its image switched off, while the outline's object
    /// goes inactive as a whole. RememberLayout therefore keeps both the active and the enabled
    /// state of these two.
    /// </summary>
    public void ShowEmptyExitGateAppImage()
    {
        if (m_ExitGateAppImage is null || m_ExitGateAppImageOutline is null)
            return;
        m_ExitGateAppImage.Enabled = false;
        m_ExitGateAppImage.Owner.IsActive = true;
        m_ExitGateAppImageOutline.Owner.IsActive = false;
    }

    /// <summary>
    /// Undoes what the last challenge has arranged, and keeps what the request has set. The configured challenge always comes first,
    /// so the requested one would find its keys hidden, or the other's beside them.
    /// </summary>
    public void RestoreLayout()
    {
        // Recorded once only. A later recording would take the last challenge's arrangement for
        // the scene's own.
        m_RestoreSceneLayout ??= RememberLayout();
        m_RestoreSceneLayout();
        m_BackgroundGrayscaleImage?.SetStyle(Style);
        m_KeypadBackground?.SetStyle(Style);
        // The close button and the note are not among the recorded parts, so their state comes
        // from the stored flags instead.
        SetShowCloseButton(m_ShowCloseButton);
        SetShowLeavingAppDisclaimer(m_ShowLeavingAppDisclaimer);
    }

    /// <summary>
    /// Each call plays the sound, but a shake that is still running is not started again.
    /// </summary>
    public void DoFailFeedback()
    {
        Shake();
        AudioManager.Instance?.PlaySFX(m_ExitGateFailSFX);
    }

    public void Shake()
    {
        // a second one would come to rest where the first has just swung to
        if (m_Shake is not { IsRunning: true })
            m_Shake = Tweens.PunchPosition(Transform, new(30f, 0f, 0f), SHAKE_SECONDS, vibrato: 10, elasticity: 0.3f);
    }

    /// <summary>
    /// If DOUBLE_CLICK_SECONDS were 0.5 and the screen appeared at 10.0, a press at 10.3 would be
    /// dropped even if released at 11.0, while a press at 10.6 would close the gate.
    /// </summary>
    public void OnCloseButtonReleased(IKUIButton button)
    {
        if (!m_IsPressTooEarly)
            CloseButtonAction?.Invoke();
        m_IsPressTooEarly = false;
    }

    /// <summary>The second half of a double click on what has opened the gate is no wish to leave it, whichever way out now lies there.</summary>
    private void OnCloseButtonPressed(IKUIButton button) => m_IsPressTooEarly = Time.UnscaledNow - m_ShownSince < Touches.DOUBLE_CLICK_SECONDS;

    private static void Show(SceneObject? part, bool isShown) => part?.IsActive = isShown;

    /// <summary>
    /// Reads the present values and returns one action that sets them all again. It can run any
    /// number of times, as the values are fixed when they are read.
    /// </summary>
    private Action RememberLayout()
    {
        Action restore = () => { };
        // Whatever a challenge switches on or off has to be listed here, or its change lasts into
        // the next challenge. Parts that are not set are dropped by OfType.
        SceneObject?[] parts =
        [
            m_UserInputField, m_KeypadNumbers, m_InputLayout, m_KeypadShapes, m_KeypadTShirt, m_ExitGateContent, m_ExitGateESRBLogo,
            m_BackgroundGrayscaleImage?.Owner, m_AppImage?.Owner, m_ExitGateTitleText?.Owner, m_ExitGateAppImage?.Owner, m_ExitGateAppImageOutline?.Owner,
        ];
        foreach (var part in parts.OfType<SceneObject>())
            Keep(part.IsActive, isActive => part.IsActive = isActive);
        foreach (var image in new[] { m_TopSectionBackground, m_TitleBackground, m_KeypadBackground, m_ExitGateAppImage, m_ExitGateAppImageOutline }.OfType<KUIImage>())
            Keep(image.Enabled, isEnabled => image.Enabled = isEnabled);
        // Both anchors are kept as a pair and set back together.
        if (m_Background is { } panel)
            Keep((panel.AnchorMin, panel.AnchorMax), anchors => (panel.AnchorMin, panel.AnchorMax) = anchors);
        if (m_CloseButtonGraphic is { } close)
            Keep(close.Position, position => close.Position = position);
        if (m_LeavingAppDisclaimerText is { } note)
            Keep(note.Color, color => note.Color = color);
        if (m_RightTextVerticalLayout is { } column)
            Keep(column.ChildAlignment, alignment => column.ChildAlignment = alignment);
        return restore;

        // Each call has its own value and setter, which the lambda captures. Adding to restore
        // makes a new combined delegate, so every Keep has to come before the return.
        void Keep<T>(T value, Action<T> set) => restore += () => set(value);
    }
}
