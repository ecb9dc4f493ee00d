/*
 * Taps, drags and saved creations all come down to AddSticker, which makes the object, loads its
 * item, places it and puts it at the front of a sheet. Position in a sheet's list is the one
 * source of order: ReorderStickerDepth turns it into depth, and the last in the list is the one to
 * go when room is needed. AddSticker does not refuse on a full sheet, so callers ask
 * CanAddStickers or HasRoom first. Every removal lets go of the sticker before destroying it, so
 * that a held one does not keep the panels away.
 */
namespace Game;

/// <summary>
/// The stage of the sticker game: keeps its stickers on sheets, front to back. Observers hear the id of each sticker that is added, and
/// <see cref="eStickerOnStageEvents"/>.
/// </summary>
public partial class StickerOnStageManager : SubjectObserver
{
    public const string DEFAULT_SHEET_NAME = "DefaultSheet";
    /// <summary>
    /// Taken out of an id wherever it occurs, so "Cat_Icon" and "Cat" give the same sticker.
    /// </summary>
    public const string ICON_SUFFFIX = "_Icon";

    private static readonly EngineInstance<StickerOnStageManager> m_Instance = new();

    /// <summary>What each sticker is an instance of. None: a plain object.</summary>
    [Authored] public Template? m_StickerOnStageContainerPrefab;
    [Authored] public Transform? m_StickerOnStageFromTapPosition;

    /// <summary>For each sheet.</summary>
    [Authored] public int m_MaxNbSticker;

    /// <summary>A tapped sticker lands up to so far from its place.</summary>
    [Authored] public Vector2 m_DropItemMaxOffset = new(25f, 25f);
    /// <summary>
    /// The step in Z between neighbours on a sheet: with 1, the first three lie at 0, 1 and 2.
    /// </summary>
    [Authored] public float m_DropItemDepthOffset = 1f;

    /// <summary>Off: stickers are placed and saved relative to the stage.</summary>
    [Authored] public bool m_UseGlobalCoordinates = true;
    /// <summary>
    /// When on, a full sheet still has room, and AddSticker removes the rearmost sticker to make
    /// it.
    /// </summary>
    [Authored] public bool m_ReplaceOldestWhenFull;

    public OnStickerRemoved? m_OnStickerRemoved;
    public OnStickerRemovedObject? m_OnStickerRemovedObject;
    public OnStickerAdded? m_OnStickerAdded;

    /// <summary>
    /// Only X and Y count; ScaleContainerToAnchor puts 1 in place of Z.
    /// </summary>
    [Authored] private Vector3 m_StickerCanvasScale = Vector3.One;

    /// <summary>
    /// Keeps the order in which the sheets were made, which StickersOnStage and the saved text
    /// follow.
    /// </summary>
    private readonly OrderedDictionary<string, StickerSheet> m_StickerSheets = [];
    private Action<Sticker>? m_OnStickerRemovedComponent;
    /// <summary>
    /// Set when a touch starts, emptied when it ends or by LetGo. Read it through Held, which
    /// passes over a destroyed sticker.
    /// </summary>
    private Sticker? m_Held;

    public delegate void OnStickerAdded(string stickerId);

    public delegate void OnStickerRemoved(string itemId);

    public delegate void OnStickerRemovedObject(SceneObject sticker, string itemId);

    public event Action<Sticker>? OnStickerRemovedComponent
    {
        add => m_OnStickerRemovedComponent += value;
        remove => m_OnStickerRemovedComponent -= value;
    }

    public enum eStickerOnStageEvents
    {
        StickerRemoved,
        StickerLimitHit,
    }

    /// <summary>
    /// Searches the scene when nobody has claimed the place yet, and remembers what it finds.
    /// </summary>
    public static StickerOnStageManager? Instance => m_Instance.Current ??= SceneObject.FindFirst<StickerOnStageManager>();

    /// <summary>
    /// Asks without searching, so it can be true although the scene has a stage.
    /// </summary>
    public static bool IsInstanceNull => m_Instance.Current is null;

    /// <summary>Multiplies the size of new stickers.</summary>
    public Vector3 StickerCanvasScale
    {
        get => m_StickerCanvasScale;
        set => m_StickerCanvasScale = value;
    }

    /// <summary>A new list: sheet by sheet, each from the front to the back.</summary>
    public List<Sticker> StickersOnStage => [.. m_StickerSheets.Values.SelectMany(sheet => sheet.Stickers).Where(sticker => sticker.Exists())];

    protected override void OnCreate() => m_Instance.TryClaim(this);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        (m_OnStickerAdded, m_OnStickerRemoved, m_OnStickerRemovedObject, m_OnStickerRemovedComponent) = (null, null, null, null);
        m_Instance.Release(this);
    }

    /// <summary>
    /// Looks downwards first, then upwards, so a part of a sticker leads to it as well as its
    /// container does.
    /// </summary>
    public static Sticker? GetStickerComponent(SceneObject sticker) => sticker.GetInChildren<Sticker>() ?? sticker.GetInParents<Sticker>();

    /// <summary>
    /// Counting and ordering go through here, so destroyed stickers are dropped before either. Even
    /// a question about room creates the sheet.
    /// </summary>
    public StickerSheet CreateSheetIfNecessary(string sheetName)
    {
        if (!m_StickerSheets.TryGetValue(sheetName, out var sheet))
            m_StickerSheets.Add(sheetName, sheet = new StickerSheet(sheetName));
        sheet.ForgetDestroyed();
        return sheet;
    }

    /// <summary>To the front.</summary>
    public void AddStickerToSheet(string sheetName, Sticker sticker) => CreateSheetIfNecessary(sheetName).AddSticker(sticker);

    public void RemoveStickerFromSheet(Sticker sticker) => m_StickerSheets.GetValueOrDefault(sticker.SheetName)?.RemoveSticker(sticker);

    /// <summary>Observers hear of a refusal.</summary>
    public bool CanAddStickers(string sheetName)
    {
        if (HasRoom(sheetName))
            return true;
        NotifyObservers(eStickerOnStageEvents.StickerLimitHit);
        return false;
    }

    public virtual DroppedItem? AddStickerDragged(ItemContainer container, string sheetName)
        => AddSticker(container.m_ItemId, container.Transform.Position, container.Transform.EulerAngles, container.Transform.LossyScale, null, isLoading: false, sheetName);

    public virtual DroppedItem? AddStickerFromTap(string itemId, string sheetName)
    {
        // A separate random shift for each axis: with 25, anything from -25 to 25.
        var offset = new Vector3(Dice.Range(-m_DropItemMaxOffset.X, m_DropItemMaxOffset.X), Dice.Range(-m_DropItemMaxOffset.Y, m_DropItemMaxOffset.Y), 0f);
        return AddSticker(itemId, (m_StickerOnStageFromTapPosition?.Position ?? Vector3.Zero) + offset, Vector3.Zero, Vector3.One, null, isLoading: false, sheetName);
    }

    /// <summary>Takes in one that was made elsewhere, if it can be moved.</summary>
    public virtual void AddExistingSticker(string stickerId, SceneObject sticker, string sheetName)
    {
        if (sticker.GetInChildren<TransformableController>() is not { } controller)
            return;
        // Lets OnNotify hear the touches on it.
        controller.RegisterObserver(this);
        AddStickerToSheet(sheetName, GetStickerComponent(sticker) ?? sticker.Add<Sticker>());
    }

    /// <summary>None: there is no such item, and nothing is left of the attempt.</summary>
    /// <param name="position">Its depth comes from its place on the sheet.</param>
    /// <param name="rotation">In degrees.</param>
    public virtual DroppedItem? AddSticker(string stickerId, Vector3 position, Vector3 rotation, Vector3 scale,
        IReadOnlyDictionary<string, string>? parameters, bool isLoading, string sheetName)
    {
        stickerId = stickerId.Replace(ICON_SUFFFIX, "");
        // Goes before the new sticker joins the sheet, or the count would pass the limit.
        if (IsFull(sheetName) && m_ReplaceOldestWhenFull)
            RemoveOldestSticker(sheetName);

        var made = InstantiateStickerPrefab(stickerId) ?? new SceneObject("StickerOnStageContainer");
        var sticker = GetStickerComponent(made) ?? made.Add<Sticker>();
        var item = sticker.Owner.GetOrAdd<DroppedItem>();
        // A failure is caught before the sticker is on a sheet or anyone has heard of it, so
        // destroying the whole made object is enough to undo it.
        if (!item.LoadDropItem(stickerId, parameters))
        {
            made.Destroy();
            return null;
        }

        // The parent comes first, because local values are relative to it.
        sticker.Transform.SetParent(Transform);
        Place(sticker.Transform, position with { Z = 0f }, rotation, scale);
        ScaleContainerToAnchor(sticker.Owner);
        if (sticker.Controller is { } controller)
        {
            // Only ever switches this on; a template that has it set keeps it in local coordinates
            // too.
            controller.m_UseLossyScale |= m_UseGlobalCoordinates;
            controller.RegisterObserver(this);
            // After the scaling, since it reads the final local scale.
            SetStickerRatios(controller, sticker.Owner);
        }
        AddStickerToSheet(sheetName, sticker);
        m_OnStickerAdded?.Invoke(stickerId);
        ReorderStickerDepth(sheetName);
        // Ids go out as strings and the other events as enum values, so observers can tell them
        // apart by type.
        NotifyObservers(stickerId);
        return item;
    }

    public virtual void RemoveOldestSticker(string sheetName)
    {
        // The last one is the longest untouched, as a touch moves a sticker to the front. An empty
        // sheet doesn't match, and nothing happens.
        if (CreateSheetIfNecessary(sheetName).Stickers is [.., var oldest])
            RemoveSticker(oldest.Owner);
    }

    /// <summary>Does nothing to an object that is no sticker of this stage.</summary>
    public virtual void RemoveSticker(SceneObject stickerObject)
    {
        if (GetStickerComponent(stickerObject) is not { } sticker || !IsOnSheet(sticker, sticker.SheetName))
            return;
        string itemId = sticker.Get<DroppedItem>()?.ItemId ?? stickerObject.Name;
        // Callbacks run while the sticker is still alive and on its sheet, so they may look at it.
        m_OnStickerRemoved?.Invoke(itemId);
        m_OnStickerRemovedObject?.Invoke(stickerObject, itemId);
        m_OnStickerRemovedComponent?.Invoke(sticker);

        // Kept here because RemoveStickerFromSheet blanks the name, and the property would then
        // give the default sheet.
        string sheetName = sticker.SheetName;
        RemoveStickerFromSheet(sticker);
        ReorderStickerDepth(sheetName);
        LetGo(sticker);
        sticker.Owner.Destroy();
        GenericFunctions.UnloadResources();
        NotifyObservers(eStickerOnStageEvents.StickerRemoved);
    }

    public virtual void RemoveAllStickers()
    {
        // Runs over a copy; the sheets are cleared afterwards in one go, and observers hear a
        // single event for them all.
        foreach (var sticker in StickersOnStage)
        {
            m_OnStickerRemoved?.Invoke(sticker.Name);
            LetGo(sticker);
            sticker.Owner.Destroy();
        }
        m_StickerSheets.Clear();
        NotifyObservers(eStickerOnStageEvents.StickerRemoved);
    }

    /// <summary>Two fingers go on from the size that it has.</summary>
    public virtual void SetStickerRatios(TransformableController controller, SceneObject sticker) => controller.CurrentScaleRatio = sticker.Transform.LocalScale.X;

    /// <summary>
    /// A local scale of (2, 2, 1) and a canvas scale of (0.5, 0.5, 3) give (1, 1, 1).
    /// </summary>
    public virtual void ScaleContainerToAnchor(SceneObject sticker) => sticker.Transform.LocalScale *= m_StickerCanvasScale with { Z = 1f };

    /// <summary>
    /// Call it after each change of order. XMLToCreation does so while walking the sheet names,
    /// which works because an existing sheet is not added again.
    /// </summary>
    public virtual void ReorderStickerDepth(string sheetName)
    {
        var stickers = CreateSheetIfNecessary(sheetName).Stickers;
        for (int i = 0; i < stickers.Count; i++)
            stickers[i].Transform.LocalPosition = stickers[i].Transform.LocalPosition with { Z = m_DropItemDepthOffset * i };
    }

    /// <summary>None without a template.</summary>
    public virtual SceneObject? InstantiateStickerPrefab(string stickerId) => m_StickerOnStageContainerPrefab?.Instantiate();

    /// <summary>
    /// With a limit of 30, the thirtieth sticker fills the sheet; with 0 it is full from the start.
    /// </summary>
    private bool IsFull(string sheetName) => CreateSheetIfNecessary(sheetName).Stickers.Count >= m_MaxNbSticker;

    private bool HasRoom(string sheetName) => !IsFull(sheetName) || m_ReplaceOldestWhenFull;

    /// <summary>
    /// Looks the sheet up without creating it, so an unknown name is simply false.
    /// </summary>
    private bool IsOnSheet(Sticker sticker, string sheetName) => m_StickerSheets.TryGetValue(sheetName, out var sheet) && sheet.Stickers.Contains(sticker);

    private void Place(Transform sticker, Vector3 position, Vector3 rotation, Vector3 scale)
    {
        // Describe reads the same set of values, global or local, when saving; change both
        // together or creations come back displaced.
        if (m_UseGlobalCoordinates)
        {
            (sticker.Position, sticker.EulerAngles) = (position, rotation);
            sticker.SetLossyScale(scale);
        }
        else
            (sticker.LocalPosition, sticker.LocalEulerAngles, sticker.LocalScale) = (position, rotation, scale);
    }
}
