namespace Framework;

/// <summary>Plays the film that a hub has fetched.</summary>
public sealed class KorvoNetworkVideoPlayer : Component
{
    /// <summary>Shown while a film plays.</summary>
    [Authored] public SceneObject? m_Content;
    [Authored] public PlayerScreenLoader? m_ScreenLoader;

    private KorvoNetworkHubAdService.CachedAd? m_CachedAd;

    public KorvoVideoPlayer? Player => m_ScreenLoader?.PlayableScreen?.VidePlayer;

    protected override void OnCreate()
    {
        if (m_CachedAd is null)
            m_Content?.IsActive = false;
    }

    public void ShowVideoAd(KorvoNetworkHubAdService.CachedAd? ad)
    {
        var player = Player ?? throw new InvalidOperationException($"'{Name}' has no player: give its {nameof(PlayerScreenLoader)} a screen.");
        if (ad?.Video.VideoResource is not { } film)
        {
            Dekorvo.LogError("No video or ad available");
            return;
        }
        m_CachedAd = ad;
        m_Content?.IsActive = true;
        player.PrepareCompleted += OnPrepareCompleted;
        player.ErrorReceived += OnErrorReceived;
        player.Prepare(film);
    }

    public void StopVideoPlayback()
    {
        Player?.PrepareCompleted -= OnPrepareCompleted;
        Player?.ErrorReceived -= OnErrorReceived;
        Player?.Stop();
    }

    public void ClosePlayer()
    {
        // one that never began must not stop the sound of another
        if (m_CachedAd is not null)
            StopVideoPlayback();
        m_CachedAd = null;
        m_Content?.IsActive = false;
    }

    private void OnPrepareCompleted(VideoResource? film)
    {
        Player?.PrepareCompleted -= OnPrepareCompleted;
        Player?.Play(film);
    }

    // kept, half a film would count as fetched for ever
    private void OnErrorReceived(VideoResource? film, KorvoVideoPlayer.eErrorType error)
    {
        Dekorvo.LogWarning("KorvoNetworkHub", Player?.LastError ?? "");
        if (m_CachedAd?.Video.Path is { } path)
            CreativeFiles.Delete(path);
    }
}

/// <summary>Holds the screen on which a film is seen.</summary>
public sealed class PlayerScreenLoader : Component
{
    [Authored] public UIScreen? PlayableScreen { get; set; }

    /// <summary>Takes a screen that stands elsewhere below itself.</summary>
    public void Setup()
    {
        if (PlayableScreen is not { Transform: var screen })
        {
            Dekorvo.LogException("Player screen is null");
            return;
        }
        screen.SetParent(Transform);
        screen.LocalScale = screen.LocalPosition = Vector3.One;
    }
}

public sealed class UIScreen : Component
{
    [Authored] public KorvoVideoPlayer? VidePlayer { get; set; }
}
