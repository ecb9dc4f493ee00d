using static Game.AssetsManager.AssetsSubCategories;

namespace Game;

public class WildPlayTests
{
    private static readonly AssetsManager.AssetsSubCategories[] s_Kinds = [Hats, Jewelry, Purses_Bags, SubCharacters, Objects, TextBubbles, AssetsManager.AssetsSubCategories.CharacterStickers];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_a_child_does_with_three_fingers_nothing_gets_stuck_or_lost(int seed)
    {
        using var stage = new PlayStage();
        var random = new Random(seed);
        var fingers = new WildFingers(random, oftenLetGo: 12, stage.Press, stage.Move, stage.Release);
        for (int step = 0; step < 1000; step++)
        {
            fingers.DoSomething(new(random.Next(-384, 384), random.Next(-512, 512)));
            if (random.Next(40) == 0)
                stage.Drop(s_Kinds[random.Next(s_Kinds.Length)], 1 + random.Next(2), random.Next(-500, 500), random.Next(-400, 600));
            else if (random.Next(40) == 0)
                stage.Tap(s_Kinds[random.Next(s_Kinds.Length)], 1 + random.Next(2));
            else if (random.Next(10) == 0)
                ScreenKeyboard.Type("あ");
            stage.Step(random.Next(3));
        }
        fingers.LetGo();
        stage.Run(1.0);

        Assert.Empty(stage.Errors);
        Assert.Equal(stage.Things.TotalDraggablesCount, stage.Shown.Count);
        Assert.InRange(stage.Shown.Count, 5, 25);
        Assert.False(stage.Things.IsAnimating);
        foreach (var thing in stage.Shown)
        {
            // each one lies where it can be seen and taken, and follows a finger
            var box = thing.Get<MeshCollider>()!.Bounds;
            Assert.True(box.Center is { X: > -325f and < 325f, Y: < 453f } && box.Min.Y > -353f, $"{thing.AssetNameWithIndex} lies at {box.Center}, {box.Size} in size.");
        }
    }
}
