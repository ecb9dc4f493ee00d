namespace KorvoStudios.AgeGates.Challenges;

/// <summary>"Tap the apple", on a panel of its own.</summary>
public class ExitGateChallenge : PictureChallenge
{
    public const string NAME = "EXIT_GATE";
    public const int FIRST_ATTEMPT = 0;
    public const int SECOND_ATTEMPT = 1;
    public const string NO_ATTEMPT = "NoAttempt";
    public const float CHALLENGE_GRAPHIC_BACKGROUND_ANCHOR_MAX_Y = 0.84f;
    public const float CHALLENGE_GRAPHIC_BACKGROUND_ANCHOR_MIN_Y = 0.16f;

    private const float JUDGED_ALPHA = 0.3f;
    private const int KEYS = 4;

    private readonly AgeGateViewUI m_Frame;
    private readonly List<ChallengeGraphic> m_Graphics;
    private readonly HashSet<ExitGateShirtGraphic> m_ShownSlots = [];
    private string m_ShownNames = "";

    /// <param name="names">Of the pictures to choose from, in any letter case.</param>
    public ExitGateChallenge(AgeGateViewUI frame, IEnumerable<string> names)
    {
        m_Frame = frame;
        m_Graphics = ReadGraphics(names);
        SetupUI(frame);
        SetupButtons(frame);
    }

    public enum ChallengeGraphic { APPLE, CLOUD, FLOWER, HEART, HOUSE, LEAF, AIRPLANE, STAR, SUN }

    /// <summary>Hands the object and all below it to the cameras of another layer.</summary>
    public static void ChangeLayers(SceneObject root, string layerName)
    {
        int layer = Layers.Find(layerName);
        if (layer < 0)
        {
            Dekorvo.LogError(DEBUG_TAG, $"\"{layerName}\" can't be found at the correct position in your list of layers. Please add it at position 31.");
            return;
        }
        root.SetLayerOfTree(layer);

        // a canvas is touched only through a camera that sees it
        var camera = SceneObject.FindAll<Camera>().Where(c => c.Enabled && (c.LayerMask & 1 << layer) != 0).MaxBy(c => c.Order);
        foreach (var canvas in root.GetAllInChildren<Canvas>(includeInactive: true))
            canvas.Camera = camera ?? canvas.Camera;
    }

    public override void Reset()
    {
        if (m_Buttons.Count == 0)
            return;
        var graphics = m_Graphics.ToList();
        var shown = new List<string>();
        var right = Draw(m_Buttons);
        var graphic = Draw(graphics);
        foreach (var button in m_Buttons)
        {
            if (button == right)
            {
                m_Answer = graphic.ToString();
                SetLocalizedChallengeGraphicQuestion(m_Answer);
            }
            button.Text?.Value = graphic.ToString();
            if (button.Get<ExitGateShirtGraphic>() is { } slot && Resources.Load<Texture>($"Sprites/ExitGate/{graphic}") is { } texture)
            {
                slot.SetSprite(texture);
                m_ShownSlots.Add(slot);
                shown.Add(texture.Name);
            }

            // with fewer pictures than keys the last one repeats
            graphics.Remove(graphic);
            if (graphics.Count > 0)
                graphic = Draw(graphics);
        }
        m_ShownNames = string.Join(',', shown);
        RecordQuestion();
    }

    public override void Attempt(string value, Action<eResponse>? responded)
    {
        if (m_Answer.Length == 0 || value.Length == 0)
            return;
        if (m_ShownNames.Length > 0)
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.ImageAttempts, m_ShownNames);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.CorrectImage, m_Answer);
        base.Attempt(value, responded);
    }

    public override bool IsValidResponse(string input)
    {
        bool isRight = base.IsValidResponse(input);
        if (!isRight)
            m_Frame.DoFailFeedback();
        foreach (var slot in m_ShownSlots)
            slot.SetAlpha(JUDGED_ALPHA);
        return isRight;
    }

    protected virtual void SetLocalizedChallengeGraphicQuestion(string name) => Title = GetText(LocalizationKeys.CHALLENGE_GRAPHIC_TITLE_KEY, name);

    protected override void SetupUI(AgeGateViewUI frame)
    {
        SetupUICommon(frame);
        SetPanelHeight(frame, CHALLENGE_GRAPHIC_BACKGROUND_ANCHOR_MIN_Y, CHALLENGE_GRAPHIC_BACKGROUND_ANCHOR_MAX_Y);
    }

    protected static void SetupUICommon(AgeGateViewUI frame)
    {
        frame.BackgroundGrayscaleImage?.Owner.IsActive = false;
        frame.m_CloseButton?.Owner.IsActive = false;
        HideNumbers(frame);
        frame.KeypadTShirt?.IsActive = true;
        frame.ExitGateContent?.IsActive = true;
    }

    /// <summary>All that there are where the names give none, or where unknown ones among them leave too few to tell the keys apart.</summary>
    private static List<ChallengeGraphic> ReadGraphics(IEnumerable<string> names)
    {
        var all = Enum.GetValues<ChallengeGraphic>().ToDictionary(graphic => graphic.ToString(), StringComparer.OrdinalIgnoreCase);
        var graphics = new List<ChallengeGraphic>();
        int fewest = 1;
        foreach (string name in names)
        {
            if (!all.TryGetValue(name, out var graphic))
            {
                Dekorvo.LogWarning(DEBUG_TAG, $"The gate has no picture \"{name}\": \"ExitGateImages\" may name {string.Join(", ", all.Keys)}.");
                fewest = KEYS;
            }
            else if (!graphics.Contains(graphic))
            {
                graphics.Add(graphic);
            }
        }
        return graphics.Count >= fewest ? graphics : [.. all.Values];
    }

    private void RecordQuestion()
    {
        if (AttemptsCount == FIRST_ATTEMPT)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.FirstAttemptCorrectAnswer, m_Answer);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.FirstAttemptImagesShown, m_ShownNames);
        }
        if (AttemptsCount > SECOND_ATTEMPT)
            return;
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.SecondAttemptCorrectAnswer, AttemptsCount == SECOND_ATTEMPT ? m_Answer : NO_ATTEMPT);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.SecondAttemptImagesShown, AttemptsCount == SECOND_ATTEMPT ? m_ShownNames : NO_ATTEMPT);
    }

    private static class LocalizationKeys
    {
        public const string CHALLENGE_GRAPHIC_TITLE_KEY = "AGEGATE_TSHIRT_{0}";
    }
}
