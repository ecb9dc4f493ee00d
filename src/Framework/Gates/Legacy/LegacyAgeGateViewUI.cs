/*
 * Shows or hides the parts of a touch button gate and reports its closing. The frame observes both
 * close buttons while enabled, and a fired one leads through OnNotify and OnCloseButtonReleased to
 * CloseButtonAction. The Show properties remember their value and pass it on to the scene part, if
 * there is one.
 */
namespace KorvoStudios.AgeGates.Legacy.UI;

/// <summary>The frame of a gate that is made of touch buttons.</summary>
public sealed class LegacyAgeGateViewUI : Observer, IAgeGateViewUI
{
    [Authored] public SceneObject? m_TitleText;
    [Authored] public SceneObject? m_ChallengeMessage;

    [Authored] public UIButton? CloseButton { get; set; }
    [Authored] public UIButton? FullScreenCloseButton { get; set; }
    [Authored] public SceneObject? LeavingAppDisclaimerText { get; set; }

    public Action? CloseButtonAction { get; set; }

    /// <summary>
    /// The initial true goes straight to the backing field, so no part is touched until a value is
    /// assigned; this holds for the properties below too.
    /// </summary>
    public bool ShowChallengeMessage { get; set => Show(m_ChallengeMessage, field = value); } = true;
    public bool ShowCloseButton { get; set => Show(CloseButton?.Owner, field = value); } = true;
    public bool ShowLeavingAppDisclaimer { get; set => Show(LeavingAppDisclaimerText, field = value); } = true;
    public bool ShowTitle { get; set => Show(m_TitleText, field = value); } = true;

    public bool FullScreenCloseButtonEnabled
    {
        get;
        set
        {
            field = value;
            FullScreenCloseButton?.Enabled = value;
        }
    } = true;

    protected override void OnEnable()
    {
        CloseButton?.RegisterObserver(this);
        FullScreenCloseButton?.RegisterObserver(this);
    }

    protected override void OnDisable()
    {
        CloseButton?.UnregisterObserver(this);
        FullScreenCloseButton?.UnregisterObserver(this);
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        // The full screen button is checked against its flag as well, so a notification that still
        // arrives while it is off closes nothing.
        if (UIButtonExtensions.IsFired(CloseButton, subject, args) || (FullScreenCloseButtonEnabled && UIButtonExtensions.IsFired(FullScreenCloseButton, subject, args)))
            OnCloseButtonReleased();
    }

    public void OnCloseButtonReleased() => CloseButtonAction?.Invoke();

    private static void Show(SceneObject? part, bool isShown) => part?.IsActive = isShown;
}
