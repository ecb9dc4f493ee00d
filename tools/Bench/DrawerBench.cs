/*
 * Measures the title page while its drawer arrives and drifts, with a development server on a
 * temporary folder supplying the samples. ServersFile is read once the server has started. At the
 * end the game goes first, then the server, then the folder.
 */
using DevServer;

namespace Bench;

/// <summary>The title page with the development server's samples: its drawer comes, and drifts.</summary>
internal sealed class DrawerBench(Servers servers) : PlayedGame(servers)
{
    public static void Report()
    {
        var folder = Directory.CreateTempSubdirectory("bench-");
        using (var server = new Server(new ServerOptions { DataFolder = folder.FullName, Port = 0, Say = _ => { } }))
        {
            server.Start();
            using var game = new DrawerBench(Servers.Read(server.ServersFile));
            var frames = new List<double> { game.StepAndWait() };
            // Overwrites one entry until the drawer's instance exists, so the list begins with the
            // frame that made it.
            while (CrossPromoDrawer.IsInstanceNull)
                frames[0] = game.StepAndWait();
            frames.AddRange(Enumerable.Range(0, 180).Select(_ => game.StepAndWait()));
            if (SceneObject.FindAll<CrossPromoItem>().Count == 0)
                throw new InvalidOperationException("The drawer has not come within three seconds.");
            Table.Report("title page, from the drawer's making on", frames, null);
            Table.Measure("title page with the drifting drawer", 600, _ => game.Step());
            // Comes last because the cameras stay off; the difference between the two measurements
            // is the drawing.
            SceneObject.FindAll<Camera>().ForEach(camera => camera.Enabled = false);
            Table.Measure("the same without its picture", 600, _ => game.Step());
        }
        folder.Delete(recursive: true);
    }
}
