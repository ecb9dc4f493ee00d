/*
 * Reads a whole .ogg file into a SoundClip; another asset type or a missing file gives null
 * silently, an unreadable one null with a logged error.
 */
namespace Vantor;

/// <summary>The Ogg Vorbis files of the content folder.</summary>
internal sealed class SoundFiles(string folder) : IResourceSource
{
    public Asset? Load(string path, Type type)
    {
        string file = Path.Combine(folder, path + ".ogg");
        if (type != typeof(SoundClip) || !File.Exists(file))
            return null;
        try
        {
            // The constructor parses only header and length; damage in between surfaces later,
            // while decoding.
            return new SoundClip(Path.GetFileName(path), File.ReadAllBytes(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error("Sound", $"{file} cannot be played: {e.Message}");
            return null;
        }
    }
}
