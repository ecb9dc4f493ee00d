using SkiaSharp;

namespace Game;

/// <summary>What tests of the photo screen do again and again.</summary>
internal static class PhotoGame
{
    public static void GoToPhotoFun(this TestGame game)
    {
        game.RunUntil(() => CurrentView == "LANDING_PAGE" && !FlowManager.Instance.IsBusy);
        FlowManager.Instance.TriggerAction("GO_TO_PHOTO_FUN");
        game.RunUntil(() => !FlowManager.Instance.IsBusy);
        game.Run(0.2);
    }

    /// <summary>In the game's own time, which no other thread has a say in.</summary>
    public static void RunUntil(this TestGame game, Func<bool> condition)
    {
        for (int frames = 0; frames < 1000 && !condition(); frames++)
            game.Step();
        Assert.True(condition());
    }

    /// <summary>From either face of the screen, until the first pictures are seen.</summary>
    public static void OpenAlbum(this TestGame game)
    {
        if (!game.Has("Album") && !SceneObject.FindFirst<RecaptureMenu>()!.IsOpened)
            game.TapAndWait("camera");
        game.TapAndWait(game.Has("Album") ? "Album" : "RecaptureAlbum");
        game.WaitUntil(() => SceneObject.FindAll<AlbumTile>() is [_, ..] tiles && tiles.TrueForAll(tile => tile.m_Image!.Sprite is not null));
    }

    public static void Pick(this TestGame game, int tile = 0)
    {
        game.Tap($"Tile{tile}");
        game.WaitUntil(() => CurrentView != "PHOTO_ALBUM");
        game.Run(1.0);
    }

    public static void TapAndWait(this TestGame game, string name)
    {
        game.Tap(name);
        game.Run(0.6);
    }

    public static void PutOnAHat(this TestGame game)
    {
        game.TapAndWait("accessories");
        game.Tap(-200f, -436f);
        game.Run(1.5);
        game.TapAndWait("Back");
        Assert.Equal(1, SceneObject.FindFirst<DraggableObjectsManager>()!.TotalDraggablesCount);
    }

    /// <summary>The picture as it has come into the album.</summary>
    public static Texture Save(this TestGame game)
    {
        game.Tap("Save");
        game.StepUntil(() => CurrentView == "DIALOG_PROMPT");
        return Texture.FromEncoded(File.ReadAllBytes(Assert.Single(Directory.GetFiles(Path.Combine(Folders.Album, "Sharing")))))!;
    }

    /// <summary>Four quarters, row by row from the top: red, green, blue, white.</summary>
    public static byte[] Quarters(SKEncodedImageFormat format, int width = 120, int height = 80, int quality = 95)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        foreach (var (index, color) in new[] { SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.White }.Index())
        {
            using var paint = new SKPaint { Color = color };
            surface.Canvas.DrawRect(index % 2 * width / 2f, index / 2 * height / 2f, width / 2f, height / 2f, paint);
        }
        using var image = surface.Snapshot();
        using var file = image.Encode(format, quality);
        return file.ToArray();
    }

    /// <summary>Among the player's pictures.</summary>
    public static string Put(string name, byte[] content, int hoursOld = 0)
    {
        string path = Path.Combine(Folders.Pictures, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
        File.SetLastWriteTimeUtc(path, new DateTime(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddHours(-hoursOld));
        return path;
    }

    /// <summary>As a number 0xRRGGBB of pure colours; a place is a part of width and height, from the top left.</summary>
    public static uint PureAt(this Texture picture, float across, float down)
    {
        var pixel = picture.GetPixel((int)(across * picture.Width), picture.Height - 1 - (int)(down * picture.Height));
        return (pixel.R > 0.5f ? 0xFF0000u : 0u) | (pixel.G > 0.5f ? 0xFF00u : 0u) | (pixel.B > 0.5f ? 0xFFu : 0u);
    }
}
