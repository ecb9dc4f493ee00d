using static Game.AssetsManager;

namespace Game;

public class PictureTests
{
    [Fact]
    public void A_thing_is_touched_by_the_shape_of_its_drawing()
    {
        using var game = new TestGame();

        var ball = Resources.Load<Sprite>("Prefabs/Res/SummerFunPack/EnvironmentalElements/Objects/Res_SummerFunPack_EnvironmentalElements_Objects_06")!;

        var (left, right) = (ball.Outline.Min(p => p.X), ball.Outline.Max(p => p.X));
        Assert.InRange(right - left, ball.Area.Width - 4, ball.Area.Width + 8);
        Assert.InRange(left + right, -4, 4);
        var highest = ball.Outline.MaxBy(p => p.Y); // round: its top is in the middle, above the pivot
        Assert.InRange(highest.X, left / 2, right / 2);
        Assert.InRange(highest.Y, ball.Area.Height / 2 - 4, ball.Area.Height / 2 + 8);
    }

    // frames and backgrounds end where the screen does
    [Fact]
    public void Nothing_is_cut_by_the_edge_of_its_drawing()
    {
        using var game = new TestGame();
        Assert.Empty(from item in ItemCatalogue.Instance.Items
                     where item.SubCategory is not (AssetsSubCategories.Frames or AssetsSubCategories.Backgrounds) && IsCut(Resources.Load<Sprite>(item.ArtworkPath)!)
                     select item.Name);
    }

    [Fact]
    public void Socks_are_seen_above_boots_and_never_beside_them()
    {
        const int edge = 4;
        using var game = new TestGame();
        var items = ItemCatalogue.Instance.Items;
        var socks = items.Where(item => item.SubCategory == AssetsSubCategories.Legs).Select(item => (item.Name, Rows: LeftLeg(item))).ToList();
        var boots = items.Where(item => item.SubCategory == AssetsSubCategories.Shoes).Select(item => (item.Name, Rows: LeftLeg(item)))
            .Where(shoe => shoe.Rows.Skip(edge).All(row => row.IsClosed)).ToList();
        Assert.True(boots.Count > 10);
        Assert.Empty(from boot in boots
                     from sock in socks
                     let hidden = boot.Rows.Skip(edge).Join(sock.Rows, row => row.Y, row => row.Y, (outer, inner) => Math.Max(outer.Left - inner.Left, inner.Right - outer.Right))
                     where hidden.Any(overhang => overhang > 0.5f)
                     select $"{sock.Name} beside {boot.Name}");
    }

    private static bool IsCut(Sprite picture)
    {
        var (area, free) = (picture.Area, picture.FullSize - picture.Offset - picture.Area.Size);
        return (picture.Offset.X == 0f && Shows(0f, 0f, 1f, area.Height)) || (free.X == 0f && Shows(area.Width - 1f, 0f, 1f, area.Height))
            || (picture.Offset.Y == 0f && Shows(0f, 0f, area.Width, 1f)) || (free.Y == 0f && Shows(0f, area.Height - 1f, area.Width, 1f));

        bool Shows(float x, float y, float width, float height)
            => picture.Texture.GetPixels((int)(area.X + x), (int)(area.Y + y), (int)width, (int)height).Any(pixel => pixel.A > 0.5f);
    }

    // from the top, in units of the doll
    private static List<(int Y, float Left, float Right, bool IsClosed)> LeftLeg(CatalogueItem item)
    {
        var picture = Resources.Load<Sprite>(item.ArtworkPath)!;
        var (area, density, middle) = (picture.Area, picture.PixelsPerUnit, picture.FullSize * picture.Pivot - picture.Offset);
        int width = (int)middle.X;
        var rows = new List<(int, float, float, bool)>();
        for (int y = (int)(area.Height / density) - 1; y >= 0; y--)
        {
            var row = picture.Texture.GetPixels((int)area.X, (int)(area.Y + y * density), width, 1);
            int left = Array.FindIndex(row, pixel => pixel.A > 0.5f), right = Array.FindLastIndex(row, pixel => pixel.A > 0.5f);
            if (left >= 0)
                rows.Add(((int)MathF.Round(y - middle.Y / density), (left - middle.X) / density, (right - middle.X) / density, row[left..right].All(pixel => pixel.A > 0.5f)));
        }
        return rows;
    }
}
