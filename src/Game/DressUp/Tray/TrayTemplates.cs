namespace Game;

/// <summary>What the tray loads by name: the round pictures of the categories, and the tabs.</summary>
internal static class TrayTemplates
{
    private const int TABS = 5;
    private const float FIRST_TAB = -232f;
    private const float TAB_WIDTH = 122f;
    private const float TAB_HEIGHT = -317f;
    private const float CHOSEN_TAB_IS_HIGHER = 10f;

    /// <summary>In the order of their numbers.</summary>
    private static readonly (string Picture, float X, float Y)[] s_Categories =
    [
        ("characters", -304f, -380f), ("hair", -152f, -380f), ("clothes", 0f, -380f), ("accessories", 152f, -380f), ("decorations", 304f, -380f),
        ("text-bubbles", -228f, -449f), ("frames", -76f, -449f), ("backgrounds", 76f, -449f), ("character-stickers", 228f, -449f),
    ];

    public static void Register()
    {
        Resources.AddTemplate(AssetsSelectorCategories.PREFABS_PATH + AssetsSelectorCategories.DRESSUP_PREFAB_NAME, BuildCategories);
        Resources.AddTemplate(AssetsSelectorSubCategories.PREFABS_PATH + AssetsSelectorSubCategories.PREFAB_NAME, BuildTabs);
    }

    private static SceneObject BuildCategories()
    {
        var buttons = new SceneObject(AssetsSelectorCategories.DRESSUP_PREFAB_NAME);
        var places = new List<SceneObject>();
        for (int id = 0; id < s_Categories.Length; id++)
        {
            var (picture, x, y) = s_Categories[id];
            places.Add(buttons.AddGroup("Place", x, y));
            places[id].AddRoundButton(picture, $"DressUp/category-{picture}", 0f, 0f, id);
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
        row.Add(new SubCategoriesTabManager { m_SubCategoriesTabs = tabs, m_TabClickSFX = Resources.Load<SoundClip>("Audio/SFX/tab_click") });
        row.ShowOnInterface();
        return row;
    }
}
