using static Game.AssetsManager;

namespace Game;

/// <summary>
/// Dresses the doll. It wears a dress, or a top and a bottom: whoever puts on one half over a dress gets the other half
/// along with it, and whoever chooses another character gets that one from head to foot.
/// </summary>
public sealed class CharacterManager : Component, IMessageHandler
{
    private static readonly int[] s_Messages =
        [GameMessageIds.Msg_AssetTapped, GameMessageIds.Msg_AssetDragged, GameMessageIds.Msg_RecyclePlacedAssets, GameMessageIds.Msg_ResetCategory];

    /// <summary>The doll is never without these, unless top and bottom take the place of the dress.</summary>
    internal static readonly AssetsSubCategories[] AlwaysWorn =
        [AssetsSubCategories.Dresses, AssetsSubCategories.Shoes, AssetsSubCategories.HairStyles, AssetsSubCategories.Characters];

    /// <summary>Each with an <see cref="AssetsContainer"/>; the character starts in a dress.</summary>
    [Authored] public List<SceneObject> assetsContainersObjList = [];

    /// <summary>Of this screen only: they go with it.</summary>
    [Authored] public List<SoundClip> m_IntroCharactersVO = [];

    private readonly Dictionary<AssetsSubCategories, AssetsContainer> m_AssetsContainers = [];
    private bool m_IsTopLoaded;
    private bool m_IsBottomLoaded;
    private bool m_IsDressLoaded;
    private eClothingModes m_ClothingMode = eClothingModes.DRESS;
    private SceneAssetData? m_PreviousTop;
    private SceneAssetData? m_PreviousBottom;

    public enum eClothingModes
    {
        DRESS,

        /// <summary>The dress is on its way; top and bottom still show.</summary>
        CHANGING_TO_DRESS,

        /// <summary>Top and bottom are on their way; the dress still shows.</summary>
        REMOVING_DRESS,
        TOPS_BOTTOMS,
    }

    internal eClothingModes ClothingMode => m_ClothingMode;

    protected override void OnCreate() => GameMessaging.Instance.AddHandler(this, s_Messages);

    protected override void OnStart()
    {
        foreach (var home in assetsContainersObjList)
        {
            home.SetActiveRecursivelyPre4(true);
            var container = home.Get<AssetsContainer>()!;
            m_AssetsContainers.Add(container.assetSubCategory, container);
        }
        AssetLoader.m_AssetLoadedSuccess += AssetLoadedSuccessful;
        AssetLoader.m_AssetLoadedFailed += AssetLoadedFailed;
    }

    protected override void OnDestroy()
    {
        AssetLoader.m_AssetLoadedSuccess -= AssetLoadedSuccessful;
        AssetLoader.m_AssetLoadedFailed -= AssetLoadedFailed;
        m_AssetsContainers.Clear();
        m_PreviousTop = m_PreviousBottom = null;
        foreach (var voice in m_IntroCharactersVO)
            voice.Destroy();
        m_IntroCharactersVO.Clear();
    }

    public void HandleMessage(int msg, object? param)
    {
        if (m_AssetsContainers.Count == 0 || AssetLoader.Instance.IsLoadingAsset())
            return;
        switch (msg)
        {
            case GameMessageIds.Msg_AssetTapped or GameMessageIds.Msg_AssetDragged when param is SceneAssetData data:
                if (!PutOn(data))
                    break;
                AudioManager.Instance?.PlaySFX(StageSounds.PutDown);
                Get<Hop>()?.Begin();
                break;
            case GameMessageIds.Msg_RecyclePlacedAssets when param != null:
                ResetCharacterAssets(DLCPacksManager.DLCPacks.MirellePack);
                break;
            case GameMessageIds.Msg_ResetCategory when param is SceneAssetData { SubCategory: AssetsSubCategories.Legs }:
                if (Empty(AssetsSubCategories.Legs))
                    AudioManager.Instance?.PlaySFX(StageSounds.TakeAway);
                break;
        }
    }

    /// <summary>Over a dress, a half brings the other one along: the last that the doll wore, else the first of the same pack.</summary>
    public void CheckIfWearingDressAndUpdateClothes(SceneAssetData currentClothing, AssetsSubCategories connectedAsset)
    {
        if (m_ClothingMode != eClothingModes.DRESS)
            return;
        ref var otherHalf = ref connectedAsset == AssetsSubCategories.Tops ? ref m_PreviousTop : ref m_PreviousBottom;
        otherHalf ??= FirstOf(currentClothing.Pack, m_AssetsContainers[connectedAsset]);

        // the dress is gone when the load returns: AssetLoadedSuccessful was called meanwhile
        m_ClothingMode = eClothingModes.REMOVING_DRESS;
        AssetLoader.Instance.LoadAsset(otherHalf);
    }

    /// <summary>False when there is nothing to change.</summary>
    private bool PutOn(SceneAssetData data)
    {
        if (data.Category is not (AssetsCategories.Characters or AssetsCategories.Heads or AssetsCategories.Clothes)
            || !m_AssetsContainers.TryGetValue(data.SubCategory, out var container) || container.Shows(data.AssetNameWithIndex))
            return false;

        data.AssetContainer = container.Owner;
        switch (data.SubCategory)
        {
            case AssetsSubCategories.Characters:
                if (container.IsEmpty)
                    return false;
                ResetCharacterAssets(data.Pack);
                PlayCharacterVoice(data.Pack);
                break;
            case AssetsSubCategories.Tops:
                m_PreviousTop = data;
                AssetLoader.Instance.LoadAsset(data);
                CheckIfWearingDressAndUpdateClothes(data, AssetsSubCategories.Bottoms);
                break;
            case AssetsSubCategories.Bottoms:
                m_PreviousBottom = data;
                AssetLoader.Instance.LoadAsset(data);
                CheckIfWearingDressAndUpdateClothes(data, AssetsSubCategories.Tops);
                break;
            case AssetsSubCategories.Dresses:
                m_ClothingMode = eClothingModes.CHANGING_TO_DRESS;
                AssetLoader.Instance.LoadAsset(data);
                break;
            default:
                AssetLoader.Instance.LoadAsset(data);
                break;
        }
        return true;
    }

    /// <summary>Dresses the doll in the first things of a pack, skin and hair included.</summary>
    private void ResetCharacterAssets(DLCPacksManager.DLCPacks pack)
    {
        foreach (var subCategory in AlwaysWorn)
        {
            if (!m_AssetsContainers.TryGetValue(subCategory, out var container))
                continue;
            var data = FirstOf(pack, container);
            if (container.Shows(data.AssetNameWithIndex))
                continue;
            if (subCategory == AssetsSubCategories.Dresses)
                m_ClothingMode = eClothingModes.CHANGING_TO_DRESS;
            AssetLoader.Instance.LoadAsset(data);
        }
        m_PreviousTop = m_PreviousBottom = null;
        Empty(AssetsSubCategories.Legs);
    }

    private static SceneAssetData FirstOf(DLCPacksManager.DLCPacks pack, AssetsContainer container)
        => new(pack, container.assetSubCategory, 1) { AssetContainer = container.Owner };

    /// <summary>Raised for whatever is loaded in the game.</summary>
    private void AssetLoadedSuccessful(AssetLoader.sAssetCallbackData asset)
    {
        if (!m_AssetsContainers.ContainsKey(asset.m_SubCategory))
            return;
        m_IsTopLoaded |= asset.m_SubCategory == AssetsSubCategories.Tops;
        m_IsBottomLoaded |= asset.m_SubCategory == AssetsSubCategories.Bottoms;
        m_IsDressLoaded |= asset.m_SubCategory == AssetsSubCategories.Dresses;

        if (m_ClothingMode == eClothingModes.REMOVING_DRESS && m_IsTopLoaded && m_IsBottomLoaded)
        {
            m_IsTopLoaded = m_IsBottomLoaded = false;
            CompleteChange(toDress: !(IsWorn(AssetsSubCategories.Tops) && IsWorn(AssetsSubCategories.Bottoms)));
        }
        else if (m_ClothingMode == eClothingModes.CHANGING_TO_DRESS && m_IsDressLoaded)
            CompleteChange(toDress: IsWorn(AssetsSubCategories.Dresses));
    }

    /// <summary>An item without artwork also counts as loaded, and the doll must not stand there half naked: then it stays as it was.</summary>
    private void CompleteChange(bool toDress)
    {
        m_ClothingMode = toDress ? eClothingModes.DRESS : eClothingModes.TOPS_BOTTOMS;
        if (toDress)
        {
            Empty(AssetsSubCategories.Tops);
            Empty(AssetsSubCategories.Bottoms);
        }
        else
            Empty(AssetsSubCategories.Dresses);
    }

    private static void AssetLoadedFailed(AssetLoader.sAssetCallbackData asset)
        => Dekorvo.LogError($"--- CharacterManager.AssetLoadedFailed: {asset.m_AssetNameWithIndex}");

    private bool IsWorn(AssetsSubCategories subCategory) => !m_AssetsContainers[subCategory].IsEmpty;

    /// <summary>False when nothing was there.</summary>
    private bool Empty(AssetsSubCategories subCategory) => m_AssetsContainers.GetValueOrDefault(subCategory)?.Empty() == true;

    private static void PlayCharacterVoice(DLCPacksManager.DLCPacks pack)
    {
        string? category = pack switch
        {
            DLCPacksManager.DLCPacks.MirellePack => "character_mirelle",
            DLCPacksManager.DLCPacks.TessalyPack => "character_tessaly",
            DLCPacksManager.DLCPacks.QuenbyPack => "character_quenby",
            DLCPacksManager.DLCPacks.OlvineJamPack => "character_olvine",
            _ => null,
        };
        if (category != null)
            AudioManager.Instance?.PlayVOSFX(AudioLoader.Instance.GetRandomVO(category));
    }
}
