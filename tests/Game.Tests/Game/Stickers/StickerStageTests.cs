using static Game.StickerOnStageManager;
using static Game.StickerScreen;

namespace Game;

public sealed class StickerStageTests : IDisposable, IObserver
{
    private const string NUMBERS = "x='1' y='200' z='0' xR='0' yR='0' zR='0' xS='1' yS='1' zS='1'";
    private const string GOOD = $"<Sticker id='{KITTEN}' {NUMBERS}/>";

    private readonly StickerScreen m_Screen = new();
    private readonly List<object?> m_Heard = [];

    public StickerStageTests() => Stage.RegisterObserver(this);

    void IObserver.OnNotify(ISubject subject, object? args) => m_Heard.Add(args);

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void The_newest_lies_in_front_until_another_is_touched()
    {
        Sticker[] stickers = [Put(KITTEN, -250f), Put(PUPPY), Put(KITTEN, 250f)];
        Assert.Equal([2f, 1f, 0f], stickers.Select(sticker => sticker.Transform.Position.Z));
        m_Screen.Game.Step();
        m_Screen.Game.Tap(-250f, 224f);
        Assert.Equal([0f, 2f, 1f], stickers.Select(sticker => sticker.Transform.Position.Z));

        Stage.DisableAllStickersTouch();
        m_Screen.Game.Tap(0f, 224f);
        Assert.Same(stickers[0], Stickers[0]);
        Stage.EnableAllStickersTouch();
        m_Screen.Game.Tap(0f, 224f);
        Assert.Same(stickers[1], Stickers[0]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_full_sheet_refuses_a_sticker_or_gives_up_its_oldest(bool replaces)
    {
        (Stage.m_MaxNbSticker, Stage.m_ReplaceOldestWhenFull) = (2, replaces);
        Put(KITTEN);
        Assert.Null(Stage.AddStickerFromTap("Nothing", SHEET));
        Put(PUPPY);
        m_Screen.TapCard(1);
        Assert.Equal([PUPPY, replaces ? PUPPY : KITTEN], Ids);
        Assert.Equal(replaces ? [KITTEN, PUPPY, eStickerOnStageEvents.StickerRemoved, PUPPY] : [KITTEN, PUPPY, eStickerOnStageEvents.StickerLimitHit], m_Heard);
    }

    [Fact]
    public void Listeners_hear_of_stickers_that_come_and_go_and_of_nothing_else()
    {
        Stage.m_OnStickerAdded = id => m_Heard.Add("added " + id);
        Stage.m_OnStickerRemoved = id => m_Heard.Add("removed " + id);
        Stage.m_OnStickerRemovedObject = (sticker, _) => m_Heard.Add(sticker);
        Stage.OnStickerRemovedComponent += m_Heard.Add;
        var other = new SceneObject("Other");
        Stage.RemoveSticker(other);
        var kitten = Put(KITTEN + "_Icon");
        Stage.RemoveSticker(kitten.Owner);
        m_Screen.Game.Step();
        Assert.Equal(["added " + KITTEN, KITTEN, "removed " + KITTEN, kitten.Owner, kitten, eStickerOnStageEvents.StickerRemoved], m_Heard);
        Assert.Equal((true, false), (other.Exists(), kitten.Exists()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_creation_is_written_in_its_own_layout_and_read_again(bool isGlobal)
    {
        Assert.Equal("<Stickers/>\n", Stage.CreationToXML());
        Stage.m_UseGlobalCoordinates = isGlobal;
        Stage.Transform.Position = new(isGlobal ? 0f : 100f, 0f, 0f);
        Stage.m_StickerOnStageContainerPrefab = new Template("Worded", () => new SceneObject("Worded").Add<WordedItem>().Owner);
        Stage.AddSticker(KITTEN, new(-12.345678f, 0.00001f, 9f), new(0f, 0f, 30f), new(1.5f), null, isLoading: false, SHEET);
        Stage.AddSticker(PUPPY, Vector3.Zero, Vector3.Zero, Vector3.One, new Dictionary<string, string> { ["word"] = "<\"A\" &\n'B'>", ["a"] = "" }, isLoading: false, "Second");
        string text = $"""
            <Stickers>
            <Sticker id="{KITTEN}"
            x="-12.34568"
            y="1E-05"
            z="0"
            xR="0"
            yR="0"
            zR="30"
            xS="1.5"
            yS="1.5"
            zS="1.5"
            sheetName="DefaultSheet"/>
            <Sticker id="{PUPPY}"
            x="0"
            y="0"
            z="0"
            xR="0"
            yR="0"
            zR="0"
            xS="1"
            yS="1"
            zS="1"
            sheetName="Second">
            <Parameters word="&lt;&quot;A&quot; &amp;
            &apos;B&apos;&gt;"
            a=""/>
            </Sticker>
            </Stickers>

            """;
        Assert.Equal(text, Stage.CreationToXML());

        Stage.RemoveAllStickers();
        Stage.CreateSheetIfNecessary(SHEET);
        Stage.XMLToCreation(text);
        Assert.Equal(text, Stage.CreationToXML());
    }

    [Fact]
    public void Of_a_damaged_creation_stays_what_can_be_read()
    {
        (string Text, int Kept)[] creations =
        [
            ("no XML at all", 0),
            ($"<Stickers>{GOOD}{GOOD[..30]}", 0),
            ($"<!DOCTYPE a [<!ENTITY b 'c'>]><Stickers>{GOOD}</Stickers>", 0),
            (Between($"<Sticker {NUMBERS}/>"), 2),
            (Between(GOOD.Replace("y='200' ", "")), 2),
            (Between(GOOD.Replace("'200'", "'200,5'")), 2),
            (Between($"<Sticker id='{KITTEN}' {NUMBERS}><Parameters a='1'/><Parameters a='2'/></Sticker>"), 2),
            (Between(GOOD.Replace("'200'", "'NaN'")), 3),
            (Between(GOOD.Replace("xS='1'", "xS='1e99'")), 3),
            (Between(GOOD.Replace(KITTEN, "Dragon")), 3),
            (Between(GOOD.Replace(KITTEN, "")), 3),
            (Between(GOOD.Replace(KITTEN, "../MirelleLanvey/LockOverlay")), 3),
            (Between(string.Concat(Enumerable.Repeat(GOOD, 100))), 30),
        ];
        foreach (var (text, kept) in creations)
        {
            Load(text);
            Assert.Equal((text, kept, 1), (text, Stickers.Count, m_Screen.Complaints.Count()));
            Assert.Equal(Enumerable.Range(0, kept), Stickers.Select(sticker => (int)sticker.Transform.Position.Z));
            Assert.Equal(kept, SceneObject.FindAll<DroppedItem>().Count);
        }

        static string Between(string damaged) => $"<Stickers>{GOOD}{damaged}{GOOD}{GOOD}</Stickers>";
    }

    [Fact]
    public void A_sheet_for_each_sticker_gets_round_no_limit_and_costs_her_none_of_her_own()
    {
        Load($"<Stickers>{string.Concat(Enumerable.Range(0, 200).Select(sheet => GOOD.Replace("/>", $" sheetName='{sheet}'/>")))}</Stickers>");
        Assert.Equal((30, 1), (Stickers.Count, m_Screen.Complaints.Count()));

        Put(PUPPY);
        Load(Stage.CreationToXML());
        Assert.Equal((31, 0), (Stickers.Count, m_Screen.Complaints.Count()));
    }

    [Theory]
    [InlineData("'200'", "'1e30'")]
    [InlineData("x='1'", "x='-5000'")]
    [InlineData("xS='1'", "xS='0'")]
    [InlineData("xS='1'", "xS='900'")]
    [InlineData("yS='1'", "yS='900'")]
    [InlineData("yR='0'", "yR='90'")]
    [InlineData(NUMBERS, "x='3e38' y='-3e38' z='3e38' xR='3e38' yR='-3e38' zR='3e38' xS='3e38' yS='-3e38' zS='3e38'")]
    public void A_sticker_that_a_file_puts_out_of_reach_is_brought_back(string usual, string odd)
    {
        Load($"<Any>{GOOD.Replace(usual, odd)}<Other>{GOOD}</Other></Any>");
        var box = Stickers.Single().Get<Collider>()!.Bounds;
        Assert.True(box is { Center: { X: > -325f and < 325f, Y: > -5f and < 453f }, Size: { X: > 50f and < 500f, Y: > 50f and < 500f } }, $"It lies at {box}.");
        Assert.Equal(SHEET, Stickers[0].SheetName);
    }

    private void Load(string text)
    {
        m_Screen.Game.Lines.Clear();
        StickerGameCreationData.CreationAsXML = text;
        m_Screen.Tap("Load");
    }

    private sealed class WordedItem : DroppedItem
    {
        private Dictionary<string, string>? m_Parameters;

        public override Dictionary<string, string>? GetParameters() => m_Parameters;

        public override void LoadParameters(IReadOnlyDictionary<string, string>? parameters) => m_Parameters = parameters?.ToDictionary();
    }
}
