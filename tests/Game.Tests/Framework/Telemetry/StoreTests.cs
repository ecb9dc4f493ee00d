/*
 * Runs the store region and install referrer code against two fake devices, a billing store and a
 * referrer service. Each test first puts its fake into a static Device hook and then initializes
 * telemetry, because initialization is what starts the questions. Answers that are posted to the
 * main thread arrive when the engine steps, so a test steps before it asserts.
 */
using Korvo.IAP.Localization.Interop;
using Korvo.Telemetry.GooglePlay;
using KorvoStudios.Telemetry.Services;

namespace Game;

/// <summary>What the game learns from a store that answers.</summary>
public sealed class StoreTests : IDisposable
{
    private const string DETAILS = """{"GooglePlayInstant": false, "InstallBeginTimestampSeconds": 1700000000, "InstallReferrer": "from=friend", "ReferrerClickTimestampSeconds": 5}""";
    /// <summary>
    /// The keys stand in ordinal order because TelemetryListener sorts them. GooglePlayInstant,
    /// false in DETAILS, has no place in the report.
    /// </summary>
    private const string REPORT = "InstallReferral(InstallBeginTimestampSeconds=1700000000, InstallReferrer=from=friend, ReferrerClickTimestampSeconds=5)";

    private readonly TestEngine m_Engine = new();

    public void Dispose() => m_Engine.Dispose();

    private sealed class Billing : IStoreBilling
    {
        public event Action? Ready;

        /// <summary>
        /// The null comes first on purpose: the test expects CAD, so an entry without a code is
        /// passed over and the first real one beats USD.
        /// </summary>
        public IEnumerable<string?> ProductCurrencyCodes => [null, "CAD", "USD"];

        public string? GetCountryCode() => "ca";

        /// <summary>
        /// Invariant formatting keeps 1.99 as "1.99 $" also on a machine whose culture writes a
        /// decimal comma.
        /// </summary>
        public string FormatCurrencyString(double amount) => FormattableString.Invariant($"{amount} $");

        public void GetReady() => Ready?.Invoke();
    }

    /// <summary>
    /// A null answer plays a device without the service: Connect then reports it unavailable and
    /// IsConnected stays false.
    /// </summary>
    private sealed class Referrer(IInstallReferrerListener listener, string? answer, List<string> calls) : IInstallReferrer
    {
        public bool IsConnected { get; private set; }

        public void Connect()
        {
            calls.Add("connect");
            IsConnected = answer != null;
            // Posted instead of called, so the listener is not entered from inside its own Connect
            // call.
            MainThread.Current.Post(IsConnected ? listener.OnServiceConnected : listener.OnServiceUnavailable);
        }

        public string? GetReferrerDetailsJson() => answer;

        public void Disconnect()
        {
            calls.Add("disconnect");
            IsConnected = false;
        }
    }

    [Fact]
    public void The_region_of_the_store_reaches_the_reports_and_the_data_server()
    {
        var billing = new Billing();
        var regions = new List<string>();
        AndroidLocalizationInterop.Device = billing;
        StoreLocalization.LocaleChanged += locale => regions.Add($"{locale.CountryCode} {locale.CurrencyCode}");
        KorvoTelemetry.Initialize();
        ABTest.Initialize();
        StoreLocalization.Refresh();
        StoreLocalization.Initialize();
        // The store has given no sign of readiness yet, so the location is still the placeholder
        // XXX.
        Assert.Equal(("XXX", false), (TelemetryLocationInfo.StoreLocation, ABTest.IsAbInformationAvailable));

        billing.GetReady();
        StoreLocalization.Refresh();
        StoreLocalization.Refresh();
        billing.GetReady();
        m_Engine.Step();
        // Three refreshes and two ready signals make only three entries, so a region that did not
        // change is not announced again.
        Assert.Equal(["ca XXX", "ca CAD", "CA CAD"], regions);
        Assert.Equal("1.99 $", StoreLocalization.Locale.FormatCurrencyString(1.99m));
        Assert.Equal("CAD", SaveManager.Instance.Load(TelemetryLocationInfo.Keys.STORE_LOCATION_PRE_PURCHASE, ""));
        Assert.Equal(("CAD", true), (ABTest.Configuration!.StoreLocation, ABTest.IsAbInformationAvailable));
    }

    [Theory]
    [InlineData("", DETAILS, "connect disconnect", true, 0)]
    [InlineData(DETAILS, null, "", true, 0)]
    [InlineData("{damaged", DETAILS, "connect disconnect", true, 1)]
    [InlineData("", "[]", "connect disconnect", false, 1)]
    [InlineData("", "", "connect disconnect", false, 0)]
    [InlineData("", null, "connect", false, 1)]
    public void The_way_of_the_installation_is_asked_for_until_it_is_known(string stored, string? answer, string expectedCalls, bool isReported, int warnings)
    {
        // The fake writes its calls here, which shows that readable stored details spare the
        // connection, and that a service that never connected is not disconnected.
        var calls = new List<string>();
        GooglePlayInstallReferrerClient.ReferrerDetailsJson = stored;
        GooglePlayInstallReferrerClient.Device = listener => new Referrer(listener, answer, calls);
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        KorvoTelemetry.Initialize();
        m_Engine.Step();
        Assert.Equal(expectedCalls, string.Join(' ', calls));
        Assert.Equal(isReported ? [REPORT] : [], listener.Heard.Where(line => line.StartsWith("InstallReferral")));
        // Only details that could be reported are kept: the answer "[]" costs a warning and is not
        // stored.
        Assert.Equal(isReported ? DETAILS : "", GooglePlayInstallReferrerClient.ReferrerDetailsJson);
        Assert.Equal(warnings, m_Engine.Lines.Count(line => line.StartsWith("Warning [InstallReferrer]")));
    }
}
