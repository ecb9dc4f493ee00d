/*
 * Fills the sticker game's stage to its limit and times frames, choosing a background, keeping the
 * scene and fetching it again. The constructor builds the stage, and Press repeats each action ten
 * times. Keeping must come before fetching, which loads what was kept.
 */
namespace Bench;

/// <summary>The sticker game with a background and as many stickers as it takes.</summary>
internal sealed class StickerBench : PlayedGame
{
    private const int ROUNDS = 10;

    private readonly StickerGameModuleExample m_Driver;

    private StickerBench()
    {
        Run(seconds: 1);
        FlowManager.Instance.TriggerAction("GO_TO_STICKER_GAME");
        Run(seconds: 4);
        m_Driver = SceneObject.FindFirst<StickerGameModuleExample>()!;
        m_Driver.ChooseTexture();
        var stage = StickerOnStageManager.Instance!;
        for (int i = 0; i < stage.m_MaxNbSticker; i++)
        {
            // With two kinds, stickers 4 and 5 are the third of each kind, so none comes twice.
            // ElementAt throws if a kind offers too few.
            var item = ItemCatalogue.Instance.OfferedOf(StickerSource.Kinds[i % StickerSource.Kinds.Count]).ElementAt(i / 2);
            // Six to a row: sticker 7 lies at -180, 100 and is turned by 49.
            stage.AddSticker(item.Name, new(-300f + 120f * (i % 6), 100f * (i / 6), 0f), new(0f, 0f, 7f * i), Vector3.One, null, false, StickerOnStageManager.DEFAULT_SHEET_NAME);
        }
        Run(seconds: 3);
    }

    public static void Report()
    {
        using var bench = new StickerBench();
        string picture = $"{StickerOnStageManager.Instance!.StickersOnStage.Count} stickers";
        Table.Measure($"{picture}, a frame", 400, _ => bench.Step());
        bench.Press("choosing a background", bench.m_Driver.ChooseTexture);
        bench.Press($"keeping {picture}", bench.m_Driver.SaveScene);
        bench.Press($"fetching {picture}, with the next frame", bench.Fetch, bench.Wipe);
        // Last, because nothing here turns the cameras on again.
        foreach (var camera in SceneObject.FindAll<Camera>())
            camera.Enabled = false;
        Table.Measure($"{picture}, a frame without its picture", 400, _ => bench.Step());
    }

    private void Press(string name, Action button, Action? before = null)
    {
        var milliseconds = new List<double>();
        for (int i = 0; i < ROUNDS; i++)
        {
            // Only the button is timed. What comes before it is not, and the two seconds
            // afterwards let its work finish before the next round.
            before?.Invoke();
            milliseconds.Add(Table.MillisecondsOf(button));
            Run(seconds: 2);
        }
        Table.Report(name, milliseconds, null);
    }

    // their artwork leaves the memory, as after a restart
    private void Wipe()
    {
        m_Driver.ClearScene();
        Run(seconds: 2);
    }

    private void Fetch()
    {
        m_Driver.LoadScene();
        Step();
    }
}
