namespace Game;

public sealed record AlbumPicture(string File, bool IsBackground);

/// <summary>
/// Any number of pictures on a few tiles, which move to the rows that are in sight. Thumbnails are made for those rows only, in the
/// background, and forgotten again when they lie far away. A picture that gives none leaves the grid.
/// </summary>
public sealed class AlbumGrid : Component
{
    public const int COLUMNS = 3;

    // more would go on with rows that she has left behind
    private const int MOST_DECODINGS = 2;
    private const int PICTURES_KEPT_AROUND = 6 * COLUMNS;
    private const float SLOWEST_GLIDING = 150f;

    /// <summary>The view whose content carries the tiles.</summary>
    [Authored] public KUIScrollRect? m_View;

    /// <summary>Whole rows, one more than can be seen at once.</summary>
    [Authored] public List<AlbumTile> m_Tiles = [];

    /// <summary>From the middle of one tile to that of the next.</summary>
    [Authored] public float m_Pitch;

    private readonly List<Entry> m_Entries = [];
    private readonly List<Entry> m_Decoding = [];
    private readonly CancellationTokenSource m_Leaving = new();
    private float m_Scrolled;
    private bool m_IsGliding;
    private AlbumPicture? m_Pressed;

    public event Action<AlbumPicture>? Picked;

    public IEnumerable<AlbumPicture> Pictures => m_Entries.Select(entry => entry.Picture);

    protected override void OnCreate()
    {
        // a finger that stops the gliding page means no picture: a pick would wipe her decorations
        foreach (var tile in m_Tiles)
        {
            tile.Get<KUIButton>()!.Pressed += _ => m_Pressed = m_IsGliding ? null : tile.Picture;
            tile.Get<KUIButton>()!.Released += _ => Pick(tile);
        }
    }

    protected override void OnLateUpdate()
    {
        TakeThumbnails();
        var content = m_View!.Content!;
        content.Height = (m_Entries.Count + COLUMNS - 1) / COLUMNS * m_Pitch;
        float scrolled = content.Transform.LocalPosition.Y - m_View.Rectangle.Area.Top;
        (m_IsGliding, m_Scrolled) = (Math.Abs(scrolled - m_Scrolled) > SLOWEST_GLIDING * Time.UnscaledDelta, scrolled);
        int first = Math.Max(0, (int)(scrolled / m_Pitch)) * COLUMNS;

        // a picture keeps its tile for as long as it is in sight, so a finger on it stays on it
        for (int index = first; index < first + m_Tiles.Count; index++)
        {
            var entry = index < m_Entries.Count ? m_Entries[index] : null;
            var place = new Vector2(index % COLUMNS - (COLUMNS - 1) / 2f, -(index / COLUMNS) - 0.5f) * m_Pitch;
            var tile = m_Tiles[index % m_Tiles.Count];

            // while the pictures are still looked for, their cards lie there already
            tile.Owner.IsActive = entry is not null || m_Entries.Count == 0;
            tile.Show(entry?.Picture, entry?.Thumbnail, place);
            if (entry is { Thumbnail: null, Decoding: null } && m_Decoding.Count < MOST_DECODINGS)
            {
                entry.Decoding = PhotoLibrary.Load(entry.Picture.File, tile.ThumbnailShape, m_Leaving.Token);
                m_Decoding.Add(entry);
            }
        }
        for (int index = 0; index < m_Entries.Count; index++)
        {
            if (index < first - PICTURES_KEPT_AROUND || index >= first + m_Tiles.Count + PICTURES_KEPT_AROUND)
                m_Entries[index].Forget();
        }
    }

    protected override void OnDestroy()
    {
        m_Entries.ForEach(entry => entry.Forget());
        m_Leaving.Cancel();
        m_Leaving.Dispose();
    }

    /// <summary>Before those that are there.</summary>
    public void Prepend(IEnumerable<AlbumPicture> pictures) => m_Entries.InsertRange(0, pictures.Select(picture => new Entry(picture)).ToList());

    private void Pick(AlbumTile tile)
    {
        // a palm or a resting thumb means none either; and when a file leaves the grid, another picture may move under her finger
        if (Touches.AreDeliberate && tile.Picture is { } picture && picture == m_Pressed)
            Picked?.Invoke(picture);
    }

    private void TakeThumbnails()
    {
        for (int i = m_Decoding.Count - 1; i >= 0; i--)
        {
            if (m_Decoding[i] is not { Decoding: { IsCompleted: true } decoded } entry)
                continue;
            m_Decoding.RemoveAt(i);
            entry.Decoding = null;
            if (decoded.Result is { } thumbnail)
                entry.Thumbnail = new Sprite(thumbnail);
            else
                m_Entries.Remove(entry);
        }
    }

    private sealed class Entry(AlbumPicture picture)
    {
        public AlbumPicture Picture => picture;
        public Task<Texture?>? Decoding { get; set; }
        public Sprite? Thumbnail { get; set; }

        public void Forget()
        {
            Thumbnail?.Texture.Destroy();
            Thumbnail = null;
        }
    }
}
