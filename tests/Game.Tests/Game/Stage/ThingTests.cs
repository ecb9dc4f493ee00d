using static Game.AssetsManager.AssetsSubCategories;

namespace Game;

public class ThingTests
{
    [Fact]
    public void Five_of_one_thing_and_twenty_five_in_all()
    {
        using var stage = new PlayStage();
        for (int number = 1; number <= 5; number++)
            for (int copy = 1; copy <= 6; copy++)
                Assert.Equal(copy <= 5, stage.Drop(Objects, number) != null);
        Assert.Null(stage.Drop(Hats, 1));
        Assert.Equal(25, stage.Things.TotalDraggablesCount);

        stage.Things.RemoveDraggableObjectAndUpdateCount(stage.Shown[7].Owner);
        Assert.NotNull(stage.Drop(Hats, 1));
        Assert.Null(stage.Drop(Objects, 2));
    }

    [Fact]
    public void Things_of_one_kind_lie_together_and_a_tap_sends_the_first_to_the_back()
    {
        using var stage = new PlayStage();
        stage.Drop(SubCharacters, 1);
        stage.Drop(Objects, 1);
        stage.Drop(SubCharacters, 1);
        Assert.Equal("-5 -25 -15", Depths());
        stage.Step();
        stage.Play("0+(0,0) 0-");
        Assert.Equal("-15 -5 -25", Depths());
        stage.Play("0+(0,0) 0>(12,0) 0>(5,0) 0-");
        Assert.Equal("-25 -15 -5", Depths());

        // scaled with a resting finger, as the mouse wheel does it
        stage.Play("0+(0,0) 1+(200,0) 1>(220,0) 1- 0-");
        Assert.Equal("-25 -15 -5", Depths());

        stage.Things.RemoveDraggableObjectAndUpdateCount(stage.Shown[0].Owner);
        Assert.Equal("-15 -5", Depths());

        string Depths() => string.Join(" ", stage.Shown.Select(thing => thing.Transform.LocalPosition.Z));
    }

    [Fact]
    public void Tapped_things_slide_out_side_by_side_one_after_the_other()
    {
        using var stage = new PlayStage();
        for (int i = 0; i < 7; i++)
        {
            var container = stage.Tap(Jewelry, 1 + i % 2);
            Assert.True(stage.Things.IsAnimating);
            stage.Run(0.3);
            stage.Tap(Jewelry, 3);
            stage.Run(0.3);
            Assert.False(stage.Things.IsAnimating || container.Exists());
        }
        Assert.Equal([-225f, -135f, -45f, 45f, 135f, 225f, -225f], stage.Shown.Select(thing => MathF.Round(thing.Transform.Position.X)));

        // what she drops doesn't wait for that
        stage.Tap(Jewelry, 3);
        Assert.NotNull(stage.Drop(Jewelry, 4));
        stage.Run(0.6);
        Assert.Equal(9, stage.Things.TotalDraggablesCount);

        // a friend stands, an object floats a little higher, a bubble is up where the heads are
        Assert.Equal([-150f, -50f, 150f], new[] { SubCharacters, Objects, TextBubbles }.Select(kind =>
        {
            stage.Tap(kind, 1);
            stage.Run(0.6);
            return MathF.Round(stage.Shown[^1].Transform.Position.Y);
        }));
    }

    [Fact]
    public void A_tray_that_is_emptied_meanwhile_takes_the_thing_along_and_goes_on_working()
    {
        using var stage = new PlayStage();
        stage.Tap(Hats, 1);
        stage.Run(0.2);
        stage.Tray.DestroyAllClones();
        stage.Run(0.6);
        Assert.False(stage.Things.IsAnimating);
        Assert.Empty(stage.Shown);

        // a popup covers the screen while the next one is on its way
        var container = stage.Tap(Hats, 1);
        stage.Run(0.2);
        stage.Tray.Owner.IsActive = false;
        stage.Run(1.0);
        stage.Tray.Owner.IsActive = true;
        stage.Run(0.6);
        Assert.Single(stage.Shown);

        // begun anew: what was still coming doesn't arrive, what is in the other hand stays there
        var held = new SceneObject("Held", stage.Tray.Owner);
        stage.Tray.Clone(held);
        container = stage.Tap(Hats, 2);
        stage.Run(0.2);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets);
        Assert.Single(stage.Shown);
        GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecyclePlacedAssets, this);
        stage.Run(0.6);
        Assert.Equal((0, 0, false, true), (stage.Shown.Count, stage.Things.TotalDraggablesCount, container.Exists(), held.Exists()));
        Assert.NotNull(stage.Drop(Hats, 2));
    }

    [Fact]
    public void What_is_moved_into_the_deletion_area_is_gone_but_nothing_gets_there_by_itself()
    {
        using var stage = new PlayStage();
        // let go just above the tray
        var friend = stage.Drop(SubCharacters, 1, 0f, -330f)!;
        stage.Step(2);
        Assert.True(Lowest() > -352f);

        // made much larger
        var middle = friend.Get<MeshCollider>()!.Bounds.Center;
        stage.Play($"0+({middle.X},{middle.Y}) 1+({middle.X + 60f},{middle.Y}) 1>({middle.X + 300f},{middle.Y}) . . .");
        Assert.True(Lowest() < -352f);
        stage.Play("1- 0- .");
        Assert.True(friend.Exists() && Lowest() > -352f);

        middle = friend.Get<MeshCollider>()!.Bounds.Center;
        stage.Play($"0+({middle.X},{middle.Y}) 0>({middle.X},{middle.Y - 40f})");
        Assert.False(friend.Exists());
        stage.Play(". 0-");
        Assert.Equal(0, stage.Things.TotalDraggablesCount);

        // back into the tray: it was not wanted
        stage.Drop(Hats, 1, 0f, -430f);
        stage.Step();
        Assert.Empty(stage.Shown);

        float Lowest() => friend!.Get<MeshCollider>()!.Bounds.Min.Y;
    }

    [Theory]
    [InlineData(454f)]
    [InlineData(398f)]
    [InlineData(342f)]
    public void A_small_thing_doesnt_stay_under_the_buttons(float y)
    {
        using var stage = new PlayStage();
        TouchStage.Thing("Restart", -326f, 342f, z: -50f).Add(new UIButton());
        TouchStage.Thing("Home", -326f, 454f, z: -50f).Add(new UIButton());
        var ring = stage.Drop(Jewelry, 1, -326f, y)!;
        Assert.True(ring.Get<MeshCollider>()!.Bounds.Center.X > -247f);
        var place = ring.Transform.Position;
        stage.Step();
        stage.Play($"0+({place.X},{place.Y}) 0>(0,0) 0-");
        Assert.Equal(0f, ring.Transform.Position.Y, 5f);
    }

    [Fact]
    public void A_small_thing_let_go_at_the_tray_lies_over_its_tabs()
    {
        using var stage = new PlayStage();
        var ring = stage.Drop(Jewelry, 1)!;
        stage.Step();
        stage.Play("0+(0,0) 0>(-230,-320) 0-");
        Assert.InRange(ring.Get<MeshCollider>()!.Bounds.Center.Y, -240f, -220f);
    }

    [Theory]
    [InlineData("0+(30,0) 0>(376,0) 0-", 346f, 0f, -1, 0)]
    [InlineData("0+(-30,0) 0>(-376,0) 0-", -346f, 0f, 1, 0)]
    [InlineData("0+(0,30) 0>(0,500) 0-", 0f, 470f, 0, -1)]
    [InlineData("0+(0,0) 0>(300,0) 0-", 300f, 0f, 0, 0)]
    // a short push between two frames, as slow machines see it
    [InlineData("0+(0,0) 0>(300,0) 0- 0+(300,0) 0>(240,0)/0-", 240f, 0f, 0, 0)]
    public void A_thing_let_go_at_an_edge_comes_back_by_a_quarter(string gesture, float x, float y, int sideways, int upwards)
    {
        using var stage = new PlayStage();
        var thing = stage.Drop(SubCharacters, 1)!;
        stage.Step();
        var quarter = thing.Get<MeshCollider>()!.Bounds.Size / 4f;
        stage.Play(gesture);
        var place = thing.Transform.Position;
        Assert.Equal((x + sideways * quarter.X, y + upwards * quarter.Y), (place.X, place.Y), (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.1f);
    }
}
