namespace Game;

/// <summary>
/// The popup in which she picks a photo: her newest ones, then the game's backgrounds. It can only show and pick, unlike the system's
/// file dialog, in which a child could delete and start things.
/// </summary>
public sealed class PhotoAlbumView : KUIView
{
    private const int MOST_PHOTOS = 300;

    // a slow disk must not leave her before an empty page
    private const float SECONDS_FOR_SEARCH = 1.5f;
    private const float SECONDS_UNTIL_BUSY_SIGN = 0.2f;

    [Authored] public AlbumGrid? m_Grid;
    [Authored] public KUIButton? m_CloseButton;

    private readonly CancellationTokenSource m_Leaving = new();
    private Task<List<string>>? m_Search;
    private Task<Texture?>? m_Picked;
    private float m_WaitedSeconds;
    private bool m_HasBackgrounds;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Search = PhotoLibrary.FindNewest(MOST_PHOTOS, m_Leaving.Token);
        m_Grid?.Picked += Pick;
        m_CloseButton?.Released += _ => GenericFunctions.TriggerCloseFlowAction();
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);

        // a background takes the place of her photo, and of all that lay on it
        Touches.AwaitPause(isCostly: true);
    }

    protected override void OnUpdate()
    {
        m_WaitedSeconds += Time.UnscaledDelta;
        if (m_Picked is not null)
            HandOverWhenDecoded(m_Picked);
        else if (m_Search is not null)
            ShowWhenFound(m_Search);
    }

    protected override void OnDisable() => BusySign.Hide();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_Leaving.Cancel();
        m_Leaving.Dispose();
    }

    private static IEnumerable<AlbumPicture> Backgrounds()
        => ItemCatalogue.Instance.OfferedOf(AssetsManager.AssetsSubCategories.Backgrounds)
            .Select(item => Resources.FindPictureFile(item.ArtworkPath)).OfType<string>().Select(file => new AlbumPicture(file, IsBackground: true));

    private void ShowWhenFound(Task<List<string>> search)
    {
        bool isFound = search.IsCompleted;
        if (!m_HasBackgrounds && (isFound || m_WaitedSeconds > SECONDS_FOR_SEARCH))
        {
            m_HasBackgrounds = true;
            m_Grid?.Prepend(Backgrounds());
        }
        if (!isFound)
            return;
        m_Search = null;
        m_Grid?.Prepend(search.Result.Select(file => new AlbumPicture(file, IsBackground: false)));
    }

    private void Pick(AlbumPicture picture)
    {
        if (m_Picked is not null)
            return;

        // a background loses the strip that the tray covers anyway, and so fills the picture as it does in the dress-up screen
        var shape = new PhotoShape(PhotoShape.FULL_SIDE) { Aspect = picture.IsBackground ? Screen.Width / (Screen.Height - GameConstants.TRAY_HEIGHT) : null, KeptHeight = 0f };
        (m_Picked, m_WaitedSeconds) = (PhotoLibrary.Load(picture.File, shape, m_Leaving.Token), 0f);
    }

    private void HandOverWhenDecoded(Task<Texture?> picked)
    {
        if (State != eStateId.OPENED || FlowManager.Instance.IsBusy)
            return;
        if (picked.IsCompleted)
        {
            GetParameterValue<PhotoPicker>(PhotoPicker.PARAMETER)?.Take(picked.Result);
            GenericFunctions.TriggerCloseFlowAction();
        }
        else if (m_WaitedSeconds > SECONDS_UNTIL_BUSY_SIGN)
            BusySign.Show(hasDimGround: false);
    }
}
