using System.Collections;

namespace Framework;

public sealed partial class DataServerClient
{
    public const string HASH_KEY = JSONFile.HASH_KEY;
    public const string HASH_SAME_KEY = "same";
    public const string ERROR_KEY = "error";
    public const string QUERY_KEY = "query";

    private void ParseAnswer(string body)
    {
        var answer = KorvoJson.jsonDecode(body) as Hashtable ?? [];
        if (!KorvoJson.lastDecodeSuccessful())
        {
            WarnOfServer("gives no documents", "its answer is no JSON object");
            FailAll(eRequestError.SERVER_ERROR, "DataServerClient: Invalid data received from server");
            return;
        }

        m_IsProcessingQueue = true;
        try
        {
            ReadLocation(answer);
            var keys = (answer[QUERY_KEY] as Hashtable)?[ParameterKeys.QUERY_PARAMETER_KEY] as ArrayList ?? [];
            if (keys.Count == 0)
                WarnOfServer("gives no documents", $"its answer lists no keys in \"{QUERY_KEY}\"");

            // All are found before the first is answered. What its callback asks for belongs to the next query.
            var answered = keys.OfType<string>().Distinct().Select(key => m_Requests.GetValueOrDefault(key)).OfType<DataServerRequest>().ToList();
            foreach (var request in answered.Where(request => !request.IsCanceled))
            {
                ReadEntry(request, answer[request.Key]);
                request.IsGdprComplianceRequired = IsGdprComplianceRequired(request.Key);
                m_Requests.Remove(request.Key);
                request.RequestComplete();
                Keep(request);
            }
        }
        finally
        {
            m_IsProcessingQueue = false;
        }
    }

    private static void ReadLocation(Hashtable answer)
    {
        var location = answer[ResponseKeys.LOCATION] as Hashtable;
        if ((location == null ? answer["ClientCountryCode"] : location[ResponseKeys.COUNTRY_CODE]) is string { Length: > 0 } country)
        {
            s_Locale.Value.CountryCode = country;
            s_Locale.Value.RegionCode = location?[ResponseKeys.REGION_CODE] as string ?? "";
        }
        KorvoTelemetry.SetUserProperty("DATA_SERVER_COUNTRY", ClientCountryCode);
        KorvoTelemetry.SetUserProperty("DATA_SERVER_REGION", ClientRegionCode);
    }

    private void ReadEntry(DataServerRequest request, object? value)
    {
        request.SetError(eRequestError.OK, "");
        switch (value)
        {
            case $"{HASH_KEY}:{HASH_SAME_KEY}":
                request.Data = request.CachedText.Length > 0 ? request.CachedText : ReadProven(request.Key);
                break;
            case string text when VerifyData(text):
                request.Data = text;
                break;
            case string:
                WarnOfServer("sends documents that the \"PublicKey\" doesn't prove: they are ignored");
                request.SetError(eRequestError.VERIFICATION_ERROR, "DataServerClient: Could not verify data for Key: " + request.Key);
                break;
            case Hashtable refusal when refusal[ERROR_KEY] is string { Length: > 0 } reason:
                request.SetError(eRequestError.INVALID, reason);
                break;
        }
    }

    /// <summary>Only after whoever asked has judged the answer: one that he refuses must not cost the last good copy.</summary>
    private static void Keep(DataServerRequest request)
    {
        if (!request.WriteToDisk || request.DidError || request.Data.Length == 0)
            return;

        // An unchanged document is written too when this answer has changed the country. The next start looks in that country's folder.
        if (request.IsEmptyDocument)
            Cache.Delete(request.Key);
        else if (Cache.Read(request.Key) != request.Data)
            Cache.Write(request.Key, request.Data);
    }

    public static class ResponseKeys
    {
        public const string LOCATION = "IPLocationInfo";
        public const string COUNTRY_CODE = "country_iso_code";
        public const string REGION_CODE = "subdivision_1_name";
    }
}
