namespace Game;

/// <summary>A page of pictures, three side by side, with the album on its ribbon. The fourth row looks in at the bottom: there is more.</summary>
public sealed class PhotoAlbumScene : ISceneLayout
{
    private const float PITCH = 204f;
    private const float VIEW_HEIGHT = 720f;

    public void Build()
    {
        var view = new PhotoAlbumView();
        var box = KitParts.MakeKitScreen(view).AddArea("Box", Rectangle.At(0f, -28f, 724f, 860f));
        box.AddImage("Kit/panel", Rectangle.Fill());

        var page = box.AddHitArea("Page", Rectangle.At(-12f, -24f, AlbumGrid.COLUMNS * PITCH, VIEW_HEIGHT)).Owner;
        page.Add<KUIRectMask2D>();
        var content = page.AddArea("Pictures", new() { Pivot = new(0.5f, 1f), AnchorMin = new(0.5f, 1f), AnchorMax = new(0.5f, 1f), Size = new(AlbumGrid.COLUMNS * PITCH, 0f) });
        var list = page.Add(new KUIScrollRect { Content = content.Get<Rectangle>() });
        box.AddScrollBar(list, Rectangle.At(312f, -24f, 20f, VIEW_HEIGHT - 16f));
        int tiles = ((int)MathF.Ceiling(VIEW_HEIGHT / PITCH) + 1) * AlbumGrid.COLUMNS;
        view.m_Grid = page.Add(new AlbumGrid { m_View = list, m_Pitch = PITCH, m_Tiles = [.. Enumerable.Range(0, tiles).Select(number => AddTile(content, number))] });

        box.AddImage("Kit/ribbon", Rectangle.At(0f, 420f, 380f, 110f));
        box.AddImage("Kit/picture-album", Rectangle.At(0f, 428f, 130f, 130f));
        view.m_CloseButton = box.AddKitButton("Close", "Buttons/close", Rectangle.At(322f, 414f, 104f, 104f));
        box.Add<PopIn>();
        view.Owner.ShowOnInterface();
    }

    private static AlbumTile AddTile(SceneObject content, int number)
    {
        var button = content.AddKitButton($"Tile{number}", "Photo/tile", new() { AnchorMin = new(0.5f, 1f), AnchorMax = new(0.5f, 1f), Size = new(196f, 200f) });
        button.Navigation = new() { Mode = NavigationMode.None };
        button.Owner.IsActive = false;
        var face = button.Get<KitButtonFace>()!.m_Content!.Owner;
        return button.Owner.Add(new AlbumTile { m_Image = face.AddArea("Thumbnail", Rectangle.At(0f, 6f, 172f, 164f)).Add(new KUIImage { IsHitTarget = false }) });
    }
}
