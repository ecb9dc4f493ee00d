namespace Game;

/// <summary>Takes pictures of what cameras see, and keeps pictures as files.</summary>
public static class ImageManager
{
    public static readonly Color CLEAR_COLOR = Color.Clear;

    /// <summary>The picture in <paramref name="destination"/>, or in a new texture; without a camera nothing is drawn.</summary>
    public static Texture? RenderToTexture(Camera? cameraToRender, int textureWidth, int textureHeight, Texture? destination = null,
        bool clearColourBuffer = true)
        => RenderToTexture(cameraToRender is null ? [] : [cameraToRender], textureWidth, textureHeight, destination, clearColourBuffer);

    /// <summary>Each camera draws over those before it.</summary>
    public static Texture? RenderToTexture(IReadOnlyList<Camera> camerasToRender, int textureWidth, int textureHeight,
        Texture? destination = null, bool clearColourBuffer = true)
    {
        if (camerasToRender.Count == 0)
            return destination;

        destination ??= new Texture(textureWidth, textureHeight);
        if (clearColourBuffer)
            destination.Fill(CLEAR_COLOR);
        foreach (var camera in camerasToRender)
        {
            var usual = camera.TargetTexture;
            camera.TargetTexture = destination;
            camera.Render();
            camera.TargetTexture = usual;
        }
        return destination;
    }

    /// <summary>Writes a PNG; a file of that name is replaced.</summary>
    public static void SaveTextureToDisk(string directory, string filename, Texture texture)
    {
        Directory.CreateDirectory(directory);
        File.WriteAllBytes(Path.Combine(directory, filename), texture.ToPng());
    }

    /// <summary>None when there is no such file, or no picture in it.</summary>
    public static Texture? LoadTextureFromDisk(string directory, string filename)
    {
        string path = Path.Combine(directory, filename);
        return File.Exists(path) ? Texture.FromEncoded(File.ReadAllBytes(path)) : null;
    }

    public static void DeleteFileFromDisk(string directory, string filename)
    {
        string path = Path.Combine(directory, filename);
        if (File.Exists(path))
            File.Delete(path);
    }

    /// <summary>Throws when the new name is taken.</summary>
    public static void RenameFileFromDisk(string oldDirectory, string oldFilename, string newDirectory, string newFilename)
    {
        string path = Path.Combine(oldDirectory, oldFilename);
        if (File.Exists(path))
            File.Move(path, Path.Combine(newDirectory, newFilename));
    }
}
