namespace Framework;

/// <summary>Takes pictures of what cameras see, and keeps pictures as files.</summary>
public static class ImageManager
{
    public static readonly Color CLEAR_COLOR = Color.Clear;

    /// <summary>The picture in <paramref name="destination"/>, or in a new texture; without a camera nothing is drawn.</summary>
    public static Texture? RenderToTexture(Camera? cameraToRender, int textureWidth, int textureHeight, Texture? destination = null,
        bool clearColourBuffer = true, bool respectAspect = false, string? renderTexturePath = null, TextureFormat format = TextureFormat.ARGB32)
        => RenderToTexture(cameraToRender is null ? [] : [cameraToRender], textureWidth, textureHeight, destination,
            clearColourBuffer, respectAspect, renderTexturePath, format);

    /// <summary>Each camera draws over those before it. In a destination of another size, the picture lies at the lower left.</summary>
    /// <param name="respectAspect">The cameras take the shape of the picture, and keep it.</param>
    /// <param name="renderTexturePath">Of a texture below "Textures/" that the cameras draw into, now and from now on.</param>
    /// <param name="format">Of a new texture; a destination keeps its own.</param>
    /// <param name="clearAssets">Lets go of unused resources afterwards, which takes longer than a frame.</param>
    public static Texture? RenderToTexture(IReadOnlyList<Camera> camerasToRender, int textureWidth, int textureHeight,
        Texture? destination = null, bool clearColourBuffer = true, bool respectAspect = false, string? renderTexturePath = null,
        TextureFormat format = TextureFormat.ARGB32, bool clearAssets = false)
    {
        if (camerasToRender.Count == 0)
            return destination;

        bool isNew = destination is null;
        destination ??= new Texture(textureWidth, textureHeight);
        var named = renderTexturePath is null ? null : Resources.Load<Texture>("Textures/" + renderTexturePath);
        var target = named ?? (destination.Size == new Vector2(textureWidth, textureHeight) ? destination : new Texture(textureWidth, textureHeight));
        if (clearColourBuffer)
            target.Fill(CLEAR_COLOR);
        foreach (var camera in camerasToRender)
        {
            if (respectAspect)
                camera.Aspect = (float)textureWidth / textureHeight;
            var usual = camera.TargetTexture;
            camera.TargetTexture = target;
            camera.Render();
            camera.TargetTexture = named ?? usual;
        }
        if (target != destination)
        {
            destination.CopyFrom(target, 0, 0, textureWidth, textureHeight);
            if (named is null)
                target.DestroyNow();
        }
        if (isNew)
            destination.ReduceTo(format);
        if (clearAssets)
            Resources.UnloadUnused();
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
}
