namespace Game;

/// <summary>Opens the sticker game with the last creation, and answers its four buttons, which are its subjects.</summary>
public sealed class StickerGameModuleExample : Observer
{
    /// <summary>The backgrounds. The first one looks like what is seen without any.</summary>
    [Authored] public List<Texture> m_Textures = [];
    [Authored] public StickerEffects? m_Effects;

    /// <summary>Of the texture that is seen; -1 when it came from the disk.</summary>
    private int m_Shown;
    private bool m_IsSaving;
    private float m_SavePressedAt = float.NegativeInfinity;

    public enum ButtonId
    {
        SaveStickers,
        LoadStickers,
        DeleteStickers,
        ChooseTexture,
    }

    protected override void OnStart()
    {
        base.OnStart();
        LoadScene();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_Textures = [];
        StickerGameCreationData.Clear();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        if (subject is not UIButton button || args is not ButtonComponent.ButtonState.ButtonFire)
            return;
        switch ((ButtonId)button.m_UIButtonID)
        {
            case ButtonId.SaveStickers:
                // the disk is often quicker than a double click, and no message covers the button then
                if (Time.UnscaledNow - m_SavePressedAt >= Touches.DOUBLE_CLICK_SECONDS)
                    SaveScene();
                m_SavePressedAt = Time.UnscaledNow;
                break;
            case ButtonId.LoadStickers:
                if (FetchScene())
                    m_Effects?.Fetch();
                else
                    m_Effects?.Refuse();
                break;
            case ButtonId.DeleteStickers:
                m_Effects?.Wipe();
                ClearScene();
                break;
            case ButtonId.ChooseTexture:
                ChooseTexture();
                break;
        }
    }

    public void LoadScene()
    {
        ClearScene();
        StickerGameCreationData.LoadDataFromLastCreationSlot();
        m_Shown = StickerGameCreationData.BackgroundTexture is null ? 0 : -1;
        StickerGameManager.Instance?.LoadScene();
    }

    public void SaveScene()
    {
        // one at a time: each copy would push an older creation out
        if (m_IsSaving)
            return;
        StickerGameManager.Instance?.SaveScene();
        m_IsSaving = true;
        StickerGameCreationData.SaveDataInFirstEmptyCreationSlot(removeOlderWhenFull: true, OnSaved);
    }

    public void ClearScene()
    {
        StickerGameCreationData.Clear();
        m_Shown = 0;
        StickerOnStageManager.Instance?.RemoveAllStickers();
        StickerGameManager.Instance?.LoadBackground();
        GenericFunctions.UnloadResources();
    }

    /// <summary>Any but the one that is seen: to a child the button would seem broken.</summary>
    public void ChooseTexture()
    {
        if (m_Textures.Count == 0)
            return;
        m_Shown = m_Shown < 0 || m_Textures.Count == 1 ? Dice.Range(0, m_Textures.Count) : (m_Shown + Dice.Range(1, m_Textures.Count)) % m_Textures.Count;
        var chosen = m_Textures[m_Shown];
        StickerGameCreationData.BackgroundTexture = chosen.Resized(chosen.Width, chosen.Height);
        StickerGameManager.Instance?.LoadBackground();
    }

    /// <summary>Hers makes room only for a picture that comes: the newest on the disk, or else what this run remembers. False: there is none.</summary>
    private bool FetchScene()
    {
        if (StickerOnStageManager.IsReadable(CreationPersistencyManager.GetCreationXML(CreationPersistencyManager.GetLastCreationSlot())))
            LoadScene();
        else if (StickerOnStageManager.IsReadable(StickerGameCreationData.CreationAsXML))
        {
            // no background is remembered with it, so hers stays
            StickerOnStageManager.Instance?.RemoveAllStickers();
            StickerGameManager.Instance?.LoadCreationFromXML();
        }
        else
            return false;
        return true;
    }

    // she may have left the screen by now
    private void OnSaved(bool isSaved)
    {
        m_IsSaving = false;
        if (!isSaved)
            GenericFunctions.ShowSaveFailedPopup();
        else if (m_Effects is { IsRunning: true })
            m_Effects.Keep();
    }
}
