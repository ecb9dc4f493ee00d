using System.Collections;

namespace Game;

/// <summary>
/// Lets a child see and hear what becomes of her stickers. All that it shows are copies which no creation contains. Its subject is
/// the stage; it stands before the panels.
/// </summary>
public sealed class StickerEffects : Observer
{
    private const float SIZE_AT_APPEARING = 0.3f;
    private const float SIZE_AT_STICKING = 1.12f;
    private const float SECONDS_OF_VANISHING = 0.18f;
    private const float PHOTO_RIM = 22f;
    private const float PHOTO_TURN = -5f;
    private const float SIZE_OF_PHOTO = 0.7f;
    private const float SIZE_IN_ALBUM = 0.05f;
    private const float SECONDS_OF_SNAPSHOT = 0.18f;
    private const float SECONDS_ON_SHOW = 0.45f;
    private const float SECONDS_TO_ALBUM = 0.4f;

    [Authored] public StickerOnStageManager? m_Stage;

    /// <summary>What is thrown away falls in here.</summary>
    [Authored] public Transform? m_BinOpening;

    /// <summary>The button that fetches a kept picture.</summary>
    [Authored] public Transform? m_Album;

    /// <summary>Has the size and the place of the picture.</summary>
    [Authored] public SpriteRenderer? m_Picture;

    private SpriteRenderer? m_InHand;
    private Sticker? m_Held;
    private SpriteRenderer? m_HeldPicture;

    protected override void OnCreate() => m_InHand = AddCopy("InHand", null);

    // the cloth hides what lies in the picture, and she wants to see what she carries to the bin
    protected override void OnLateUpdate()
    {
        if (m_Stage!.Held != m_Held)
        {
            m_Held = m_Stage.Held;
            m_HeldPicture = m_Held?.GetInChildren<SpriteRenderer>();
            m_InHand!.Sprite = m_HeldPicture?.Sprite;
        }
        if (m_HeldPicture is not null)
            Cover(m_InHand!.Transform, m_HeldPicture.Transform);
    }

    /// <summary>The picture is full.</summary>
    public override void OnNotify(ISubject subject, object? args)
    {
        if (args is StickerOnStageManager.eStickerOnStageEvents.StickerLimitHit)
            Refuse();
    }

    /// <summary>What she has asked for can't be: all in the picture say no.</summary>
    public void Refuse()
    {
        AudioManager.Instance?.PlayUISFX("wrong_picture");
        foreach (var picture in Pictures())
            picture.Shake();
    }

    /// <summary>It was tapped in the menu.</summary>
    public void Appear(SceneObject sticker)
    {
        PutDown(sticker, SIZE_AT_APPEARING);
        SparkleManager.Instance.Sparkle(sticker.Transform.Position - Vector3.UnitZ);
    }

    /// <summary>She has brought it from the menu.</summary>
    public void Stick(SceneObject sticker) => PutDown(sticker, SIZE_AT_STICKING);

    /// <summary>To be called while it is still there.</summary>
    public void ThrowAway(SceneObject thing)
    {
        AudioManager.Instance?.PlaySFX(StageSounds.TakeAway);
        if (thing.GetInChildren<SpriteRenderer>() is { } picture)
            StartRoutine(Vanish(CopyOf(picture), m_BinOpening));
    }

    /// <summary>To be called while the stickers are still there.</summary>
    public void Wipe()
    {
        AudioManager.Instance?.PlaySFX(StageSounds.TakeAway);
        foreach (var picture in Pictures().Reverse())
        {
            // in the picture, not over the cloth
            var copy = CopyOf(picture.Get<SpriteRenderer>()!);
            copy.Owner.Layer = 0;
            StartRoutine(Vanish(copy, null));
        }
    }

    /// <summary>The stickers of a kept picture have come.</summary>
    public void Fetch()
    {
        AudioManager.Instance?.PlayUISFX("sparkle");
        foreach (var picture in Pictures())
            picture.Bounce(SIZE_AT_APPEARING);
    }

    /// <summary>A photo of the picture flies into the button that will bring it back.</summary>
    public void Keep()
    {
        AudioManager.Instance?.PlayUISFX("shutter");

        // a copy that is made on other threads: the creation's own texture may go at any moment
        if (StickerGameCreationData.CreationAsTexture is { } picture && m_Picture?.Size is { } size)
            StartRoutine(FlyToAlbum(picture.ToPngInBackground(), size));
    }

    private IEnumerable<StickerPicture> Pictures() => m_Stage!.StickersOnStage.Select(sticker => sticker.GetInChildren<StickerPicture>()).OfType<StickerPicture>();

    private static void PutDown(SceneObject sticker, float firstSize)
    {
        AudioManager.Instance?.PlaySFX(StageSounds.PutDown);
        sticker.GetInChildren<StickerPicture>()?.Bounce(firstSize);
    }

    private SpriteRenderer AddCopy(string name, Sprite? sprite) => new SceneObject(name, Owner).Add(new SpriteRenderer { Sprite = sprite });

    private Transform CopyOf(SpriteRenderer picture)
    {
        var copy = AddCopy("Vanishing", picture.Sprite).Transform;
        Cover(copy, picture.Transform);
        return copy;
    }

    private static void Cover(Transform copy, Transform original)
        => (copy.Position, copy.EulerAngles, copy.LocalScale) = (original.Position with { Z = copy.Position.Z }, original.EulerAngles, original.LossyScale);

    private Transform MakePhoto(Texture picture, Vector2 size)
    {
        var photo = AddCopy("Photo", InterfaceArt.Find("StickerGame/photo-card"));
        photo.Size = size + new Vector2(2f * PHOTO_RIM);
        photo.Transform.Position = m_Picture!.Transform.Position with { Z = Transform.Position.Z };
        new SceneObject("Print", photo.Owner).Add(new SpriteRenderer { Sprite = new Sprite(picture), Size = size });
        return photo.Transform;
    }

    private IEnumerator FlyToAlbum(Task<byte[]> png, Vector2 size)
    {
        while (!png.IsCompleted)
            yield return null;
        var picture = Texture.FromEncoded(png.Result)!;

        // it is being decoded
        yield return null;
        var photo = MakePhoto(picture, size);
        yield return Glide(photo, null, SIZE_OF_PHOTO, PHOTO_TURN, SECONDS_OF_SNAPSHOT, part => part * (2f - part));
        yield return Wait.Seconds(SECONDS_ON_SHOW);
        yield return Glide(photo, m_Album, SIZE_IN_ALBUM, 3f * PHOTO_TURN, SECONDS_TO_ALBUM, part => part * part * (3f - 2f * part));
        m_Album?.Owner.Get<Hop>()?.Begin();
        picture.Destroy();
        photo.Owner.Destroy();
    }

    private static IEnumerator Vanish(Transform copy, Transform? goal)
    {
        yield return Glide(copy, goal, 0f, 0f, SECONDS_OF_VANISHING, part => part);
        copy.Owner.Destroy();
    }

    /// <param name="goal">May move meanwhile. None: it stays where it is.</param>
    /// <param name="size">Of what it has now.</param>
    private static IEnumerator Glide(Transform thing, Transform? goal, float size, float turn, float seconds, Func<float, float> ease)
    {
        var (place, scale, angle) = (thing.Position, thing.LocalScale, thing.LocalEulerAngles.Z);
        for (float time = 0f; time < seconds;)
        {
            yield return null;
            time += Time.Delta;
            float part = ease(Math.Min(time / seconds, 1f));
            thing.Position = Vector3.Lerp(place, goal?.Position ?? place, part) with { Z = place.Z };
            thing.LocalScale = scale * float.Lerp(1f, size, part);
            thing.LocalEulerAngles = new(0f, 0f, angle + turn * part);
        }
    }
}
