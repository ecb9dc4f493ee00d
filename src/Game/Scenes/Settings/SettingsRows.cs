using KorvoStudios.Settings.ButtonEffects;
using KorvoStudios.Settings.Views;
using KorvoStudios.Settings.Views.Sections;
using static KorvoStudios.Settings.Configurations.SettingsConfiguration;

namespace Game;

/// <summary>The kinds of rows in the settings. Each row's object is named by its id.</summary>
internal static class SettingsRows
{
    private const float CONTENT_WIDTH = KitParts.ROW_WIDTH - 72f;

    public static void AddSwitch(this SceneObject list, string id, string badge, string titleKey, ToggleSwitchSection section)
    {
        (section.m_ToggleSwitch, var label) = list.AddSwitchRow(id, badge);
        Join(label.Owner.Parent!, label, titleKey, section).Add(section);
    }

    public static void AddLanguages(this SceneObject list)
    {
        var section = new LanguageSection { m_TogglePrefab = Resources.Load<Template>(SettingsData.LANGUAGE_BUTTON_PATH) };
        var grid = list.AddOpening(SectionIds.LANGUAGE, "badge-language", "SETTINGS_LANGUAGE", section).AddArea("Grid", Rectangle.At(0f, 0f, CONTENT_WIDTH, 0f));
        grid.Add(new GridLayout { CellSize = new(CONTENT_WIDTH / 2f - 3f, 76f), Spacing = new(6f, 2f), Constraint = GridConstraint.FixedColumnCount, ConstraintCount = 2 });
        section.m_ToggleGroup = grid.Add<KUIToggleGroup>();
    }

    public static void AddText(this SceneObject list, string id, string badge, string titleKey, TextSection section)
    {
        var content = list.AddOpening(id, badge, titleKey, section);
        var lines = content.AddArea("Lines", Rectangle.At(0f, 0f, CONTENT_WIDTH, 0f));
        lines.Add(new ColumnLayout { Spacing = 4f });
        section.m_ContentDisplay = lines.AddLines(pools: section.Owner);
    }

    /// <summary>A row that is one button and leads elsewhere.</summary>
    public static KUIButton AddLink(this SceneObject list, string id, string badge, string titleKey, SettingsSection section, AgeGateButtonEffect? effect)
    {
        var (row, label) = list.AddRow(id, badge);
        var button = row.MakeLink();
        if (effect is not null)
            row.Add(effect).m_ConfigID = id;
        Join(row, label, titleKey, section).Add(section);
        return button;
    }

    public static void AddAddress(this SceneObject list, string id, string badge, string titleKey, eUrlType address)
        => list.AddLink(id, badge, titleKey, new UrlSection { m_UrlType = address }, new OpenUrlButtonEffect { m_UrlType = address });

    public static void AddLogo(this SceneObject list)
    {
        var logo = list.AddArea("Logo", Rectangle.At(0f, 0f, 96f, 96f));
        logo.Add(new KUIImage { Sprite = InterfaceArt.Find("Gate/plain-badge") });
        logo.Add<KUIButton>();
        logo.Add<ESRBButtonEffect>();
        logo.Add<NavigationGroup>();
    }

    /// <summary>Plain words: nothing happens on them.</summary>
    public static void AddVersion(this SceneObject list)
    {
        var row = list.AddArea(SectionIds.VERSION, Rectangle.Fill());
        row.Add(new RowLayout { Spacing = 10f, Padding = new(0f, 0f, 12f, 0f), ChildAlignment = TextAnchor.MiddleCenter });

        // some scripts have higher lines than others, and the list must end alike
        row.Add(new LayoutElement { PreferredHeight = 53f });
        row.Add(new SettingsSection { m_SectionId = SectionIds.VERSION, m_SectionContainer = row.Get<Rectangle>() });
        row.AddLabel("Label", Rectangle.Fill(), SettingsVersionText.PORTRAIT_FONT_SIZE).LocalizationKey = "SETTINGS_VERSION";
        var number = row.AddLabel("Number", Rectangle.Fill(), 20);
        number.Owner.Add(new SettingsVersionText { m_Text = number });
        var note = row.AddLabel("InternalDevice", Rectangle.Fill(), 20);
        note.Owner.Add(new InternalDeviceText { m_Text = note });
    }

    private static SceneObject AddOpening(this SceneObject list, string id, string badge, string titleKey, SettingsSection section)
    {
        var (content, label) = list.AddSection(id, badge, section);
        Join(section.Owner, label, titleKey, section);
        return content;
    }

    private static SceneObject Join(SceneObject row, KUIText label, string titleKey, SettingsSection section)
    {
        label.LocalizationKey = titleKey;
        (section.m_SectionId, section.m_SectionContainer, section.m_Label) = (row.Name, row.Get<Rectangle>(), label);
        row.Add<NavigationGroup>();
        return row;
    }
}
