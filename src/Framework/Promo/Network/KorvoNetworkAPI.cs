using System.Text;

namespace Framework;

/// <summary>Asks the network's server what it knows of a player. Nothing is thrown and nothing tried again.</summary>
public sealed class KorvoNetworkAPI
{
    private const string EMPTY_ANSWER = "{}";

    /// <summary>With the decoded answer, none for an empty one; with the error's text; or with "{}" when nothing could be sent.</summary>
    public event Action<object?>? Completed;

    public static bool IsInternalDevice() => Device.IsInternal;

    /// <summary>Nothing proves a device yet.</summary>
    public static bool IsDeviceAuthenticated() => false;

    /// <param name="userProperty">Gets the entry "is_dev".</param>
    /// <param name="korvoID">The player's name in the network.</param>
    /// <param name="appName">The app that asks.</param>
    public void RequestUserProperty(Dictionary<string, object>? userProperty, string? korvoID, string? appName)
    {
        if (userProperty == null)
            LogAPIError("user property not assigned");
        else if (string.IsNullOrEmpty(korvoID))
            LogAPIError("Korvo ID not assigned");
        else if (string.IsNullOrEmpty(appName))
            LogAPIError("AppName not assigned");
        else
            Send(userProperty, korvoID, appName);
    }

    public void LogAPIError(string errorMessage)
    {
        Dekorvo.LogError(errorMessage);
        Completed?.Invoke(EMPTY_ANSWER);
    }

    /// <summary>Not yet sent.</summary>
    internal static WebRequest PostJson(string address, string json)
        => new("POST", address, Encoding.UTF8.GetBytes(json)) { Headers = { ["Content-Type"] = "application/json" } };

    private void Send(Dictionary<string, object> userProperty, string korvoID, string appName)
    {
        userProperty["is_dev"] = IsInternalDevice() ? "true" : "false";
        if (KorvoNetworkService.Configuration is not { BaseAPIURL.Length: > 0 } configuration)
        {
            LogAPIError("url unassigned");
            return;
        }
        if (configuration.APIKey.Length == 0)
        {
            LogAPIError("apiKey unassigned");
            return;
        }

        var request = PostJson($"{configuration.BaseAPIURL}?app={Uri.EscapeDataString(appName)}&id={Uri.EscapeDataString(korvoID)}",
            JsonConvert.Serialize(userProperty));
        request.Headers["x-api-key"] = configuration.APIKey;
        request.Completed += () => Completed?.Invoke(request.Error ?? (request.Body.Length == 0 ? null : KorvoJson.jsonDecode(request.Text)));
        request.Send();
    }
}
