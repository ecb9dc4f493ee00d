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
            FailAll(eRequestError.SERVER_ERROR, "DataServerClient: Invalid data received from server");
            return;
        }

        m_IsProcessingQueue = true;
        try
        {
            ReadLocation(answer);
            var keys = (answer[QUERY_KEY] as Hashtable)?[ParameterKeys.QUERY_PARAMETER_KEY] as ArrayList ?? [];

            // found first: what a callback asks for anew belongs to the next query
            var answered = keys.OfType<string>().Distinct().Select(key => m_Requests.GetValueOrDefault(key)).OfType<DataServerRequest>().ToList();
            foreach (var request in answered.Where(request => !request.IsCanceled))
            {
                ReadEntry(request, answer[request.Key]);
                request.IsGdprComplianceRequired = IsGdprComplianceRequired(request.Key);
                m_Requests.Remove(request.Key);
                request.RequestComplete();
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

    private static void ReadEntry(DataServerRequest request, object? value)
    {
        request.SetError(eRequestError.OK, "");
        switch (value)
        {
            case $"{HASH_KEY}:{HASH_SAME_KEY}":
                // this very answer may have changed the country, and so the folder in which the next start looks
                request.Data = request.CachedText.Length > 0 ? request.CachedText : ReadProven(request.Key);
                if (request.WriteToDisk && request.CachedText.Length > 0 && Cache.Read(request.Key) != request.Data)
                    Cache.Write(request.Key, request.Data);
                break;
            case string text when VerifyData(text):
                request.Data = text;
                if (request.WriteToDisk)
                    Cache.Write(request.Key, text);
                break;
            case string:
                request.SetError(eRequestError.VERIFICATION_ERROR, "DataServerClient: Could not verify data for Key: " + request.Key);
                break;
            case Hashtable refusal when refusal[ERROR_KEY] is string { Length: > 0 } reason:
                request.SetError(eRequestError.INVALID, reason);
                break;
        }
    }

    public static class ResponseKeys
    {
        public const string LOCATION = "IPLocationInfo";
        public const string COUNTRY_CODE = "country_iso_code";
        public const string REGION_CODE = "subdivision_1_name";
    }
}
