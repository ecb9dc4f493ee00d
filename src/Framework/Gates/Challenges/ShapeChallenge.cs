/*
 * Builds a question about coloured shapes and deals the pictures onto the keys. The constructor
 * prepares the frame through the virtual SetupUI and collects the visible keys; Reset then picks
 * the right key, gives every key a name and a picture, and turns the right one's name into the
 * title. A subclass can change the frame in SetupUI and the wording in SetLocalizedShapeQuestion.
 */
namespace KorvoStudios.AgeGates.Challenges;

/// <summary>"Tap the grey heart": each shape once, and each colour at least once.</summary>
public class ShapeChallenge : PictureChallenge
{
    public const string NAME = "SHAPE";
    public const string GATE_TYPE_NAME = "Shape";
    public const string CIRCLE_TEXTURE_PATH = "Sprites/Circle";
    public const string HEART_TEXTURE_PATH = "Sprites/Heart";
    public const string SQUARE_TEXTURE_PATH = "Sprites/Square";
    public const string TRIANGLE_TEXTURE_PATH = "Sprites/Triangle";
    public const float SHAPE_BACKGROUND_ANCHOR_MAX_Y = 0.84f;
    public const float SHAPE_BACKGROUND_ANCHOR_MIN_Y = 0.16f;

    public ShapeChallenge(AgeGateViewUI frame)
    {
        // An override runs before its own class's constructor body and can't rely on what that
        // sets. The call precedes SetupButtons, which takes just the keys already active.
        SetupUI(frame);
        SetupButtons(frame);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, GATE_TYPE_NAME);
    }

    public enum Shapes { TRIANGLE, SQUARE, CIRCLE, HEART }

    public enum Colours { BLACK, GREY, WHITE }

    public override void Reset()
    {
        if (m_Buttons.Count == 0)
            return;
        List<Shapes> shapes = [.. Enum.GetValues<Shapes>()];
        List<Colours> colours = [Colours.WHITE, Colours.GREY, Colours.BLACK];
        var right = Draw(m_Buttons);
        var colour = Draw(Enum.GetValues<Colours>());
        var shape = Draw(shapes);
        foreach (var button in m_Buttons)
        {
            // GREY and HEART give "GREYHEART", both the answer and the key's text, so renaming an
            // enum member changes what the question is looked up by.
            string name = $"{colour}{shape}";
            if (button == right)
            {
                m_Answer = name;
                SetLocalizedShapeQuestion(name);
            }
            button.Text?.Value = name;
            Show(button.TargetGraphic as KUIImage, shape, colour);
            shapes.Remove(shape);
            // A colour leaves the list at its first use; once all three are gone, a fourth key
            // draws from the full set again.
            colours.Remove(colour);
            // Drawing stops after the fourth shape, since Draw can't index an empty list.
            if (shapes.Count > 0)
                (colour, shape) = (colours.Count > 0 ? Draw(colours) : Draw(Enum.GetValues<Colours>()), Draw(shapes));
        }
    }

    protected virtual void SetLocalizedShapeQuestion(string answer) => Title = GetText(LocalizationKeys.SHAPE_TITLE_KEY, answer);

    protected override void SetupUI(AgeGateViewUI frame)
    {
        SetupUICommon(frame);
        SetPanelHeight(frame, SHAPE_BACKGROUND_ANCHOR_MIN_Y, SHAPE_BACKGROUND_ANCHOR_MAX_Y);
    }

    protected static void SetupUICommon(AgeGateViewUI frame)
    {
        HideNumbers(frame);
        frame.KeypadShapes?.IsActive = true;
    }

    private static void Show(KUIImage? image, Shapes shape, Colours colour)
    {
        image?.SetTexture(Resources.Load<Texture>(shape switch
        {
            Shapes.SQUARE => SQUARE_TEXTURE_PATH,
            Shapes.CIRCLE => CIRCLE_TEXTURE_PATH,
            Shapes.HEART => HEART_TEXTURE_PATH,
            _ => TRIANGLE_TEXTURE_PATH,
        }));
        image?.Color = colour switch { Colours.WHITE => Color.White, Colours.GREY => GREY_COLOR, _ => Color.Black };
    }

    private static class LocalizationKeys
    {
        public const string SHAPE_TITLE_KEY = "AGEGATE_SHAPE_{0}";
    }
}
