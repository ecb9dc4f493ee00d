namespace Bench;

/// <summary>The tray's menu in the running game: filling it with sixty things, scrolling, and putting one on.</summary>
internal sealed class MenuBench : PlayedGame, IMessageHandler
{
    /// <summary>Frames of a pull to and fro.</summary>
    public const int TURN = 256;

    private const int ENTRIES = 60;

    private readonly DraggableScrollItemController m_Menu;
    private readonly SceneObject m_Container;
    private readonly MirelleScrollData m_Nothing;
    private MirelleScrollData? m_Content;

    public MenuBench()
    {
        Run(seconds: 2);
        m_Container = new SceneObject("Container");
        m_Menu = ItemStrip.Build(new SceneObject("Tray") { Transform = { Position = new(72f, -436f, -10f) } });
        m_Nothing = Resources.Load<Template>(AssetLoader.Instance.GetEmptyScrollDataPrefabPath())!.Instantiate<MirelleScrollData>();
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_ScrollDataLoaded);
        Step();
    }

    // From the choice of a tab, or the tap on a thing, to the picture that shows it.
    public static void Report()
    {
        using var bench = new MenuBench();
        Table.Measure("the game at rest", 200, _ => bench.Step());
        var menus = bench.Menus.ToList();
        foreach (var menu in menus)
            Table.Report("menu of 60 things, never seen before", [Table.MillisecondsOf(() => bench.Fill(menu))], null);
        Table.Measure("menu of 60 things, seen before", 100, i => bench.Fill(menus[i % menus.Count]));
        // code that is still being optimised makes garbage of its own
        for (int i = 0; i < 16 * MenuBench.TURN; i++)
            bench.Scroll(i);
        Table.Measure("scrolling it", 4 * MenuBench.TURN, bench.Scroll);

        var putOn = new List<double>();
        for (int i = 0; i < 40; i++)
        {
            // until everything that was begun is over
            bench.Run(seconds: 2);
            putOn.Add(Table.MillisecondsOf(() => bench.PutOn(i)));
        }
        Table.Report("putting on a dress", putOn[1..], null);
    }

    /// <summary>Menus that were never opened before, each of things of one kind and of another.</summary>
    public IEnumerable<Template> Menus => ItemCatalogue.Instance.Items.GroupBy(item => item.SubCategory).Where(kind => kind.Count() >= ENTRIES / 2).Chunk(2).Where(pair => pair.Length == 2)
        .Select(pair => new Template("Menu", () => ItemTemplates.Menu("Menu", [.. pair[0].Take(ENTRIES / 2), .. pair[1].Take(ENTRIES / 2)])));

    /// <summary>Until it is seen.</summary>
    public void Fill(Template menu)
    {
        m_Menu.ScrollData = m_Nothing;
        m_Content?.Owner.DestroyNow();
        m_Content = menu.Instantiate<MirelleScrollData>();
        Step();
    }

    public void HandleMessage(int msg, object? param) => m_Menu.ScrollData = m_Content;

    /// <summary>One frame of a finger that pulls the strip to and fro.</summary>
    public void Scroll(int frame)
    {
        int way = frame % TURN;
        if (Touches.Count == 0)
            Touches.Press(0, 700f, 76f);
        else
            Touches.Move(0, 700f - Math.Min(way, TURN - way) * 4f, 76f);
        Step();
    }

    public void PutOn(int number)
    {
        var items = ItemCatalogue.Instance.Items.Where(item => item.SubCategory == AssetsManager.AssetsSubCategories.Dresses).ToList();
        var item = items[number % items.Count];
        AssetLoader.Instance.LoadAsset(new SceneAssetData { Pack = item.Pack, Category = item.Category, SubCategory = item.SubCategory, AssetNameWithIndex = item.Name, AssetContainer = m_Container });
        Step();
    }
}
