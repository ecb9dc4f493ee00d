/*
 * Compares frames at rest without and with servers, times the arrival of 40 documents, and then
 * times whole starts against a server that stays silent. One development server lasts through all
 * of it; the two games run in turn within this process, while the starts run in processes of their
 * own.
 */
using DevServer;

namespace Bench;

/// <summary>What servers cost the player: one that never answers, a large answer, and the frames in which nothing happens.</summary>
internal sealed class ServersBench(Servers servers) : PlayedGame(servers)
{
    private const int KEYS = 40;

    public static void Report()
    {
        var folder = Directory.CreateTempSubdirectory("bench-");
        using (var server = new Server(new ServerOptions { DataFolder = folder.FullName, Port = 0, UsesSamples = false, Say = _ => { } }))
        {
            server.Start();
            using (var game = new ServersBench(Servers.None))
                game.MeasureRest("a frame at rest, without servers");
            using (var game = new ServersBench(Servers.Read(server.ServersFile)))
            {
                game.MeasureRest("a frame at rest, with servers");
                var rounds = Enumerable.Range(0, 6).Select(round => game.TakeAnswer(folder.FullName, round)).ToList();
                Table.Report($"an answer with {KEYS} new documents", rounds, null);
            }

            // Set only once the games above are gone, since from here on each request hangs until
            // its client gives up.
            server.Intercept = (context, _) => Task.Delay(Timeout.Infinite, context.RequestAborted);
            // Each start gives two times, and the second is the one at the main menu. Without an
            // argument, Measure starts the game with no servers.
            Table.Report("start to main menu, without servers", [.. StartBench.Measure().Select(waits => waits[1])], null);
            Table.Report("start to main menu, the server never answers", [.. StartBench.Measure(server.ServersFile).Select(waits => waits[1])], null);
        }
        folder.Delete(recursive: true);
    }

    private void MeasureRest(string name)
    {
        // Ten seconds of game time, waiting for answers after each frame, keep the traffic of the
        // start out of the 600 frames measured next.
        for (int i = 0; i < 600; i++)
            StepAndWait();
        Table.Measure(name, 600, _ => Step());
    }

    /// <summary>How long the frame takes in which the documents are checked, kept and read.</summary>
    private double TakeAnswer(string folder, int round)
    {
        int answered = 0;
        // The round's number is part of every value, so round 3 writes "Round 3" over the "Round
        // 2" of the same files and each answer brings changed documents.
        string values = string.Join(',', Enumerable.Range(0, 60).Select(i => $"\"Setting{i}\": \"Round {round}\""));
        for (int i = 0; i < KEYS; i++)
        {
            File.WriteAllText(Path.Combine(folder, "documents", $"Key{i}.json"), $"{{{values}}}");
            DataServerClient.GetJSONFileForKey($"Key{i}", _ => answered++);
        }
        double milliseconds = 0;
        // Each pass overwrites the time, so what returns is the frame in which the last of the 40
        // callbacks came.
        while (answered < KEYS)
            milliseconds = StepAndWait();
        return milliseconds;
    }
}
