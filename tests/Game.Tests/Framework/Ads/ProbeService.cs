using Korvo.Advertisements.Configurations;
using static Korvo.Advertisements.Services.AdRewardInfo;
using static Korvo.Advertisements.Services.AdStatusListener.eAdvertisementServiceStatus;

namespace Game;

/// <summary>
/// A service on the real wrapper and handler. An entry's id says what the source does with it: "good" loads and shows, "mute"
/// never answers, "again" and "next" fail to load in the two ways, "broken" fails to show, "throws" throws.
/// </summary>
internal sealed class ProbeService : AdWrapper
{
    public const string NAME = "PROBE";

    /// <summary>The ids that the source was asked for.</summary>
    public List<string> Asked { get; } = [];

    public bool IsLoaded { get; set; }

    public bool IsThirdParty { get; set; }

    public bool IsThrowing { get; set; }

    public IReadOnlyDictionary<AdConfig.AdEntry, eCacheStatus> CacheMap => m_CacheMap;

    /// <summary>Both documents hold what is given beside the switches that turn them on.</summary>
    public static ProbeService Start(string manager, string service)
    {
        AdvertisementHelper.Initialize();
        Answer(AdvertisementHelper.Configuration, """{"Enabled":true, "ListOfAdServices":["Probe"], "CooldownIntervals":{"0":0}}""", manager);
        RegisterService<ProbeService>(NAME);
        var probe = AdvertisementHelper.GetAdWrapper<ProbeService>()!;
        Answer(probe.Configuration!, """{"Enabled":true, "InterstitialsFirstRun":true}""", service);
        return probe;

        static void Answer(DynamicConfiguration configuration, string basis, string more)
        {
            var values = basis.hashtableFromJson();
            foreach (System.Collections.DictionaryEntry pair in ("{" + more.Replace('\'', '"') + "}").hashtableFromJson())
                values[pair.Key] = pair.Value;
            configuration.OnDataServerResponse(new DataServerRequest(configuration.Key) { Data = KorvoJson.jsonEncode(values)! });
        }
    }

    /// <summary>A "Locations" list with one entry at that place for each id.</summary>
    public static string Entries(string location, string ids, string type = "Interstitial", string more = "'PaidFrequency':-1")
        => $"'Locations':[{string.Join(',', ids.Split(' ').Select(id => $"{{'Enabled':true, 'Location':'{location}', 'Id':'{id}', 'Type':'{type}', {more}}}"))}]";

    public override void Initialize()
    {
        base.Initialize();
        SetInitComplete();
    }

    public override bool IsAdsSDK() => IsThirdParty;

    public override bool? IsInterstitialLoaded(AdConfig.AdEntry entry) => IsThrowing ? throw new InvalidOperationException("probe") : IsLoaded;

    public override bool? IsRewardAdLoaded(AdConfig.AdEntry entry) => IsLoaded;

    /// <summary>The player closes what is being shown.</summary>
    public void Close(eRewardResult result = eRewardResult.NONE) => ((Handler)m_CurrentAdHandler!).Close(result);

    protected override DynamicConfiguration GetWrapperConfiguration() => DynamicConfiguration.Create<Document>();

    protected override void CreateInstance() => m_CurrentAdHandler = GetHandlerInstance<Handler>();

    private sealed class Document : AdWrapperConfiguration
    {
        public override string Key => "Probe";
    }

    private sealed class Handler : AdHandler
    {
        private ProbeService Source => (ProbeService)m_Service.Advertisement;

        public void Close(eRewardResult result) => AdShowSuccess(result);

        protected override void LoadRewardedAd(string id) => LoadInterstitialAd(id);

        protected override void LoadInterstitialAd(string id)
        {
            Begin(id);
            Source.IsLoaded |= id is "good" or "status";
            if (id == "good")
                CacheSuccess("");
            else if (id == "status")
                m_Listener.SendServiceStatus(AD_CACHE_SUCCESS);
            else if (id == "again")
                CacheFailed("");
            else if (id == "next")
                ThirdPartyCacheFailed("");
        }

        protected override void CallService()
        {
            base.CallService();
            Begin(m_AdBeingProcessed.Id);
            if (m_AdBeingProcessed.Id == "good")
                m_Listener.SendServiceStatus(AD_DISPLAYED);
            else if (m_AdBeingProcessed.Id == "broken")
                AdShowFailed(eRewardResult.NONE);
        }

        private void Begin(string id)
        {
            Source.Asked.Add(id);
            if (id == "throws")
                throw new InvalidOperationException("probe");
        }
    }
}
