using Korvo.RateThisApp.Distribution;
using KorvoStudios.RateThisApp.Configurations;

namespace Framework;

/// <summary>Counts the rounds of play, and now and then asks a parent to rate the game.</summary>
public sealed class RateThisAppManager : SingletonComponent<RateThisAppManager>
{
    public const string DEKORVO_TAG = "RateThisApp";
    public const string EVENT_NAME = "RateThisApp";

    private static readonly EngineLocal<Func<bool>> s_HasCompletedInitialCondition = new(() => () => true);

    private RateThisAppConfiguration? m_Config;
    private AppDistributionPlatform? m_Platform;

    /// <summary>What a game wants to be so before anybody is asked.</summary>
    public static Func<bool> HasCompletedInitialCondition
    {
        get => s_HasCompletedInitialCondition.Value;
        set => s_HasCompletedInitialCondition.Value = value;
    }

    /// <summary>The player has been sent to the store page.</summary>
    public bool IsAppRated => SaveManager.Instance.Load(SaveKeys.IS_APP_RATED, Defaults.IS_APP_RATED);

    public int GameLoopsCompletedLifetime => SaveManager.Instance.Load(SaveKeys.LIFETIME_LOOPS, Defaults.LIFETIME_LOOPS);

    public int GameLoopsCompletedThisSession { get; private set; }

    public int TriggersThisSession { get; private set; }

    /// <summary>As it was at the start: an address that comes later counts from the next one.</summary>
    public bool HasProductPage => m_Platform is { BaseProductPageUri.Length: > 0 };

    private bool IsPromptDue => m_Config is { ShowToPaid: true } rules && KorvoInternetReachability.Instance.IsInternetReachable && HasCompletedInitialCondition()
        && GameLoopsCompletedLifetime >= rules.MinLoopsLifetime && GameLoopsCompletedThisSession >= rules.MinLoopsSession
        && TriggersThisSession < rules.MaxPerSession && !IsAppRated;

    protected override void Initialize()
    {
        base.Initialize();
        m_Config = DynamicConfiguration.Create<RateThisAppConfiguration>();
        m_Config.Load();
        m_Platform = AppDistributionPlatform.Create(m_Config);
        m_Platform.ProductPageOpened += OnProductPageOpened;
    }

    /// <summary>Counts a round of play; true when the question came up.</summary>
    public bool TriggerPopup()
    {
        GameLoopsCompletedThisSession++;
        SaveManager.Instance.Save(SaveKeys.LIFETIME_LOOPS, GameLoopsCompletedLifetime + 1);
        if (!IsPromptDue)
            return false;
        m_Platform?.TriggerRating();
        TriggersThisSession++;
        return true;
    }

    /// <summary>Opens the store page. The gate is the caller's business.</summary>
    public void HandleRateItPressed()
    {
        if (HasProductPage)
            m_Platform?.OpenProductPage(DeviceInfo.Package, null);
    }

    public override string ToString() => $"[RateThisAppManager:\nGameLoopsCompletedLifetime={GameLoopsCompletedLifetime}\n"
        + $"GameLoopsCompletedThisSession={GameLoopsCompletedThisSession}\nTriggersThisSession={TriggersThisSession}]";

    private static void OnProductPageOpened()
    {
        SaveManager.Instance.Save(SaveKeys.IS_APP_RATED, true);
        KorvoTelemetry.LogEvent(EVENT_NAME, null);
    }

    public static class SaveKeys
    {
        public const string IS_APP_RATED = "IsAppRated";
        public const string LIFETIME_LOOPS = "RateThisAppLoopsComplete";
    }

    public static class Defaults
    {
        public const bool IS_APP_RATED = false;
        public const int LIFETIME_LOOPS = 0;
    }
}
