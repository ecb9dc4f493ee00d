using System.Diagnostics.CodeAnalysis;
using KorvoStudios.RateThisApp;
using KorvoStudios.RateThisApp.Configurations;

namespace Korvo.RateThisApp.Distribution;

/// <summary>A store, as far as rating goes.</summary>
public abstract class AppDistributionPlatform(string baseProductPageUri)
{
    private static readonly EngineLocal<RateThisAppConfiguration?> s_Configuration = new();

    /// <summary>A browser has taken the page, a moment after it was asked for. With a store that must look it up first, that comes later still.</summary>
    public event Action? ProductPageOpened;

    /// <summary>The product page's address before its query.</summary>
    public string BaseProductPageUri { get; } = baseProductPageUri ?? throw new ArgumentNullException(nameof(baseProductPageUri));

    public static AppDistributionPlatform Create(RateThisAppConfiguration config)
    {
        s_Configuration.Value = config ?? throw new ArgumentNullException(nameof(config));
        return new GooglePlay(config.Url);
    }

    /// <summary>Nothing is escaped.</summary>
    [return: NotNullIfNotNull(nameof(parameters))]
    public static string? ToQueryString(IDictionary<string, string>? parameters)
        => parameters is null ? null : parameters.Count == 0 ? "" : "?" + string.Join('&', parameters.Select(pair => $"{pair.Key}={pair.Value}"));

    /// <param name="parameters">Of the query; the app's identifier is added to them.</param>
    public abstract void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters);

    /// <summary>Asks for a rating in the store's own way.</summary>
    public abstract void TriggerRating();

    /// <summary>The query that names the app under the store's key for it.</summary>
    protected static string QueryFor(string key, string appIdentifier, IDictionary<string, string>? parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        parameters ??= new Dictionary<string, string>();
        parameters[key] = appIdentifier;
        return ToQueryString(parameters);
    }

    /// <param name="rest">What follows <see cref="BaseProductPageUri"/>.</param>
    protected void OpenPage(string rest) => Utils.OpenUrl(BaseProductPageUri + rest, () => ProductPageOpened?.Invoke());

    internal static void ShowPromptDialog() => new RateThisAppDialogBuilder { UseAgeGate = s_Configuration.Value?.UseAgeGate ?? true }.Show();
}

/// <summary>The plug-in that starts a store's own rating flow.</summary>
public interface IRateThisAppWrapper
{
    void TryRate();
}

public sealed class GooglePlay(string baseProductPageUri) : AppDistributionPlatform(baseProductPageUri)
{
    public IRateThisAppWrapper Plugin { get; init; } = new RateThisAppWrapper();

    public override void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters)
        => OpenPage(QueryFor("id", appIdentifier, parameters));

    public override void TriggerRating() => Plugin.TryRate();

    /// <summary>A desktop has no such flow, so the game asks.</summary>
    private sealed class RateThisAppWrapper : IRateThisAppWrapper
    {
        public void TryRate() => ShowPromptDialog();
    }
}

public sealed class AmazonAppStore(string baseProductPageUri) : AppDistributionPlatform(baseProductPageUri)
{
    public override void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters)
        => OpenPage(QueryFor("p", appIdentifier, parameters));

    public override void TriggerRating() => ShowPromptDialog();
}
