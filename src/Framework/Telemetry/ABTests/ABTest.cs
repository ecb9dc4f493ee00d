using System.Collections;
using Keys = Korvo.ABTest.ABTestConfiguration.Keys;

namespace Korvo.ABTest;

/// <summary>
/// Describes the player to the data server, which may put her into a group and then sends that group other documents. No
/// request leaves before this is initialized.
/// </summary>
public static class ABTest
{
    public const string PARAMETER_URI = "ab";
    public const string DETAILS_SENT_TELEMETRY = "ABTest_DetailsSent";

    private static readonly EngineLocal<ABTestConfiguration?> s_Configuration = new();
    private static readonly EngineLocal<bool> s_Initialized = new();

    public static bool IsInitialized => s_Initialized.Value;

    /// <summary>None before <see cref="Initialize"/>.</summary>
    public static ABTestConfiguration? Configuration => s_Configuration.Value;

    public static bool IsAbInformationAvailable => Configuration?.IsAbInformationAvailable == true;

    public static void Initialize()
    {
        if (Configuration != null)
            return;
        var configuration = s_Configuration.Value = DynamicConfiguration.Create<ABTestConfiguration>();
        configuration.ServerResponseReceived += ServerResponseReceived;
        configuration.SetLocalValues();
        configuration.Load();
        s_Initialized.Value = true;
    }

    /// <summary>The only way back into the tests: the server can only rule a player out.</summary>
    public static void SetIsUserEligible(bool isEligible) => Configuration?.IsUserEligible = isEligible;

    /// <inheritdoc cref="ParameterJsonContent"/>
    public static string ParameterURIContent(bool humanReadable = false, bool sortKeysAlphabetically = false)
        => Uri.EscapeDataString(ParameterJsonContent(humanReadable, sortKeysAlphabetically));

    /// <summary>What a request says about the player. It is reported as an event too, and an event may start further requests.</summary>
    public static string ParameterJsonContent(bool humanReadable = false, bool sortKeysAlphabetically = false)
    {
        var state = Configuration ?? throw new InvalidOperationException("The A/B tests aren't initialized: ask IsInitialized first.");
        var group = state.UserGroups.Count > 0 ? state.UserGroups[0] : new ABTestUserGroup();
        var details = new Hashtable
        {
            [Keys.STORE_LOCATION] = state.StoreLocation,
            [Keys.LANGUAGE] = state.Language,
            [Keys.IS_USER_NEW] = state.IsUserNew,
            [Keys.IS_USER_ELIGIBLE] = state.IsUserEligible,
            [Keys.IS_INTERNAL] = state.IsInternal,
            [Keys.IS_USER_REINSTALL] = state.IsUserReinstall,
        };
        var parameters = details.ToDictionary<string, string>(value => value.ToInvariantText());
        parameters["UserGroupName"] = group.Name;
        parameters["UserGroupVariant"] = group.Variant;
        parameters["ConfigsAffected"] = group.ConfigsText;

        details[Keys.USER_GROUPS] = group.IsComplete ? new ArrayList { group.ToHashtable() } : [];
        string json = KorvoJson.jsonEncode(details, humanReadable, sortKeysAlphabetically) ?? "";
        KorvoTelemetry.LogEvent(DETAILS_SENT_TELEMETRY, parameters);
        return json;
    }

    private static void ServerResponseReceived(DynamicConfiguration configuration)
    {
        configuration.ServerResponseReceived -= ServerResponseReceived;
        Configuration?.InitialDataServerRequestReceived = true;
    }
}
