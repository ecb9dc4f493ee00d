namespace Framework;

/// <summary>How archives are unpacked while the game is drawn: a little in each frame.</summary>
public sealed class KorvoUnzipper : SingletonComponent<KorvoUnzipper>
{
    /// <summary>Pieces of a file that are written before the next frame has its turn.</summary>
    public int NumTimesToWriteBeforeYielding { get; set; } = 4;
}
