/*
 * Checks how things that must be earned behave in the menu and what their overlay draws on the
 * picture. The first test pulls at a thing on a MenuStage, while the others hang a
 * ScrollItemOverlay into a scene, let it take a step and look at the children it made or at the
 * lines it caused. Positions are measured against a picture of 100 by 100 at the origin, whose
 * edges lie at 50 and -50.
 */
namespace Game;

public class RewardTests
{
    [Fact]
    public void What_is_not_earned_yet_can_be_touched_but_not_taken()
    {
        using var stage = new MenuStage(12);
        new SceneObject("Assets").Add(new ScrollItemAssetManager());
        var thing = stage.Menu.ScrollData!.ComponentList[2].m_ToBeDisplayed!;
        thing.Name = "E03_Item";
        var reward = thing.Add(new SpecialItemReward { m_SpecialItemName = ScrollItemOverlay.RewardUnlockItems.mirelleButterfly });
        stage.Play("0+(0,0) 0>(0,40) 0>(0,200) 0-");
        Assert.Equal("touch E03, cancel E03", stage.Events);

        // The reward is changed on the living component and the same pull is played again, so the
        // menu must look at its present value and not at one remembered from the first pull.
        reward.m_SpecialItemName = ScrollItemOverlay.RewardUnlockItems.none;
        stage.Play("0+(0,0) 0>(0,40) 0>(0,200) 0-");
        Assert.EndsWith("drop E03", stage.Events);
    }

    /// <summary>
    /// The type NONE doesn't mean that nothing is shown: a reward that must be earned then gets the
    /// lock, and only the reward none leaves the overlay empty.
    /// </summary>
    [Theory]
    [InlineData(ScrollItemOverlay.RewardUnlockItems.none, ScrollItemOverlay.OverlayType.NONE, null)]
    [InlineData(ScrollItemOverlay.RewardUnlockItems.mirelleHoody, ScrollItemOverlay.OverlayType.NONE, "LockOverlay(Clone)")]
    [InlineData(ScrollItemOverlay.RewardUnlockItems.mirelleButterfly, ScrollItemOverlay.OverlayType.STAR, "StarOverlay(Clone)")]
    public void A_lock_or_a_star_sits_on_the_corner_of_what_must_be_earned(ScrollItemOverlay.RewardUnlockItems reward, ScrollItemOverlay.OverlayType type, string? shown)
    {
        using var game = new TestGame();
        var picture = new SceneObject("Picture");
        picture.Add(new SpriteRenderer { Sprite = new Sprite(new Texture(100, 100)) });
        var overlay = new SceneObject("Overlay", picture).Add(new ScrollItemOverlay { rewardItems = reward, m_SpecialOverlayType = type });
        game.Step();
        overlay.UpdateOverlay();
        Assert.Equal(shown == null ? 0 : 1, overlay.Transform.ChildCount);
        if (shown == null)
            return;
        Assert.Equal(shown, overlay.Transform.GetChild(0).Owner.Name);
        var bounds = overlay.GetInChildren<Renderer>()!.Bounds;
        // The point measured is the middle of the overlay's right edge, which must lie within 1 of
        // the picture's lower right corner, at a depth of -5.
        Assert.InRange(Vector3.Distance(new(50f, -50f, -5f), bounds.Center with { X = bounds.Max.X }), 0f, 1f);
    }

    [Fact]
    public void A_bar_under_the_picture_fills_from_the_left()
    {
        using var game = new TestGame();
        var picture = new SceneObject("Picture");
        picture.Add(new SpriteRenderer { Sprite = new Sprite(new Texture(100, 100)) });
        var overlay = new SceneObject("Overlay", picture).Add(new ScrollItemOverlay());
        game.Step();
        overlay.ShowProgressBar();
        game.Step();

        var bar = overlay.GetInChildren<ProgressBar>()!;
        var frame = bar.m_ProgressRenderer!.Bounds;
        Assert.Equal(overlay, bar.ScrollItemOverlay);
        Assert.Equal(new(0f, -50f), new Vector2(frame.Center.X, frame.Max.Y));
        // Shares outside 0 to 1 are clamped: -0.2 gives an empty bar and 1.5 a full one. The left
        // edge must stay on that of the frame even at width 0, so the filling may not shrink
        // towards its centre.
        foreach (var (percentage, filled) in new[] { (-0.2f, 0f), (0.5f, 0.5f), (1.5f, 1f) })
        {
            bar.UpdatePercentage(percentage);
            var filling = bar.m_Bar!.GetInChildren<Renderer>()!.Bounds;
            Assert.Equal(frame.Min.X, filling.Min.X, 0.01f);
            Assert.Equal(frame.Size.X * filled, filling.Size.X, 0.01f);
        }
    }

    [Fact]
    public void A_lock_without_a_template_is_only_missed()
    {
        using var stage = new TouchStage();
        new SceneObject("Overlay").Add(new ScrollItemOverlay { rewardItems = ScrollItemOverlay.RewardUnlockItems.mirelleHoody });
        stage.Step();
        Assert.Contains(stage.Lines, line => line.Contains("LockOverlay"));
    }
}
