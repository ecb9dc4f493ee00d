using System.Collections;
using static Game.MirelleLanveyDressUpPack;

namespace Game;

/// <summary>The packs of items: which there are, which of them the menus show, and in which order.</summary>
public sealed class DLCPacksManager : Component
{
    public const string MODULE_KEY = "PackData";
    public const int HIDDEN = -999;

    private static readonly EngineInstance<DLCPacksManager> s_Instance = new();
    private static readonly EngineEvent<Action> s_PacksDataParsed = new();

    private readonly List<MirelleLanveyDressUpPack> m_Packs = [];

    /// <summary>The names stand in item names, paths and the pack data.</summary>
    public enum DLCPacks
    {
        MirellePack,
        TessalyPack,
        QuenbyPack,
        OlvineJamPack,
        ChristmasPack,
        BallerinaPack,
        PrincessPack,
        SummerFunPack,
        DravinPack,
        CowgirlPack,
        AllPacks,
        AllPacks2,
        AllFriendsPack,
        AllThemesPack,
        AllUpdate2Packs,
    }

    /// <summary>The packs were read and sorted.</summary>
    public static event Action onPacksDataParsed
    {
        add => s_PacksDataParsed.Add(value);
        remove => s_PacksDataParsed.Remove(value);
    }

    public static DLCPacksManager Instance => s_Instance.Current ?? new SceneObject(nameof(DLCPacksManager)).Add<DLCPacksManager>();

    /// <summary>All of them, hidden ones first.</summary>
    public IReadOnlyList<MirelleLanveyDressUpPack> Packs => m_Packs;

    /// <summary>Those that the menus show.</summary>
    public List<DLCPacks> OrderedPacks => [.. m_Packs.Where(pack => pack.PackIndex != HIDDEN).Select(pack => pack.DLCPack)];

    public List<DLCPacks> FriendsPackContents => ContentsOf(ePackCollections.FRIENDS, DLCPacks.AllFriendsPack);
    public List<DLCPacks> ThemesPackContents => ContentsOf(ePackCollections.THEMES, DLCPacks.AllThemesPack);
    public List<DLCPacks> AllPacksContents => ContentsOf(ePackCollections.ALLPACKS, DLCPacks.AllPacks);
    public List<DLCPacks> AllPacks2Contents => ContentsOf(ePackCollections.ALLPACKS2, DLCPacks.AllPacks2);
    public List<DLCPacks> AllUpdate2PacksContents => ContentsOf(ePackCollections.ALLUPDATE2PACKS, DLCPacks.AllUpdate2Packs);

    protected override void OnCreate() => s_Instance.TryClaim(this);

    protected override void OnDestroy()
    {
        m_Packs.Clear();
        if (s_Instance.Release(this))
            s_PacksDataParsed.Clear();
    }

    /// <summary>Reads the newest pack data; without any packs in it, the shipped one.</summary>
    public void Init()
    {
        LoadDLCPacks(DataServerClient.GetJSONFileForKey(MODULE_KEY, RefuseWithoutPacks).ToJson());
        if (m_Packs.Count == 0 && DataServerClient.GetResourcesFilePath(MODULE_KEY) is { } path)
            LoadDLCPacks(Resources.Load<TextAsset>(path)?.Text ?? "");
    }

    /// <summary>Adds the packs of a document. A bad entry is left out with a warning.</summary>
    public void LoadDLCPacks(string json)
    {
        if (ReadPacks(KorvoJson.jsonDecode(json) as Hashtable) is not { } packs)
            return;
        m_Packs.AddRange(packs);
        m_Packs.Sort((a, b) => a.PackIndex.CompareTo(b.PackIndex));
        s_PacksDataParsed.Handlers?.Invoke();
    }

    public bool IsBundlePack(DLCPacks pack) => m_Packs.Find(record => record.DLCPack == pack) is { IsBundlePack: true };

    /// <summary>The answer counts from the next start on. One that would be of no use then must not replace the kept copy.</summary>
    private static void RefuseWithoutPacks(DataServerRequest request)
    {
        if (!request.DidError && DynamicConfiguration.ContainsContent(request.ProcessedJSONFile) && ReadPacks(request.ProcessedJSONFile.Values) is not [_, ..])
            request.SetError(DataServerClient.eRequestError.INVALID, $"The answer for \"{MODULE_KEY}\" holds no pack.");
    }

    private static List<MirelleLanveyDressUpPack>? ReadPacks(Hashtable? document)
    {
        if (document?["packs"] is not ArrayList entries)
        {
            Dekorvo.LogWarning(MODULE_KEY, "The pack data names no \"packs\".");
            return null;
        }
        List<MirelleLanveyDressUpPack> packs = [];
        foreach (object? entry in entries)
        {
            try
            {
                packs.Add(Read((Hashtable)entry!));
            }
            catch (Exception e) when (e is FormatException or InvalidCastException or NullReferenceException)
            {
                Dekorvo.LogWarning(MODULE_KEY, $"A pack is left out: {e.Message}");
            }
        }
        return packs;
    }

    private static MirelleLanveyDressUpPack Read(Hashtable entry)
    {
        var pack = new MirelleLanveyDressUpPack
        {
            PackIndex = entry["packIndex"] is { } index ? (int)Math.Round((double)index) : 0,
            IsPurchasable = (bool)entry["isPurchasable"]!,
            IsDownloadable = (bool)entry["isDownloadable"]!,
        };
        pack.SetDLCPack((string)entry["packName"]!);
        foreach (object? collection in (ArrayList)entry["collections"]!)
            pack.AddCollection((string)collection!);
        return pack;
    }

    private List<DLCPacks> ContentsOf(ePackCollections collection, DLCPacks bundle)
        => [.. m_Packs.Where(pack => pack.DLCPack != bundle && pack.PackCollections.Contains(collection)).Select(pack => pack.DLCPack)];
}
