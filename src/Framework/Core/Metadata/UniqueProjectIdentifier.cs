namespace Framework;

/// <summary>Tells this game's configurations from those of its sisters.</summary>
public sealed class UniqueProjectIdentifier : SettingsAsset
{
    private const string RESOURCE_PATH = "ProjectNaming/UniqueProjectIdentifier";

    /// <summary>Empty when the game has none.</summary>
    public static string GlobalIdentifier => Resources.Load<UniqueProjectIdentifier>(RESOURCE_PATH)?.Identifier ?? "";

    public string Identifier { get; init; } = "";
}
