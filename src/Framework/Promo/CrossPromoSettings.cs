namespace Framework;

public sealed class CrossPromoSettings : ModuleSettings
{
    /// <summary>Played on the title page; empty: what plays goes on.</summary>
    public string CrossPromoSceneMusic { get; init; } = "";
}
