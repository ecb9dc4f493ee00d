using static Game.AssetsManager;

namespace Game;

/// <summary>What the templates of the catalogue are made of.</summary>
public static class ItemTemplates
{
    /// <summary>A card of the tray with the room around it: small fingers often land between two.</summary>
    public static readonly Vector2 CARD_SIZE = new(120f, 120f);

    /// <summary>Farther than the whole doll is deep: hair falls behind its back.</summary>
    private const float BEHIND_THE_DOLL = 5f;

    /// <summary>Behind its thing, whose middle lies a little higher.</summary>
    private static readonly Vector3 s_CardPlace = new(0f, -2f, 0.2f);

    private const int RESET_ITEM_NUMBER = 0;

    /// <summary>Stands in its container at 0, worn or on the stage.</summary>
    public static SceneObject Artwork(CatalogueItem item)
    {
        string path = item.ArtworkPath;
        var artwork = new SceneObject(path[(path.LastIndexOf('/') + 1)..]);
        switch (item.Category)
        {
            case AssetsCategories.Heads:
                new SceneObject("Back", artwork) { Transform = { LocalPosition = new(0f, 0f, BEHIND_THE_DOLL) } }.Add(new ContentPicture { Path = path + "_Back" });
                new SceneObject("Front", artwork).Add(new ContentPicture { Path = path });
                break;
            case AssetsCategories.Accessories or AssetsCategories.EnvironmentalElements or AssetsCategories.CharacterStickers:
                artwork.Add(new ContentThing { Path = path });
                break;
            case AssetsCategories.TextBubbles when item.Text is { } room:
                artwork.Add(new ContentThing { Path = path });
                BubbleTemplates.AddWriting(artwork, room);
                break;
            default:
                artwork.Add(new ContentPicture { Path = path });
                break;
        }
        return artwork;
    }

    /// <summary>A group for each pack, an entry for each item, and in some menus a first one that takes everything off.</summary>
    public static SceneObject Menu(string name, IReadOnlyList<CatalogueItem> items)
    {
        var menu = new SceneObject(name);
        menu.Add(new MirelleScrollData());
        bool hasReset = items.Count > 0 && items[0].SubCategory is AssetsSubCategories.Legs or AssetsSubCategories.Frames or AssetsSubCategories.Banners;
        foreach (var pack in ItemCatalogue.OfferedByPack(items))
        {
            var group = new SceneObject(pack.Key.EnumToString(), menu);
            group.Add(new ScrollDataDLCPack { dlcPack = pack.Key });
            if (hasReset)
                AddEntry(group, pack.First() with { Number = RESET_ITEM_NUMBER }, isReset: true);
            hasReset = false;
            foreach (var item in pack)
                AddEntry(group, item, isReset: false);
        }
        return menu;
    }

    /// <summary>The button of a tab: a clip for each sub-category, and for each of them when it is chosen.</summary>
    public static SceneObject TabIcon(AssetsCategories category)
    {
        var icon = new SceneObject("TabIcon");
        var names = AssetsManager.Instance.GetSubCategoriesFor(category).Select(s => s.EnumToString()).ToList();
        icon.Add(new AnimatedSprite
        {
            Clips = [.. names.Concat(names.Select(name => name + SubCategoryButton.CHOSEN))
                .Select(name => new SpriteClip(name, InterfaceArt.Find("Tabs/tab-" + name)))],
        });
        icon.Add(new BoxCollider { Size = new(CARD_SIZE, 0f) });
        icon.Add(new SubCategoryButton { m_TouchPriority = PlayParts.BUTTON_PRIORITY });
        return icon;
    }

    /// <summary>What an entry of a menu shows: a picture on its card, switched off until a container shows it. Most are never seen.</summary>
    public static SceneObject AddIcon(SceneObject entry, string path)
    {
        var icon = MenuPicture("Icon", entry, path, Vector3.Zero, isActive: false);
        icon.Add(new BoxCollider { Size = new(CARD_SIZE, 0f) });
        MenuPicture("Card", icon, "Art/UI/DressUp/slot", s_CardPlace, isActive: true);
        return icon;
    }

    /// <summary>Only the thing itself leaves the tray, and outside of it nothing cuts it off.</summary>
    public static void LeaveCardBehind(ItemContainer source)
    {
        if (!source.Item.Exists())
            return;
        source.Item.Get<Renderer>()?.SharedMaterial = null;
        foreach (var card in source.Item.Transform.Children)
            card.Owner.IsActive = false;
    }

    private static void AddEntry(SceneObject group, CatalogueItem item, bool isReset)
    {
        var entry = new SceneObject(item.Name, group);
        var icon = AddIcon(entry, isReset ? "Art/UI/DressUp/nothing" : $"Art/Icons/{item.Name}");
        var worn = MenuPicture("CardOfWorn", icon, "Art/UI/DressUp/slot-worn", s_CardPlace with { Z = s_CardPlace.Z / 2f }, isActive: false);
        entry.Add(new MirelleScrollDataItem
        {
            m_IsResetItem = isReset,
            m_SubCategory = item.SubCategory,
            m_HighlightItem = worn,
            m_SFXTouchBegin = AudioManager.LoadClip("Audio/SFX/item_lift"),
        });
    }

    private static SceneObject MenuPicture(string name, SceneObject parent, string path, Vector3 place, bool isActive)
    {
        var picture = new SceneObject(name, parent) { Layer = Layers.Find("GUI"), IsActive = isActive, Transform = { LocalPosition = place } };
        picture.Add(new SpriteRenderer { SharedMaterial = Resources.Load<Material>(StripWindow.MATERIAL_PATH) });
        picture.Add(new ContentPicture { Path = path });
        return picture;
    }
}
