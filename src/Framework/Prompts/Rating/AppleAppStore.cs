using System.Collections;
using System.Text.RegularExpressions;

namespace Korvo.RateThisApp.Distribution;

/// <summary>Its pages go by a number, which has to be looked up first.</summary>
/// <param name="baseProductPageUri">The number follows it directly.</param>
/// <param name="lookupHost">With its scheme, and without a closing slash.</param>
public sealed partial class AppleAppStore(string baseProductPageUri, string lookupHost) : AppDistributionPlatform(AsWebPage(baseProductPageUri))
{
    private const float OPENING_SECONDS = 0.5f;

    private static readonly EngineLocal<HashSet<string>> s_Opening = new(() => []);

    [GeneratedRegex("\"trackId\":(?<TrackID>\\d+)")]
    private static partial Regex TrackId { get; }

    public override void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters)
    {
        string query = QueryFor("bundleId", appIdentifier, parameters);
        if (s_Opening.Value.Contains(appIdentifier))
            Dekorvo.LogWarning(RateThisAppManager.DEKORVO_TAG, $"Cannot open {appIdentifier} product page due to it already opening or being open.");
        else
            RateThisAppManager.Current?.StartRoutine(LookUpAndOpen(appIdentifier, query));
    }

    public override void TriggerRating() => Utils.RequestReview();

    /// <summary>Only the store's own program knows its scheme; the same page lies on the web.</summary>
    private static string AsWebPage(string baseProductPageUri)
    {
        ArgumentNullException.ThrowIfNull(baseProductPageUri);
        return baseProductPageUri.Replace("itms-apps:", "https:", StringComparison.OrdinalIgnoreCase);
    }

    private IEnumerator LookUpAndOpen(string appIdentifier, string query)
    {
        var opening = s_Opening.Value;
        opening.Add(appIdentifier);
        var request = WebRequest.Get($"{lookupHost}/lookup{query}");
        try
        {
            request.Send();
            yield return request;
            if (request.IsNetworkError || TrackId.Match(request.Text) is not { Success: true } match)
                yield break;
            OpenPage(match.Groups["TrackID"].Value + query);
            yield return Wait.Seconds(OPENING_SECONDS);
        }
        finally
        {
            request.Abort();
            opening.Remove(appIdentifier);
        }
    }
}
