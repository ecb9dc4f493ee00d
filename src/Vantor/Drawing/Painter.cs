/*
 * Clears the display's canvas to transparent and paints nothing on it.
 */
namespace Vantor;

internal static class Painter
{
    internal static void DrawFrame(IDisplay display) => display.Surface.Canvas.Clear();
}
