namespace Game;

/// <summary>What the tray loads by name: the round pictures of the categories, and the tabs.</summary>
internal static class TrayTemplates
{
    private const int TABS = 5;
    private const float FIRST_TAB = -232f;
    private const float TAB_WIDTH = 122f;
    private const float TAB_HEIGHT = -317f;
    private const float CHOSEN_TAB_IS_HIGHER = 10f;

    private static readonly (int Id, string Picture, float X, float Y)[] s_SharedCategories =
    [
        (0, "characters", -304f, -385f), (1, "hair", -152f, -385f), (2, "clothes", 0f, -385f), (3, "accessories", 152f, -385f), (4, "decorations", 304f, -385f),
        (5, "text-bubbles", -228f, -454f), (6, "frames", -76f, -454f),
    ];

    public static void Register()
    {
        AddCategories(AssetsSelectorCategories.DRESSUP_PREFAB_NAME, (7, "backgrounds", 76f, -454f), (8, "character-stickers", 228f, -454f));
        AddCategories(AssetsSelectorCategories.PHOTOFUN_PREFAB_NAME, (8, "character-stickers", 76f, -454f), (AssetsSelectorCategories.CAMERA_BUTTON, "camera", 228f, -454f));
        Resources.AddTemplate(AssetsSelectorSubCategories.PREFABS_PATH + AssetsSelectorSubCategories.PREFAB_NAME, BuildTabs);
    }

    private static void AddCategories(string name, params (int Id, string Picture, float X, float Y)[] own)
        => Resources.AddTemplate(AssetsSelectorCategories.PREFABS_PATH + name, () => BuildCategories(name, [.. s_SharedCategories, .. own]));

    private static SceneObject BuildCategories(string name, (int Id, string Picture, float X, float Y)[] categories)
    {
        var buttons = new SceneObject(name);
        var places = new List<SceneObject>();
        foreach (var (id, picture, x, y) in categories)
        {
            places.Add(buttons.AddGroup("Place", x, y));
            places[^1].AddRoundButton(picture, $"DressUp/category-{picture}", 0f, 0f, id);
        }
        // who doesn't know where to begin is shown the dresses
        var clothes = places[(int)AssetsManager.AssetsCategories.Clothes].Transform;
        buttons.Add(new Invitation { m_Target = clothes, m_Hand = buttons.AddHand(clothes.LocalPosition.X + 10f, clothes.LocalPosition.Y - 10f) });
        buttons.ShowOnInterface();
        return buttons;
    }

    private static SceneObject BuildTabs()
    {
        var row = new SceneObject(AssetsSelectorSubCategories.PREFAB_NAME);
        var tabs = new List<SubCategoriesTab>();
        for (int i = 0; i < TABS; i++)
        {
            var tab = row.AddGroup($"Tab{i}", FIRST_TAB + i * TAB_WIDTH, TAB_HEIGHT);
            tabs.Add(tab.Add(new SubCategoriesTab
            {
                m_TabIndex = i,
                m_TabIconHolder = tab.AddGroup("Icon"),
                m_ActivePosition = tab.Transform.LocalPosition + new Vector3(0f, CHOSEN_TAB_IS_HIGHER, 0f),
            }));
        }
        row.Add(new SubCategoriesTabManager { m_SubCategoriesTabs = tabs, m_TabClickSFX = AudioManager.LoadClip("Audio/SFX/tab_click") });
        row.ShowOnInterface();
        return row;
    }
}
