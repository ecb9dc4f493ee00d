/*
 * Builds the address of an app's page for each of three stores and opens it outside the game.
 * Callers work through IAppDistributor; AppDistributor holds what the stores share, which is the
 * event, the host from the settings and the opening of an address. None of the three loads a page
 * ahead, so opening a preloaded page is the same as opening it directly. The stores differ in what
 * they need from the parameters, and the Apple one also writes into them.
 */
namespace Framework;

/// <summary>Opens another app's page in a store. The parameters tell the store which campaign has brought the visitor.</summary>
public interface IAppDistributor
{
    /// <summary>
    /// What the map must hold depends on the store: GooglePlay needs its three "utm_" keys,
    /// AppleAppStore needs "id", and AmazonAppStore doesn't look at it.
    /// </summary>
    void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);

    /// <summary>The page is being shown inside the game.</summary>
    bool StoreViewActive { get; }

    event Action<bool> StoreViewOpened;
}

/// <summary>A store whose pages open outside the game.</summary>
public abstract class AppDistributor : IAppDistributor
{
    /// <summary>
    /// Static, so a handler added through one store object can be removed through another.
    /// </summary>
    private static readonly EngineEvent<Action<bool>> s_StoreViewOpened = new();

    /// <summary>One for all stores. None of them raises it.</summary>
    public event Action<bool> StoreViewOpened
    {
        add => s_StoreViewOpened.Add(value);
        remove => s_StoreViewOpened.Remove(value);
    }

    public virtual bool StoreViewActive => false;

    protected static string Host => KorvoNetworkInitializer.Settings.StoreHost;

    public abstract void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public abstract void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public abstract void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);

    protected static void OpenUrl(string url) => Utils.OpenUrl(url);
}

public sealed class GooglePlay : AppDistributor
{
    public const string CAMPAIGN = "utm_campaign";
    public const string MEDIUM = "utm_medium";
    public const string SOURCE = "utm_source";

    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        ArgumentNullException.ThrowIfNull(parameters);
        // All three campaign keys must be there, as the indexer throws on a missing one. With
        // "spring" as campaign the address contains "utm_campaign=spring". Invariant keeps numbers
        // in the map free of the device's culture.
        string url = FormattableString.Invariant(
            $"{Host}/store/apps/details?id={appIdentifier}&{CAMPAIGN}={parameters[CAMPAIGN]}&{MEDIUM}={parameters[MEDIUM]}&{SOURCE}={parameters[SOURCE]}");
        KorvoTelemetry.LogDebug(KorvoTelemetry.DEBUG_KEY, new() { ["url"] = url });
        Utils.OpenGoogleStore(url);
    }

    public override void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters) => OpenProductPage(appIdentifier, parameters);

    public override void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
    }
}

public sealed class AmazonAppStore : AppDistributor
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        Utils.OpenAmazonStore("amzn://apps/android?p=" + appIdentifier);
    }

    public override void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters) => OpenProductPage(appIdentifier, parameters);

    public override void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
    }
}

/// <summary>Knows an app by the parameter "id". It writes its own two parameters into the caller's map.</summary>
public sealed class AppleAppStore : AppDistributor
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        // Must come first: it rejects a null map before "id" is read from it. The page is found by
        // that parameter and not by appIdentifier, so an "id" of 123 ends the address in
        // "/app/id123"; without one the indexer throws.
        PreloadProductPage(appIdentifier, parameters);
        OpenUrl(FormattableString.Invariant($"{Host}/app/id{parameters["id"]}"));
    }

    public override void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters) => OpenProductPage(appIdentifier, parameters);

    public override void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        // Both entries are overwritten on each call, so preloading and then opening with the same
        // map does no harm. Without a configuration the provider token is an empty text.
        parameters["mt"] = "8";
        parameters["pt"] = KorvoNetworkService.Configuration?.ProviderToken ?? "";
    }
}
