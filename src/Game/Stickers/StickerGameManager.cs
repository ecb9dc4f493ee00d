namespace Game;

/// <summary>Ties the stage to the rest of its screen: the background, the bin, the panels that make way for it, and the creation's camera.</summary>
public class StickerGameManager : Component
{
    /// <summary>Outside of any picture, but near enough to reckon with exactly.</summary>
    private const float FAR = 10000f;

    /// <summary>For what is thrown away: it falls in and is gone a little sooner.</summary>
    private const float SECONDS_OPEN = 0.25f;

    private static readonly EngineInstance<StickerGameManager> m_Instance = new();

    /// <summary>Not drawn while the creation has no background.</summary>
    [Authored] public Renderer? m_Background;
    [Authored] public Material? m_BackgroundMaterial;
    [Authored] public List<Collider> m_DeletionAreaColliders = [];
    [Authored] public HighlightableButton? m_DeleteButton;

    /// <summary>What it sees is the picture: no sticker leaves that.</summary>
    [Authored] public Camera? m_CreationCamera;

    /// <summary>They slide away while a sticker is held.</summary>
    [Authored] public List<UIPanel> m_UIPanels = [];

    /// <summary>Her other hand may be pulling something out of its menu.</summary>
    [Authored] public DraggableItemManager? m_ItemManager;
    [Authored] public StickerEffects? m_Effects;

    private float m_OpenSeconds;

    public static StickerGameManager? Instance => m_Instance.Current ??= SceneObject.FindFirst<StickerGameManager>();

    private static StickerOnStageManager? Stage => StickerOnStageManager.Instance;

    protected override void OnCreate() => m_Instance.Current = this;

    protected override void OnStart()
    {
        if (m_BackgroundMaterial is null)
            return;
        m_Background?.SharedMaterial = m_BackgroundMaterial;
        LoadBackground();
    }

    protected override void OnUpdate()
    {
        if (m_OpenSeconds > 0f && (m_OpenSeconds -= Time.Delta) <= 0f)
            HighlightBinButton(false);
    }

    protected override void OnDestroy()
    {
        (m_Background, m_BackgroundMaterial, m_DeleteButton, m_CreationCamera) = (null, null, null, null);
        m_DeletionAreaColliders.Clear();
        m_UIPanels.Clear();
        m_Instance.Release(this);
    }

    public void LoadScene()
    {
        LoadCreationFromXML();
        LoadBackground();
    }

    public void LoadCreationFromXML()
    {
        if (StickerGameCreationData.CreationAsXML.Length == 0 || Stage is not { } stage)
            return;
        stage.XMLToCreation(StickerGameCreationData.CreationAsXML);
        stage.StickersOnStage.ForEach(BringWithinReach);
    }

    public void LoadBackground()
    {
        if (!m_Background.Exists() || m_Background.SharedMaterial is not { } material || !material.HasProperty(Material.MAIN_TEXTURE))
            return;
        material.MainTexture = StickerGameCreationData.BackgroundTexture;
        m_Background.Enabled = material.MainTexture is not null;
    }

    public void SaveScene()
    {
        SaveCreationAsTexture();
        SaveCreationAsXML();
    }

    public void SaveCreationAsTexture()
    {
        var (full, thumbnail) = (CreationPersistencyManager.FullSize, CreationPersistencyManager.ThumbnailSize);
        StickerGameCreationData.CreationAsTexture = RenderToTexture(m_CreationCamera, full.Width, full.Height, useMipmaps: false);
        StickerGameCreationData.CreationThumbnailAsTexture = RenderToTexture(m_CreationCamera, thumbnail.Width, thumbnail.Height, useMipmaps: true);
    }

    public void SaveCreationAsXML() => StickerGameCreationData.CreationAsXML = Stage?.CreationToXML() ?? "";

    /// <summary>What the camera sees now, as a new texture; none without a camera. The camera keeps the shape of the picture.</summary>
    /// <param name="useMipmaps">Makes no difference: every texture gets them when it is drawn small.</param>
    public Texture? RenderToTexture(Camera? camera, int width, int height, bool useMipmaps)
    {
        if (!camera.Exists())
            return null;

        // the target only gives the size: to draw a full picture now would stop the game for three frames
        var target = camera.TargetTexture = new Texture(width, height);
        camera.Aspect = (float)width / height;
        var picture = camera.Record(camera.PixelRect, density: 1);
        camera.TargetTexture = null;
        target.DestroyNow();
        return picture;
    }

    public void BeginStickerDrag()
    {
        foreach (var panel in m_UIPanels)
            if (!panel.IsHidden)
                panel.Hide();
    }

    public void StickerDrag(SceneObject sticker, Vector3 touchPosition) => HighlightBinButton(IsInDeletionArea(touchPosition));

    /// <param name="sticker">One of the stage, or what was pulled out of the menu.</param>
    public virtual void EndStickerDrag(SceneObject sticker, Vector3 touchPosition)
    {
        if (IsInDeletionArea(touchPosition))
        {
            if (m_Effects.Exists())
            {
                m_Effects.ThrowAway(sticker);
                m_OpenSeconds = SECONDS_OPEN;
            }
            DeleteSticker(sticker);
        }
        else
            KeepInPicture(sticker, touchPosition);
        EndStickerTap(sticker, touchPosition);
    }

    /// <summary>The panels come back, unless another hand still holds something.</summary>
    public void EndStickerTap(SceneObject? sticker, Vector3 touchPosition)
    {
        if (Stage?.Held is not null || m_ItemManager is { IsItemDragged: true })
            return;
        HighlightBinButton(false);
        foreach (var panel in m_UIPanels)
            if (panel.IsHidden)
                panel.Show();
    }

    /// <summary>At whatever depth.</summary>
    public bool IsInDeletionArea(Vector3 position)
    {
        foreach (var area in m_DeletionAreaColliders)
            if (area.Bounds is var box && Rect.FromEdges(box.Min.X, box.Min.Y, box.Max.X, box.Max.Y).Contains(new Vector2(position.X, position.Y)))
                return true;
        return false;
    }

    public void DeleteSticker(SceneObject sticker) => Stage?.RemoveSticker(sticker);

    /// <summary>The bin doesn't shut before everything is in.</summary>
    public void HighlightBinButton(bool isHighlighted)
    {
        if (m_DeleteButton.Exists())
            m_DeleteButton.SetHighlight(isHighlighted || m_OpenSeconds > 0f);
    }

    /// <summary>Wherever the finger has left a sticker, enough of it stays in sight to get hold of it again.</summary>
    public void KeepInPicture(SceneObject sticker, Vector3 touchPosition)
    {
        if (sticker.Get<Sticker>() is null || sticker.Get<Collider>() is not { } shape || Camera.Main is not { } camera)
            return;
        var finger = camera.WorldToScreen(touchPosition);
        PictureEdges.Nudge(shape, new(finger.X, finger.Y));
        KeepInside(shape);
    }

    /// <summary>A file may say anything. What the game itself has saved stays as it is.</summary>
    private void BringWithinReach(Sticker sticker)
    {
        var place = sticker.Transform;
        place.LocalPosition = Vector3.Clamp(place.LocalPosition, new(-FAR), new(FAR));
        place.LocalEulerAngles = new(0f, 0f, place.LocalEulerAngles.Z);
        sticker.Controller?.SetTransformableScale(sticker.Controller.CurrentScaleRatio);
        if (sticker.Get<Collider>() is { } shape)
            KeepInside(shape);
    }

    private void KeepInside(Collider shape)
    {
        if (!m_CreationCamera.Exists())
            return;
        var half = new Vector2(CreationPersistencyManager.CREATION_BACKGROUND_WIDTH_RATIO, 1f) * m_CreationCamera.OrthographicSize;
        var middle = m_CreationCamera.Transform.Position;
        PictureEdges.KeepInside(shape, Rect.FromEdges(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y));
    }
}
