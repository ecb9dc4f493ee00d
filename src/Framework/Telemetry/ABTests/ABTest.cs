namespace Korvo.ABTest;

/// <summary>The test groups of this installation, as the data server is told of them.</summary>
public static class ABTest
{
    public const string PARAMETER_URI = "ab";

    public static bool IsInitialized => true;

    /// <summary>Percent-encoded; empty while there is nothing to tell.</summary>
    public static string ParameterURIContent => "";
}
