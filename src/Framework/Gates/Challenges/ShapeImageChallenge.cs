/*
 * Adds the request's app picture and extra titles to the shapes question. Construction has two
 * passes: the base constructor runs first, where the empty SetupUI leaves the frame alone, and
 * then this constructor arranges the frame, collects the keys again and asks with Reset. Paint
 * recolours the grey pictures.
 */
namespace KorvoStudios.AgeGates.Challenges;

/// <summary>The shapes, beside the picture of what the player is about to open.</summary>
public sealed class ShapeImageChallenge : ShapeChallenge
{
    public new const string NAME = "SHAPE_IMAGE";

    private const string BASE_COLOR = "_GrayscaleBaseColor";

    public ShapeImageChallenge(AgeGateViewUI frame, Dictionary<string, object?>? parameters) : base(frame)
    {
        TopTitle = AgeGateUtilities.GetLocalizedText(LocalizationKeys.SHAPE_TOP_TITLE_KEY);
        MiddleTitle = AgeGateUtilities.GetLocalizedText(LocalizationKeys.SHAPE_MIDDLE_TITLE_KEY);
        SetupImageUI(frame, parameters);
        // Repeats the base constructor's collecting, because SetupImageUI switches on the shape
        // keypad after that; SetupButtons clears its list first, so no key is listed twice.
        SetupButtons(frame);
        Reset();
    }

    protected override void SetLocalizedShapeQuestion(string answer) => Title = GetText(LocalizationKeys.SHAPE_TITLE_KEY, answer);

    // comes before the request's picture is known
    protected override void SetupUI(AgeGateViewUI frame) { }

    private void SetupImageUI(AgeGateViewUI frame, Dictionary<string, object?>? parameters)
    {
        SetupUICommon(frame);
        frame.TitleBackground?.Enabled = false;
        // The result is ignored: without a usable picture the image stays as the frame had it.
        ShowAppImage(frame.AppImage, parameters);
        Paint(frame.BackgroundGrayscaleImage, Color.White);
        frame.KeypadBackground?.Enabled = true;
        Paint(frame.KeypadBackground, frame.Style?.GrayscaleColors.BaseColor ?? Color.Grey);
        frame.Labels?.TitleText?.FontStyle = FontStyle.Bold;
        // The disclaimer borrows the top title's colour and keeps its own when there is no such
        // label.
        if (frame.Labels?.TopTitleText is { } topTitle)
            frame.LeavingAppDisclaimerText?.Color = topTitle.Color;
        frame.LeavingAppDisclaimer?.IsActive = true;
        frame.RightTextVerticalLayout?.ChildAlignment = TextAnchor.MiddleCenter;
        frame.CloseButtonGraphic?.Position = new(-25f, -25f);
    }

    // all grey pictures share the material of the style
    private static void Paint(KUIGrayscaleImage? image, Color color)
    {
        if (image?.Material is not { } shared)
            return;
        // A copy takes the colour; setting it on the shared material would recolour the other
        // pictures too.
        image.Material = new Material(shared);
        image.Material.SetColor(BASE_COLOR, color);
    }

    private static class LocalizationKeys
    {
        public const string SHAPE_TOP_TITLE_KEY = "AGEGATE_SHAPE_TITLE";
        public const string SHAPE_MIDDLE_TITLE_KEY = "AGEGATE_SHAPE_TITLE_2";
        public const string SHAPE_TITLE_KEY = "AGEGATE_SHAPE_{0}_2";
    }
}
