namespace Korvo.Advertisements;

/// <summary>Places where the game asks for something to show. Names of telemetry events are such places too.</summary>
public static class AdvertisementLocationName
{
    public const string INTRO_VIDEO = "IntroVideo";
    public const string LAUNCH = "Launch";
    public const string HOME_BUTTON = "HomeButton";
    public const string ACTIVITY = "Activity";
    public const string TIMED_AD = "TimedAd";
    public const string MAIN_MENU = "MainMenu";
    public const string IN_GAME = "InGame";
    public const string PARENT = "Parent";
    public const string PAYOFF = "Payoff";
    public const string MOREAPPS = "MoreApps";
    public const string REWARD = "Reward";
    public const string DEFAULT = "Default";
}
