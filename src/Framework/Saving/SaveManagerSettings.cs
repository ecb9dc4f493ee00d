namespace Framework;

public sealed class SaveManagerSettings : ModuleSettings
{
    private static readonly EngineLocal<SaveManagerSettings> s_Defaults = new(() => new SaveManagerSettings());

    public bool AllowPushCloudValues { get; init; } = true;

    /// <summary>Opens the text that a save file's digest is made of. Changed, it makes all older files unreadable, as the three others do.</summary>
    public string SignaturePrefix { get; init; } = "q7Rk2vXw9LbT4nHs";

    public string SignatureSuffix { get; init; } = "Zc5Yd8PmJ3fGu6Ae";

    /// <summary>Opens the text that the name of an enciphered preference is made of.</summary>
    public string PreferenceNamePrefix { get; init; } = "hW4sNx7KtB9cQe2V";

    public string PreferenceNameSuffix { get; init; } = "Uj6Ma3RzDp8Lg5Fy";

    internal static SaveManagerSettings Current => FrameworkSettings.Instance?.Get<SaveManagerSettings>() ?? s_Defaults.Value;
}
