using static Game.AssetsManager;

namespace Bench;

/// <summary>The screen on which the doll is dressed, with as many things on the stage as a child may put there.</summary>
internal sealed class RoomBench : PlayedGame
{
    private static readonly AssetsSubCategories[] s_Kinds =
        [AssetsSubCategories.Hats, AssetsSubCategories.SubCharacters, AssetsSubCategories.Objects, AssetsSubCategories.TextBubbles, AssetsSubCategories.CharacterStickers];

    public RoomBench()
    {
        Run(seconds: 1);
        FlowManager.Instance.TriggerAction("ACTION_GO_TO_DRESSUP");
        Run(seconds: 6);
        for (int i = 0; i < DraggableObjectsManager.MAX_COUNT_OVERALL_DRAGGABLE_ASSETS; i++)
            Drop(s_Kinds[i % s_Kinds.Length], 1 + i / s_Kinds.Length % 2, new(-300f + 25f * i, -200f + 20f * i, 0f));
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_EndTextBubbleEditing);
        Run(seconds: 6);
    }

    // A child looks at her finished picture, and keeps it.
    public static void Report()
    {
        using var bench = new RoomBench();
        string room = $"her room with {bench.Things} things";
        Table.Measure($"{room}, a frame", 400, _ => bench.Step());
        bench.StopDrawing();
        Table.Measure($"{room}, a frame without its picture", 400, _ => bench.Step());
        Table.Report("keeping the picture", [.. Enumerable.Range(0, 10).Select(_ => Table.MillisecondsOf(bench.Save))], null);
    }

    public int Things => SceneObject.FindFirst<DraggableObjectsManager>()?.TotalDraggablesCount ?? 0;

    /// <summary>What remains of a frame is the game's own work.</summary>
    public void StopDrawing()
    {
        foreach (var camera in SceneObject.FindAll<Camera>())
            camera.Enabled = false;
    }

    /// <summary>Until the game goes on; the rest is done meanwhile.</summary>
    public void Save()
    {
        GenericFunctions.SaveImage(SceneObject.Find("PictureCamera")!.Get<Camera>());
        Step();
    }

    private void Drop(AssetsSubCategories kind, int number, Vector3 place)
    {
        var item = new CatalogueItem(DLCPacksManager.DLCPacks.MirellePack, kind, number);
        AssetsManager.Instance.InitAssetsCategory(item.Category);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_AssetDragged, new SceneAssetData
        {
            Category = item.Category,
            SubCategory = kind,
            AssetIndex = number,
            AssetNameWithIndex = item.Name,
            WorldPosition = place,
        });
        Step();
    }
}
