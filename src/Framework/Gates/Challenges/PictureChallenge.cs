namespace KorvoStudios.AgeGates.Challenges;

/// <summary>
/// A question that is answered by tapping one of a few pictures. Each key reports the name that was written into its text. Until the
/// keys are collected there are none, and a reset must do nothing.
/// </summary>
public abstract class PictureChallenge : AgeGateChallenge
{
    public const int MAX_RETRIES = 2;
    public const string SHADER_MAIN_TEX = Material.MAIN_TEXTURE;
    public const string SHADER_MASK_TEX = "_SrcTex";

    public static readonly Color GREY_COLOR = Color.FromBytes(153, 153, 153);

    protected readonly List<KUIButton> m_Buttons = [];
    protected string m_Answer = "";

    /// <summary>Can't be changed: with more tries, guessing would always do.</summary>
    public sealed override int MaxRetryCount => MAX_RETRIES;

    public override void Attempt(string value, Action<eResponse>? responded)
    {
        if (m_Answer.Length > 0 && value.Length > 0)
            base.Attempt(value, responded);
    }

    public override bool IsValidResponse(string input) => input == m_Answer;

    protected abstract void SetupUI(AgeGateViewUI frame);

    /// <summary>The keypad lists the keys of all challenges; those that show now are this one's.</summary>
    protected void SetupButtons(AgeGateViewUI frame)
    {
        m_Buttons.Clear();
        m_Buttons.AddRange((frame.Keypad?.Buttons ?? []).Where(button => button.Exists() && button.Owner.IsActiveInHierarchy));
    }

    protected static T Draw<T>(IReadOnlyList<T> choices) => choices[Dice.Range(0, choices.Count)];

    protected static void HideNumbers(AgeGateViewUI frame)
    {
        foreach (var part in new[] { frame.ChallengePromptText, frame.UserInputField, frame.KeypadNumbers, frame.InputLayout })
            part?.IsActive = false;
        frame.TopSectionBackground?.Enabled = false;
    }

    /// <param name="bottom">0 to 1 across the screen.</param>
    /// <param name="top">The same.</param>
    protected static void SetPanelHeight(AgeGateViewUI frame, float bottom, float top)
    {
        if (frame.Background is { } panel)
            (panel.AnchorMin, panel.AnchorMax) = (panel.AnchorMin with { Y = bottom }, panel.AnchorMax with { Y = top });
    }

    /// <summary>Shows the app's picture of a request, cut by its mask, and takes its delay. False when it has no picture.</summary>
    protected bool ShowAppImage(KUIImage? image, Dictionary<string, object?>? parameters)
    {
        if (parameters?.GetValueOrDefault(Keys.MESSAGE_DISPLAY_DELAY_DURATION) is float or double or int)
            MessageDisplayDelayDuration = Convert.ToSingle(parameters[Keys.MESSAGE_DISPLAY_DELAY_DURATION], null);
        if (image is null || parameters?.GetValueOrDefault(Keys.IMAGE_SHAPE_GATE) is not Texture picture || !picture.Exists())
            return false;
        image.SetTexture(picture);
        image.Material?.SetTexture(SHADER_MAIN_TEX, picture);
        image.Material?.SetTexture(SHADER_MASK_TEX, parameters.GetValueOrDefault(Keys.MASK_SHAPE_GATE) as Texture);
        image.Owner.IsActive = true;
        return true;
    }

    /// <summary>Of <see cref="AgeGateBuilder.ChallengeParameters"/>.</summary>
    public static class Keys
    {
        /// <summary>A texture: the picture of what is about to open.</summary>
        public const string IMAGE_SHAPE_GATE = "IMAGE_SHAPE_GATE";

        /// <summary>A texture whose alpha cuts that picture.</summary>
        public const string MASK_SHAPE_GATE = "MASK_SHAPE_GATE";

        public const string MESSAGE_DISPLAY_DELAY_DURATION = "MESSAGE_DISPLAY_DELAY_DURATION";
        public const string APP_NAME = "APP_NAME";

        /// <summary>With any value: a page opens, not a store.</summary>
        public const string EXTERNAL_URL = "EXTERNAL_URL";

        /// <summary>True: the gate goes to the layer of the hub, to stand before it.</summary>
        public const string SHOULD_CHANGE_LAYER = "ShouldChangeLayer";
    }
}
