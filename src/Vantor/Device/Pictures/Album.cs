using SkiaSharp;

namespace Vantor;

/// <summary>Where the player finds the pictures that she has saved.</summary>
public interface IAlbum
{
    /// <summary>May not exist yet. None or empty: there is no album.</summary>
    string? Folder { get; }

    /// <summary>Makes a written file known to the album. From any thread; the answer comes on the main one.</summary>
    void Add(string path, Action<bool> answered);
}

/// <summary>A folder needs no index: what lies in it, and is a picture, is in the album.</summary>
public sealed class DesktopAlbum : IAlbum
{
    private readonly MainThread m_MainThread = MainThread.Current;

    public string? Folder => Folders.IsLostAtTheEnd(Folders.Album) ? null : Folders.Album;

    public void Add(string path, Action<bool> answered)
    {
        // only the file's head is read
        using var codec = File.Exists(path) ? SKCodec.Create(path) : null;
        bool isPicture = codec is not null;
        m_MainThread.Post(() => answered(isPicture));
    }
}
