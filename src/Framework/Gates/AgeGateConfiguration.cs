using System.Collections;

namespace KorvoStudios.AgeGates.Configurations;

/// <summary>What the gate asks unless its caller says otherwise, everywhere and at single locations.</summary>
public sealed class AgeGateConfiguration : SwrveDynamicConfiguration
{
    public const string CONFIG_FILENAME = "AgeGate";

    private readonly Dictionary<string, AgeGate.eChallengeType> m_OverridenChallengeLocations = [];

    public override string Key => CONFIG_FILENAME;

    public int MaximumAge { get; set; } = Defaults.MAXIMUM_AGE;
    public int MinimumAge { get; set; } = Defaults.MINIMUM_AGE;
    public bool ShowCloseButton { get; set; } = Defaults.SHOW_CLOSE_BUTTON;

    /// <summary>Seconds after the last digit of an age until the validate button invites.</summary>
    public float AgeEnteredDelay { get; set; } = Defaults.AGE_ENTERED_DELAY;

    /// <summary>Of the gate before the ads.</summary>
    public bool FullScreenCloseButtonEnabled { get; set; } = Defaults.FULL_SCREEN_CLOSE_BUTTON_ENABLED;

    public AgeGate.eChallengeType AgeGateChallengeType { get; set; }

    public bool ShowESRBLogoInExitGate { get; private set; } = Defaults.SHOW_ESRB_LOGO_IN_EXIT_GATE;

    public IReadOnlyList<string> ExitGateImages { get; private set; } = Defaults.EXIT_GATE_IMAGES;

    /// <param name="location">In capitals.</param>
    public AgeGate.eChallengeType GetLocationOverride(string location) => m_OverridenChallengeLocations.GetValueOrDefault(location, AgeGateChallengeType);

    protected override void LoadFromJsonFile(JSONFile? jsonFile)
    {
        if (jsonFile?.Values is not { } values)
            return;
        MaximumAge = jsonFile.GetIntValue(Keys.MAXIMUM_AGE, Defaults.MAXIMUM_AGE);
        MinimumAge = jsonFile.GetIntValue(Keys.MINIMUM_AGE, Defaults.MINIMUM_AGE);
        ShowCloseButton = jsonFile.GetBoolValue(Keys.SHOW_CLOSE_BUTTON, Defaults.SHOW_CLOSE_BUTTON);
        AgeEnteredDelay = jsonFile.GetFloatValue(Keys.AGE_ENTERED_DELAY, Defaults.AGE_ENTERED_DELAY);
        FullScreenCloseButtonEnabled = jsonFile.GetBoolValue(Keys.FULL_SCREEN_CLOSE_BUTTON_ENABLED, Defaults.FULL_SCREEN_CLOSE_BUTTON_ENABLED);
        AgeGateChallengeType = AccessCodeAgeGate.OrUsual(AgeGate.GetChallengeType(values.GetValue(Keys.CHALLENGE_TYPE, AgeGate.eChallengeType.DEFAULT).ToString()));
        ShowESRBLogoInExitGate = jsonFile.GetBoolValue(Keys.SHOW_ESRB_LOGO_IN_EXIT_GATE, Defaults.SHOW_ESRB_LOGO_IN_EXIT_GATE);
        ExitGateImages = values.Find<ArrayList>(Keys.EXIT_GATE_IMAGES)?.ToInvariantTexts() ?? Defaults.EXIT_GATE_IMAGES;
        if (values.FindList<Hashtable>(Keys.OVERRIDES) is { } overrides)
            LoadOverrides(overrides);
    }

    private void LoadOverrides(List<Hashtable> overrides)
    {
        m_OverridenChallengeLocations.Clear();
        foreach (var entry in overrides)
        {
            entry.Expect<object>(Keys.OVERRIDE_CHALLENGE_TYPE);
            if (entry[Keys.OVERRIDE_LOCATION] is not { } location)
                Warn("Attempting to override Age Gate without a location");
            else if (entry[Keys.OVERRIDE_CHALLENGE_TYPE] is not { } type)
                Warn("Attempting to override Age Gate without an overriden Challenge Type");
            else
            {
                if (!Enum.TryParse<AgeGate.eChallengeType>($"{type}", out _))
                    DocumentReading.NoteWrongKind(entry, Keys.OVERRIDE_CHALLENGE_TYPE, typeof(AgeGate.eChallengeType));
                m_OverridenChallengeLocations[$"{location}".ToUpperInvariant()] = AccessCodeAgeGate.OrUsual(AgeGate.GetChallengeType($"{type}"));
            }
        }
    }

    public static class Defaults
    {
        public const int MAXIMUM_AGE = AgeGateChallenge.DEFAULT_MAX_AGE;
        public const int MINIMUM_AGE = AgeGateChallenge.DEFAULT_MIN_AGE;
        public const bool SHOW_CLOSE_BUTTON = true;
        public const float AGE_ENTERED_DELAY = 0f;
        public const bool FULL_SCREEN_CLOSE_BUTTON_ENABLED = true;
        public const bool SHOW_ESRB_LOGO_IN_EXIT_GATE = true;

        public static readonly IReadOnlyList<string> EXIT_GATE_IMAGES = Enum.GetNames<ExitGateChallenge.ChallengeGraphic>();
    }

    public static class Keys
    {
        public const string MAXIMUM_AGE = "MaximumAge";
        public const string MINIMUM_AGE = "MinimumAge";
        public const string SHOW_CLOSE_BUTTON = "ShowCloseButton";
        public const string AGE_ENTERED_DELAY = "AgeEnteredDelay";
        public const string FULL_SCREEN_CLOSE_BUTTON_ENABLED = "FullScreenCloseButtonEnabled";
        public const string CHALLENGE_TYPE = "DefaultAgeGateChallengeType";
        public const string SHOW_ESRB_LOGO_IN_EXIT_GATE = "ShowESRBLogoInExitGate";
        public const string EXIT_GATE_IMAGES = "ExitGateImages";
        public const string OVERRIDES = "AgeGateOverrides";
        public const string OVERRIDE_LOCATION = "Location";
        public const string OVERRIDE_CHALLENGE_TYPE = "OverrideChallengeType";
    }
}
