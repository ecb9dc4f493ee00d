namespace Game;

/// <summary>A button of the album that shows one picture after another. A thumbnail that comes late fades in.</summary>
public sealed class AlbumTile : Component
{
    private const float SECONDS_OF_FADING = 0.15f;

    [Authored] public KUIImage? m_Image;

    public AlbumPicture? Picture { get; private set; }

    /// <summary>Cut to fill it, a little above the middle, where faces are.</summary>
    public PhotoShape ThumbnailShape => new((int)m_Image!.Rectangle.Width * Screen.PixelsPerUnit)
    {
        Aspect = m_Image.Rectangle.Width / m_Image.Rectangle.Height,
        KeptHeight = 0.35f,
        Rounding = 0.12f,
    };

    // an image without a picture would be white
    protected override void OnCreate() => m_Image!.CrossFade(Color.White.WithAlpha(0f), 0f);

    /// <param name="picture">None: the card stays empty.</param>
    public void Show(AlbumPicture? picture, Sprite? thumbnail, Vector2 place)
    {
        if (m_Image!.Sprite != thumbnail || Picture != picture)
        {
            m_Image.Sprite = thumbnail;
            m_Image.CrossFade(thumbnail is null ? Color.White.WithAlpha(0f) : Color.White, Picture == picture && thumbnail is not null ? SECONDS_OF_FADING : 0f);
        }
        Picture = picture;
        Get<Rectangle>()!.Position = place;
    }
}
