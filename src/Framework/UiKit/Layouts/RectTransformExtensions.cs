/*
 * Lets callers size an optional area without a check, since null is skipped.
 */
namespace KorvoStudios.KorvoUI.Layouts.Extensions;

public static class RectTransformExtensions
{
    /// <summary>Keeps the anchors.</summary>
    public static void SetSize(this Rectangle? area, Vector2 size) => area?.Size = size;
}
