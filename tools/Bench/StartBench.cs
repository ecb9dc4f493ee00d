using System.Diagnostics;
using System.Globalization;

namespace Bench;

internal static class StartBench
{
    // What a player waits for: something to see, and the main menu with the film and the start page sent away at once.
    public static void Report()
    {
        var waits = Measure();
        Table.Report("start to the start picture", [.. waits.Select(w => w[0])], null);
        Table.Report("start to playable main menu", [.. waits.Select(w => w[1])], null);
    }

    /// <summary>Both waits of some starts, each in a process of its own.</summary>
    public static List<double[]> Measure(params string[] serversFile)
    {
        var waits = new List<double[]>();
        for (int i = 0; i < 6; i++)
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!, ["play", .. serversFile]) { RedirectStandardOutput = true };
            using var process = Process.Start(start)!;
            waits.Add([.. process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => double.Parse(line, CultureInfo.InvariantCulture))]);
            process.WaitForExit();
        }
        // the first one reads the files from the disk
        waits.RemoveAt(0);
        return waits;
    }

    public static void PlayFromTheStart(Servers servers)
    {
        var data = Directory.CreateTempSubdirectory("bench-");
        bool hasWindow = Environment.GetEnvironmentVariable("DISPLAY") is not null || !OperatingSystem.IsLinux();
        var options = new EngineOptions { Window = hasWindow, StartPicture = StartScreen.Describe, ConsoleLevel = LogLevel.Error, DataFolder = data.FullName };
        using (var engine = new Engine(options))
        {
            // an engine has presented its start picture when it stands
            SayTime();
            engine.Start(GameStart.With(servers));
            while (!IsAt("MAIN_MENU"))
            {
                if (Touches.All is [var finger])
                    Touches.Release(0, finger.Position.X, finger.Position.Y);
                else if (IsAt("LANDING_PAGE") && SceneObject.Find("ContinueButton")?.Transform.Position is { } button)
                    Touches.Press(0, button.X + Screen.Width / 2f, button.Y + Screen.Height / 2f);
                if (IsAt("VIDEO_PLAYER"))
                {
                    Keys.Press(Key.Escape);
                    Keys.Release(Key.Escape);
                }
                engine.Step();
                if (!hasWindow)
                    Thread.Sleep(10);
            }
            SayTime();
        }
        data.Delete(recursive: true);

        static bool IsAt(string view) => FlowManager.Instance is { CurrentView.Key: var key } && key == view && TouchManager.Instance.IsHandlingTouches;

        static void SayTime() => Console.WriteLine((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds.ToString(CultureInfo.InvariantCulture));
    }
}
