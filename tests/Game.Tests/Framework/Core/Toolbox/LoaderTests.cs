namespace Game;

public sealed class LoaderTests : IDisposable
{
    private const int LAYER = 5;

    private readonly TestEngine m_Engine = new();
    private readonly SceneObject m_Shelf = new("Shelf") { Layer = LAYER, Transform = { Position = new(10, 0, 0), LocalScale = new(2f) } };
    private readonly List<string> m_Heard = [];

    public LoaderTests() => Resources.AddTemplate("Things/Hat", () =>
    {
        var hat = new SceneObject("Hat") { Transform = { Position = new(4, 0, 0), LocalEulerAngles = new(0, 0, 30) } };
        new SceneObject("Feather", hat).IsActive = false;
        return hat;
    });

    public void Dispose() => m_Engine.Dispose();

    private Loader AddLoader() => m_Shelf.Add(new Loader { m_AssetPathList = [new("hat", "Things/Cap", ""), new("hat", "Things/Hat.prefab", ""), new("lost", "Things/Lost", "")] });

    private AutoLoader AddAutoLoader(AutoLoader settings)
    {
        AddLoader();
        m_Shelf.Add(settings).RegisterObserver(new Listener(m_Heard));
        settings.ResourceToLoad = "hat";
        settings.ItemLoaded += made => m_Heard.Add($"event {made?.Transform.SiblingIndex}");
        return settings;
    }

    private sealed class Listener(List<string> heard) : IObserver
    {
        public void OnNotify(ISubject subject, object? args)
            => heard.Add(args is sNotification { args: [SceneObject made] } note ? $"{note.Key} {made.Transform.SiblingIndex}" : "?");
    }

    [Theory]
    [InlineData(false, false, false, false, -3f, 30f, 0.5f)]
    [InlineData(false, false, false, true, 4f, 30f, 0.5f)]
    [InlineData(true, true, true, true, 0f, 0f, 1f)]
    [InlineData(true, false, false, false, 0f, 30f, 0.5f)]
    [InlineData(false, true, true, true, 4f, 0f, 1f)]
    public void A_copy_is_placed_as_the_flags_say(bool position, bool rotation, bool scale, bool isLocal, float x, float turn, float size)
    {
        var loader = AddLoader();
        var hat = loader.LoadAndAssignAssetAsChildren2("hat", m_Shelf.Transform, position, rotation, scale, isLocal, useParentLayer: true)!.Transform;
        Assert.Equal(("Hat", m_Shelf.Transform, LAYER), (hat.Owner.Name, hat.Parent, hat.GetChild(0).Owner.Layer));
        Assert.Equal([x, turn, size], [hat.LocalPosition.X, hat.LocalEulerAngles.Z, hat.LocalScale.X], (a, b) => MathF.Abs(a - b) < 0.001f);

        var orphan = loader.LoadAndAssignAssetAsChildren2("hat", null, position, rotation, scale, isLocal, useParentLayer: true);
        Assert.Equal((position != rotation, 0), (orphan.Exists(), orphan!.Layer));
    }

    [Fact]
    public void Only_a_missing_template_is_complained_about()
    {
        var loader = AddLoader();
        Assert.All([null, "", "unknown", "lost"], key => Assert.Null(loader.LoadAndAssignAssetAsChildren(key, m_Shelf.Transform, true, false, true)));
        Assert.EndsWith("Resource doesn't exist in this path Things/Lost", Assert.Single(m_Engine.Lines));
    }

    [Fact]
    public void A_saved_list_is_read_back_as_a_resource_also_by_a_copy_of_a_template()
    {
        var author = AddLoader();
        (author.m_PathHandler.Folder, author.m_PathHandler.UniqueID) = (Path.Combine(Folders.Data, "lists"), "old");
        Assert.Null(author.SavePaths());
        author.m_PathHandler.UniqueID = "7";
        Assert.Null(author.SavePaths());
        Assert.Equal("Shelf_7.xml", Path.GetFileName(Assert.Single(Directory.GetFiles(author.m_PathHandler.Folder))));
        string xml = File.ReadAllText(author.XMLPath);
        Assert.Contains("\r\n\t <AssetPathList>\r\n\t \t <sAssetKeyValuePair>\r\n\t \t \t <key>hat</key>", xml);

        TestContent.Add("XML/ResourceAssetLoader/Shelf_7", xml);
        var reader = new Template("Shelf", () => new SceneObject("Shelf").Add(new Loader { m_SaveToXML = true, m_PathHandler = { UniqueID = "7" } }).Owner).Instantiate<Loader>();
        Assert.Equal(author.m_AssetPathList, reader.m_AssetPathList);
        Assert.Equal("Hat", reader.GetAsset<Template>("hat")?.Name);
        Assert.Equal(("", false), (author.CleanOldXML(), File.Exists(author.XMLPath)));

        author.m_PathHandler.UniqueID = "x/../../outside";
        Assert.All([author.SavePaths(), author.CleanOldXML(), author.LoadPaths()], error => Assert.Contains("refused", error));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<PathHandler>")]
    [InlineData("<Other/>")]
    [InlineData("<PathHandler><AssetPathList><sAssetKeyValuePair/></AssetPathList></PathHandler>")]
    public void Without_a_readable_list_the_scene_s_own_stays(string? xml)
    {
        if (xml != null)
            TestContent.Add("XML/ResourceAssetLoader/Shelf_", xml);
        var loader = m_Shelf.Add(new Loader { m_SaveToXML = true, m_AssetPathList = [new("hat", "Things/Hat", "")] });
        Assert.Equal("Hat", loader.LoadAndAssignAssetAsChildren(m_Shelf.Transform, true, false, true)?.Name);
        Assert.Contains("'XML/ResourceAssetLoader/Shelf_'", Assert.Single(m_Engine.Lines));
    }

    [Theory]
    [InlineData(false, true, 1)]
    [InlineData(true, true, 2)]
    [InlineData(true, false, 1)]
    public void Three_copies_are_announced_three_times_with_the_third(bool isAsync, bool mayBeAsync, int frames)
    {
        AutoLoader.CanAutoLoadAsync = mayBeAsync;
        AddAutoLoader(new() { NbToLoad = 3, LoadAsync = isAsync, DeactivateGeneratedObjectOnLoad = true });
        m_Engine.Step(frames - 1);
        Assert.Equal(0, m_Shelf.Transform.ChildCount);
        m_Engine.Step();
        Assert.Equal(Enumerable.Repeat<string[]>(["AUTO_LOAD_COMPLETE 2", "event 2"], 3).SelectMany(pair => pair), m_Heard);
        Assert.False(m_Shelf.Transform.GetChild(0).Owner.IsActive);
    }

    [Fact]
    public void The_announcement_waits_while_the_game_is_away()
    {
        AddAutoLoader(new());
        void Leave()
        {
            UpdateRunner.UpdateCallback -= Leave;
            m_Engine.Engine.SetPaused(true);
        }
        UpdateRunner.CreateInstance();
        UpdateRunner.UpdateCallback += Leave;
        m_Engine.Step(3);
        Assert.Equal((1, 0), (m_Shelf.Transform.ChildCount, m_Heard.Count));
        m_Engine.Engine.SetPaused(false);
        m_Engine.Step();
        Assert.Equal(["AUTO_LOAD_COMPLETE 0", "event 0"], m_Heard);
    }

    [Fact]
    public void A_trigger_takes_the_place_of_the_start()
    {
        AddAutoLoader(new() { NbToLoad = 2 }).TriggerAutoLoad();
        m_Engine.Step(3);
        Assert.Equal(("event 1", 2), (Assert.Single(m_Heard), m_Shelf.Transform.ChildCount));
    }
}
