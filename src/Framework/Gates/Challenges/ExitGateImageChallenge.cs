/*
 * Asks the player to tap the named picture before an app's store page or an external page opens.
 * The constructor reads the request's parameters, chooses the opening words, arranges the frame,
 * collects the keys and ends with Reset. SetupUI keeps the frame's title, and
 * SetLocalizedChallengeGraphicQuestion fills it with the stored app name and opening words, so
 * both are set before Reset.
 */
namespace KorvoStudios.AgeGates.Challenges;

/// <summary>The pictures, below the picture and the name of the app whose store page is about to open.</summary>
public sealed class ExitGateImageChallenge : ExitGateChallenge
{
    public new const string NAME = "EXIT_SHAPE_IMAGE";
    public const string GATE_TYPE_NAME = "Images";
    public const string KORVO_NETWORK_HUB_LAYER = "KorvoNetworkHub";

    private readonly string m_AppName;
    private readonly string m_TapAction;
    private ExitGateTitleText? m_ExitGateTitle;

    public ExitGateImageChallenge(AgeGateViewUI frame, IEnumerable<string> names, Dictionary<string, object?>? parameters) : base(frame, names)
    {
        // A missing key or a value that is not a string gives an empty name, which then selects
        // the wording without a name.
        m_AppName = parameters?.GetValueOrDefault(Keys.APP_NAME) as string ?? "";
        // Just a boxed true counts; a missing key or the text "true" leaves the layers alone.
        if (parameters?.GetValueOrDefault(Keys.SHOULD_CHANGE_LAYER) is true)
            ChangeLayers(frame.Owner, KORVO_NETWORK_HUB_LAYER);
        bool isPage = parameters?.ContainsKey(Keys.EXTERNAL_URL) == true;
        if (isPage)
            frame.HideExitGateAppImage();

        // the two usual beginnings lead up to a name
        m_TapAction = AgeGateUtilities.GetLocalizedText(m_AppName.Length == 0 ? LocalizationKeys.WITHOUT_NAME
            : isPage ? LocalizationKeys.AGEGATE_TOCONTINUE : LocalizationKeys.EXIT_GATE_TO_DOWNLOAD);

        SetupImageUI(frame, parameters);
        // SetupButtons keeps the keys that are active in the hierarchy at this moment, so the
        // frame must be arranged first.
        SetupButtons(frame);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, GATE_TYPE_NAME);
        Reset();
    }

    protected override void SetLocalizedChallengeGraphicQuestion(string name)
    {
        m_ExitGateTitle?.SetText(m_TapAction, m_AppName, AgeGateUtilities.GetLocalizedText(LocalizationKeys.EXIT_GATE_TAP_THE_BLURB),
            AgeGateUtilities.GetLocalizedText(LocalizationKeys.EXIT_GATE_WITH) + GetText(LocalizationKeys.EXIT_GATE_TSHIRT_KEY, name));
        m_ExitGateTitle?.Owner.IsActive = true;
    }

    protected override void SetupUI(AgeGateViewUI frame) => m_ExitGateTitle = frame.ExitGateTitle;

    private void SetupImageUI(AgeGateViewUI frame, Dictionary<string, object?>? parameters)
    {
        SetupUICommon(frame);
        frame.TitleBackground?.Enabled = false;
        // ShowAppImage returns false without an image or an existing texture, but by then it has
        // already taken the message delay from the parameters.
        if (!ShowAppImage(frame.ExitGateAppImage, parameters))
            frame.ShowEmptyExitGateAppImage();
        frame.LeavingAppDisclaimer?.IsActive = false;
    }

    private static class LocalizationKeys
    {
        public const string EXIT_GATE_TSHIRT_KEY = "EXIT_GATE_{0}";
        public const string EXIT_GATE_TO_DOWNLOAD = "EXIT_GATE_TO_DOWNLOAD";
        public const string AGEGATE_TOCONTINUE = "AGEGATE_TOCONTINUE";
        public const string EXIT_GATE_TAP_THE_BLURB = "EXIT_GATE_TAP_THE_BLURB";
        public const string EXIT_GATE_WITH = "EXIT_GATE_WITH";
        public const string WITHOUT_NAME = "AGEGATE_SHAPE_TITLE_2";
    }
}
