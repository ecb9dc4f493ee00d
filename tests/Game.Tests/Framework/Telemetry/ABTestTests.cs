/*
 * Feeds hand-written data server answers to the A/B test configuration and reads their effect in
 * three places: the content of the next request, the user properties and the events that a
 * listener hears. Start builds an engine over a folder and then initializes ABTest. Disposing the
 * engine and calling Start again on the same folder plays a restart, so whatever survives has come
 * from the disk. The field m_Engine holds the engine that runs at the moment.
 */
using System.Text.Json.Nodes;
using KorvoStudios.Telemetry.Services;

namespace Game;

public sealed class ABTestTests : IDisposable
{
    private const string GROUP = """ "UserGroups": [{"Name": "T1", "Variant": "B", "Configs": ["Ads", "Hub"]}] """;
    /// <summary>
    /// The group of GROUP as Sent shows it, with sorted keys and no spaces.
    /// </summary>
    private const string GROUP_SENT = """[{"Configs":["Ads","Hub"],"Name":"T1","Variant":"B"}]""";

    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("groups");
    private TestEngine m_Engine;

    public ABTestTests() => m_Engine = Start(m_Folder.FullName);

    public void Dispose()
    {
        m_Engine.Dispose();
        m_Folder.Delete(recursive: true);
    }

    private static TestEngine Start(string folder)
    {
        var engine = new TestEngine(new EngineOptions { DataFolder = folder });
        ABTest.Initialize();
        return engine;
    }

    /// <summary>
    /// Adds the outer braces, so callers pass bare members that can be joined with commas, and an
    /// empty string becomes the document {}.
    /// </summary>
    private static void Answer(string members) => ABTest.Configuration!.OnDataServerResponse(new DataServerRequest("ABTest") { Data = $"{{{members}}}" });

    private static void Fail()
    {
        var request = new DataServerRequest("ABTest");
        request.SetError(DataServerClient.eRequestError.SERVER_ERROR, "");
        ABTest.Configuration!.OnDataServerResponse(request);
    }

    /// <summary>Store, language, new, eligible, internal, installed again, groups.</summary>
    private static string Sent()
    {
        var sent = JsonNode.Parse(Uri.UnescapeDataString(ABTest.ParameterURIContent(sortKeysAlphabetically: true)))!;
        string[] keys = ["StoreLocation", "Language", "IsUserNew", "IsUserEligible", "IsInternal", "IsUserReinstall"];
        return $"{string.Join(' ', keys.Select(key => sent[key]))} {sent["UserGroups"]!.ToJsonString()}";
    }

    private static string Properties(params string[] keys) => string.Join(' ', keys.Select(TelemetryServiceManager.GetUserProperty));

    /// <summary>
    /// The store XX comes back as XXX while CAD is kept, and the text "true" counts as a boolean.
    /// In the last row "perhaps" does not, and then neither the language nor the group of that
    /// answer is taken. Groups without a name or configs are skipped without an event.
    /// </summary>
    [Theory]
    [InlineData(""" "StoreLocation": "XX", "IsUserReinstall": true """, "XXX XX true true false false []", "")]
    [InlineData(""" "StoreLocation": "CAD", "Language": "fr", "IsUserNew": false, "IsInternal": "true" """, "CAD fr false true true false []", "")]
    [InlineData(GROUP, "XXX XX true true false false " + GROUP_SENT, "DetailsUpdated")]
    [InlineData(GROUP + """, "IsUserEligible": false""", "XXX XX true false false false " + GROUP_SENT, "JoinedWhileNotEligible DetailsUpdated")]
    [InlineData(""" "UserGroups": [7, {"Name": "T1", "Variant": "B", "Configs": []}, {"Variant": "B", "Configs": ["Ads"]}] """, "XXX XX true true false false []", "")]
    [InlineData(GROUP + """, "Language": "fr", "IsInternal": "perhaps" """, "XXX XX true * false false []", "")]
    public void The_answer_is_reported_and_comes_back_in_the_next_request(string answer, string sent, string events)
    {
        var listener = TelemetryServiceManager.CreateService<TelemetryListener>();
        Answer(answer);
        Assert.Equal(events, string.Join(' ', listener.Heard.Where(line => line.StartsWith("ABTest_")).Select(line => line["ABTest_".Length..])));
        // Regex.Escape turns the * of the last row into \*, which then becomes \w+, so either
        // eligibility passes there.
        Assert.Matches(System.Text.RegularExpressions.Regex.Escape(sent).Replace("\\*", "\\w+") + "$", Sent());
        // Sent has to run before this check, because building the request content is what reports
        // DetailsSent.
        Assert.StartsWith("ABTest_DetailsSent(ConfigsAffected=", listener.Heard[^1]);
    }

    [Fact]
    public void A_group_stands_in_the_properties_and_outlives_a_crash()
    {
        Answer(GROUP);
        // A value that is no list leaves the stored group alone.
        Answer(""" "UserGroups": "none" """);
        Assert.Equal("T1 B Ads,Hub abTest", Properties("ABTEST_NAME", "ABTEST_VARIANT", "ABTEST_AFFECTED_CONFIGS", "CONFIG_ADS"));

        // only what is on the disk now
        string crashed = m_Folder.CreateSubdirectory("crashed").FullName;
        // Copied while the engine still runs, so anything written only at shutdown would be
        // missing from the copy.
        foreach (var file in m_Folder.GetFiles("*", SearchOption.AllDirectories))
            SafeFile.Write(Path.Combine(crashed, Path.GetRelativePath(m_Folder.FullName, file.FullName)), File.ReadAllBytes(file.FullName));
        m_Engine.Dispose();
        m_Engine = Start(crashed);
        Assert.EndsWith(GROUP_SENT, Sent());
        Assert.Equal("T1", Properties("ABTEST_NAME"));

        ABTest.Configuration!.ClearSavedData();
        Assert.False(ABTestUserGroup.HasExistingData);
    }

    /// <summary>
    /// An empty list, a group without configs and an empty document end the test, but a document
    /// that has other members and merely leaves UserGroups out keeps it.
    /// </summary>
    [Theory]
    [InlineData(""" "UserGroups": [] """, "N/A N/A N/A", "[]")]
    [InlineData(""" "UserGroups": [{"Name": "T1", "Variant": "B"}] """, "N/A N/A N/A", "[]")]
    [InlineData("", "N/A N/A N/A", "[]")]
    [InlineData(""" "Language": "fr" """, "T1 B Ads,Hub", GROUP_SENT)]
    public void A_test_ends_for_good_when_the_answer_names_no_group_any_more(string answer, string properties, string sent)
    {
        Answer(GROUP);
        m_Engine.Dispose();
        m_Engine = Start(m_Folder.FullName);
        Answer(answer);
        Assert.Equal(properties, Properties("ABTEST_NAME", "ABTEST_VARIANT", "ABTEST_AFFECTED_CONFIGS"));
        // The second restart shows that the end of the test was itself saved.
        m_Engine.Dispose();
        m_Engine = Start(m_Folder.FullName);
        Assert.EndsWith(" " + sent, Sent());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_failure_before_the_first_answer_rules_the_player_out_for_good(bool isAnsweredFirst)
    {
        if (isAnsweredFirst)
            Answer(GROUP);
        Fail();
        m_Engine.Dispose();
        m_Engine = Start(m_Folder.FullName);
        // After a failure that came first, the saved verdict outweighs this answer; the direct
        // call below still lifts it.
        Answer(""" "IsUserEligible": true """);
        Assert.Equal(isAnsweredFirst, ABTest.Configuration!.IsUserEligible);

        ABTest.SetIsUserEligible(true);
        Assert.Equal("True", Properties("ABTEST_IS_USER_ELIGIBLE"));
    }

    [Fact]
    public void A_returning_player_without_a_group_belongs_to_no_test()
    {
        Answer(""" "IsUserNew": false """);
        Assert.Equal(Enumerable.Repeat("N/A", 10), TelemetryServiceManager.UserProperties.Where(pair => pair.Key.StartsWith("ABTEST_")).Select(pair => pair.Value));
    }
}
