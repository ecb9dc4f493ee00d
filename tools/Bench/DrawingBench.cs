/*
 * Times a typical screen until it is fully drawn, in memory and through OpenGL, at rest and in
 * motion, for two sizes. Displays opens the displays one by one, and the loop disposes of each
 * before asking for the next.
 */
namespace Bench;

internal static class DrawingBench
{
    public static void Report()
    {
        DrawTypicalScreen(768, 1024);
        DrawTypicalScreen(1000, 1333);
    }

    // A frame's picture, until the last pixel stands.
    private static void DrawTypicalScreen(int width, int height)
    {
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Warning });
        var screen = new TypicalScreen();
        engine.Step();
        foreach (var display in Displays(width, height))
        {
            using (display)
            {
                string name = $"{(display is GlDisplay ? "OpenGL" : "memory")}, {width} × {height}";
                Table.Measure($"typical screen at rest, {name}", 200, _ => Draw(display));
                Table.Measure($"typical screen, all in motion, {name}", 100, frame =>
                {
                    screen.Move(frame);
                    Draw(display);
                });
            }
        }

        static void Draw(IDisplay display)
        {
            Painter.DrawFrame(display);
            // The second argument waits for the graphics card; without it only the handing over of
            // the work would be timed.
            display.Surface.Flush(true, true);
        }
    }

    private static IEnumerable<IDisplay> Displays(int width, int height)
    {
        yield return new RasterDisplay(width, height);
        // Where OpenGL cannot be opened, only the memory display is measured.
        if (GlDisplay.TryOpen(width, height) is { } display)
            yield return display;
    }
}
