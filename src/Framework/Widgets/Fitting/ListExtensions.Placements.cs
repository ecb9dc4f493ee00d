namespace KorvoStudios.Extensions;

public static partial class ListExtensions
{
    /// <summary>Placements by screen; of a repeated screen the last one counts.</summary>
    public static Dictionary<ScaleToDevice.eScreenRatio, ScaleToDevice.ScreenRatioTransform> ConvertToScreenRatioTransformDictionnary(
        this IEnumerable<ScaleToDevice.ScreenRatioTransform> list)
        => ToLatest(list, entry => entry.m_ScreenRatio, entry => entry);
}
