namespace Game;

/// <summary>The whole game with the sticker screen open, on a folder that outlives a restart.</summary>
internal sealed class StickerScreen : IDisposable
{
    public const string KITTEN = "MirellePack_EnvironmentalElements_SubCharacters_01";
    public const string PUPPY = "MirellePack_EnvironmentalElements_SubCharacters_02";
    public const string SHEET = StickerOnStageManager.DEFAULT_SHEET_NAME;

    public static readonly Vector2 Bin = new(0f, -400f);

    private readonly DirectoryInfo m_Folder = Directory.CreateTempSubdirectory("game-test-");

    public StickerScreen() => Game = Open();

    public static StickerOnStageManager Stage => StickerOnStageManager.Instance!;

    public static List<Sticker> Stickers => Stage.StickersOnStage;

    /// <summary>From the front to the back.</summary>
    public static List<string> Ids => Stickers.ConvertAll(sticker => sticker.Get<DroppedItem>()!.ItemId);

    public static StickerTabController Tabs => SceneObject.FindFirst<StickerTabController>()!;

    public static bool AreButtonsAway => SceneObject.Find("ButtonPanel")!.Get<UIPanel>()!.IsHidden;

    public TestGame Game { get; private set; }

    public IEnumerable<string> Complaints => Game.Complaints;

    /// <summary>Where a card lies in a row that has not been scrolled.</summary>
    public static Vector2 Card(int number) => new(-294f + 120f * number, -257f);

    public static Vector2 PlaceOf(Component thing) => new(thing.Transform.Position.X, thing.Transform.Position.Y);

    public static bool IsHeard(string sound) => SceneObject.FindAll<SoundSource>().Any(source => source.IsPlaying && source.Clip?.Name == sound);

    public static Sticker Put(string id, float x = 0f, float y = 224f, float size = 1f)
        => Stage.AddSticker(id, new(x, y, 0f), Vector3.Zero, new(size), null, isLoading: false, SHEET)!.Get<Sticker>()!;

    public void Tap(string name)
    {
        Game.Tap(name);
        Game.Run(0.5);
    }

    public void TapCard(int number)
    {
        Game.Tap(Card(number).X, Card(number).Y);
        Game.Run(0.5);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        Game.Drag(from, to);
        Game.Run(0.5);
    }

    /// <summary>Straight up out of the row, and on to that place. The finger stays down.</summary>
    public void Pull(int card, Vector2 to)
    {
        Game.Press(0, Card(card));
        Game.Step();
        foreach (var place in new[] { Card(card) + new Vector2(0f, 50f), to })
        {
            Game.Move(0, place);
            Game.Step();
        }
        Game.Run(0.5);
    }

    public void LetGo()
    {
        Game.Release(0);
        Game.Run(0.5);
    }

    public void Restart()
    {
        Game.Dispose();
        Game = Open();
    }

    public void Dispose()
    {
        Game.Dispose();
        m_Folder.Delete(recursive: true);
    }

    private TestGame Open()
    {
        var game = new TestGame(m_Folder.FullName);
        game.Run(1.0);
        FlowManager.Instance.TriggerAction("GO_TO_STICKER_GAME");
        game.Run(3.0);
        Assert.Equal("STICKER_GAME", CurrentView);
        return game;
    }
}
