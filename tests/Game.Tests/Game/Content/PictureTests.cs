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
}
