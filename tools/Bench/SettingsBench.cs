/*
 * Times opening the settings, switching languages and scrolling, all in one game. Open goes
 * through the main menu each time, and the sixth opening leaves the settings on screen for the
 * steps that follow.
 */
namespace Bench;

/// <summary>The settings with every row open.</summary>
internal sealed class SettingsBench : PlayedGame
{
    public static void Report()
    {
        using var bench = new SettingsBench();
        // ToList plays the six openings here and once; a lazy sequence would open the settings
        // anew for each of the two reports.
        var openings = Enumerable.Range(0, 6).Select(_ => bench.Open()).ToList();
        Table.Report("opening the settings for the first time", openings[..1], null);
        Table.Report("opening the settings again", openings[1..], null);

        foreach (var section in SceneObject.FindAll<KUIExpandableSection>())
            section.m_Toggle?.IsOn = true;
        bench.Run(seconds: 1);
        var languages = CoreServices.Get<ILocalizationService>()!;
        Table.Report("another language, each for the first time", [.. languages.SupportedLocales!.Reverse().Select(locale => Table.MillisecondsOf(() =>
        {
            languages.Locale = locale;
            bench.Step();
        }))], null);

        var list = SceneObject.FindFirst<KUIScrollRect>()!;
        Table.Measure("scrolling the open settings, a frame", 400, frame =>
        {
            // The sine keeps the position between 0 and 1, and one swing down and up takes about
            // 63 frames.
            list.VerticalPosition = 0.5f + 0.5f * MathF.Sin(frame / 10f);
            bench.Step();
        });
    }

    /// <summary>Milliseconds from the gate's end to the first picture.</summary>
    private double Open()
    {
        Run(seconds: 1);
        FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU");
        Run(seconds: 3);
        return Table.MillisecondsOf(() =>
        {
            // Without this check, a refused action would leave nothing to wait for and be reported
            // as a very fast opening.
            if (!FlowManager.Instance.TriggerAction("GO_TO_SETTINGS"))
                throw new InvalidOperationException("The game has not reached its main menu: give the bench more time for that.");
            while (FlowManager.Instance.IsBusy)
                Step();
        });
    }
}
