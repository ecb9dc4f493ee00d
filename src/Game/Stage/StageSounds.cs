namespace Game;

/// <summary>What is heard when something comes into the picture or onto the doll, and when it goes.</summary>
internal static class StageSounds
{
    /// <summary>One of several.</summary>
    public static SoundClip? PutDown => AudioLoader.Instance.GetRandomSFX("stickerdown");

    public static SoundClip? TakeAway => AudioLoader.Instance.GetSFXAt("delete_sticker", 0);
}
