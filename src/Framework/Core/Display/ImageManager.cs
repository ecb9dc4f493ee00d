namespace Framework;

/// <summary>Takes pictures of what cameras see, and keeps pictures as files.</summary>
public static class ImageManager
{
    public static readonly Color CLEAR_COLOR = Color.Clear;

    /// <summary>The picture in <paramref name="destination"/>, or in a new texture; without a camera nothing is drawn.</summary>
    public static Texture? RenderToTexture(Camera? cameraToRender, int textureWidth, int textureHeight, Texture? destination = null,
        bool clearColourBuffer = true)
        => RenderToTexture(cameraToRender is null ? [] : [cameraToRender], textureWidth, textureHeight, destination, clearColourBuffer);

    /// <summary>Each camera draws over those before it. In a destination of another size, the picture lies at the lower left.</summary>
    public static Texture? RenderToTexture(IReadOnlyList<Camera> camerasToRender, int textureWidth, int textureHeight,
        Texture? destination = null, bool clearColourBuffer = true)
    {
        if (camerasToRender.Count == 0)
            return destination;

        destination ??= new Texture(textureWidth, textureHeight);
        if (destination.Width == textureWidth && destination.Height == textureHeight)
        {
            Render(camerasToRender, destination, clearColourBuffer);
            return destination;
        }

        var picture = new Texture(textureWidth, textureHeight);
        Render(camerasToRender, picture, clearColourBuffer);
        destination.CopyFrom(picture, 0, 0, textureWidth, textureHeight);
        picture.DestroyNow();
        return destination;
    }

    /// <summary>Writes a PNG; a file of that name is replaced.</summary>
    public static void SaveTextureToDisk(string directory, string filename, Texture texture)
        => SafeFile.Write(Path.Combine(directory, filename), texture.ToPng());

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

    private static void Render(IReadOnlyList<Camera> cameras, Texture target, bool isCleared)
    {
        if (isCleared)
            target.Fill(CLEAR_COLOR);
        foreach (var camera in cameras)
        {
            var usual = camera.TargetTexture;
            camera.TargetTexture = target;
            camera.Render();
            camera.TargetTexture = usual;
        }
    }
}
