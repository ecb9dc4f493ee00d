/*
 * Plays finger and mouse gestures to objects that carry a TransformableController and checks the
 * place, scale and turn that result. Each test owns a TouchStage, adds its things and steps one
 * frame before the first touch. Most gestures go in as text through Play, while the mouse test
 * drives Touches.Mouse and steps the frames itself. Near compares X and Y only, with a tolerance
 * of 0.1, so depth is not tested.
 */
namespace Game;

public class TransformableTests
{
    [Fact]
    public void Two_fingers_move_scale_and_turn_a_thing_and_go_on_without_a_jump()
    {
        using var stage = new TouchStage();
        var thing = TouchStage.Thing("Sticker", 0f, 0f).Add(new TransformableController());
        stage.Step();

        // The finger grabs the thing 10 units off its centre and moves 50 to the right. The thing
        // ends at 50 and not at 60, so it keeps its distance from the finger instead of jumping
        // under it.
        stage.Play("0+(10,10) 0>(60,10)");
        Near(new(50f, 0f), thing);

        // the second finger may land anywhere; three times the distance reaches the upper bound
        stage.Play("1+(160,10) 1>(360,10)");
        // The fingers were 100 apart (60 to 160) and are now 300 apart (60 to 360), which gives
        // the raw ratio 3, while the ratio in use stops at 2.
        Assert.Equal((3f, 2f), (thing.UnclampedScaleRatio, thing.CurrentScaleRatio));
        Assert.Equal(2f, thing.Transform.LocalScale.X, 3);
        // The second finger is now straight above the first, still 300 away, so only the direction
        // changes: from right to up, 90 degrees.
        stage.Play("1>(60,310) .");
        Assert.Equal(90f, thing.Transform.LocalEulerAngles.Z, 2);

        // The new touch lands 100 above the first finger and closes in to 50. Half of the bounded
        // scale 2 is 1; going on from the raw 3 would give 1.5. The direction stays the same, and
        // so does the angle.
        stage.Play("1- 1+(60,110) . 1>(60,60) .");
        Assert.Equal(90f, thing.Transform.LocalEulerAngles.Z, 2);
        Assert.Equal(1f, thing.CurrentScaleRatio, 3);
        stage.Play("0- 1-");
        Assert.False(thing.IsTryingToScale);

        // let go in full swing, it goes along to the end
        stage.Play("0+(50,0) 0>(300,200)/0-");
        Near(new(300f, 200f), thing);
        // The last move comes together with the lift, so the thing must reach 150 and not stay at
        // 200, the place before it.
        stage.Play("0+(300,200) 0>(200,200) 0>(150,200)/0-");
        Near(new(150f, 200f), thing);
    }

    [Theory]
    [InlineData(1f, 0f, 18)]
    [InlineData(0f, 1f, 18)]
    [InlineData(0.5f, 0.5f, 18)]
    [InlineData(1f, 0f, 3)]
    [InlineData(0.25f, 0.75f, 3)]
    public void A_thing_turns_and_grows_with_every_step_of_either_finger(float partOfFirst, float partOfSecond, int steps)
    {
        using var stage = new TouchStage();
        var plain = TouchStage.Thing("Sticker", -200f, 0f).Add(new TransformableController());
        var mirelle = TouchStage.Thing("Friend", 200f, 0f).Add(new MirelleTransformableController());
        stage.Step();
        // Both controllers take their turn on one stage, 400 units apart, so the fingers of one
        // round do not touch the other thing.
        foreach (var thing in new TransformableController[] { plain, mirelle })
        {
            // The first finger lands on the centre, the second 100 to the right, which is 50
            // outside the box of its thing.
            var (first, second) = (thing.Transform.Position.AsVector2(), thing.Transform.Position.AsVector2() + new Vector2(100f, 0f));
            stage.Play(FormattableString.Invariant($"0+({first.X},{first.Y}) 1+({second.X},{second.Y})"));
            for (int i = 1; i <= steps; i++)
            {
                float part = i / (float)steps;
                // Over all steps the line between the fingers turns by 270 degrees and grows from
                // 100 to 150.
                var (sin, cos) = MathF.SinCos(part * 1.5f * MathF.PI);
                // What must be added to the first distance (100, 0) to reach the wanted one. The
                // two parts sum to 1, so b - a is right however the fingers share the way. With 3
                // steps, the first has a quarter turn and length 116.7, so the change is about
                // (-100, 116.7).
                var change = new Vector2(cos, sin) * 100f * (1f + part / 2f) - new Vector2(100f, 0f);
                var (a, b) = (first - change * partOfFirst, second + change * partOfSecond);
                stage.Play(FormattableString.Invariant($"0>({a.X},{a.Y})/1>({b.X},{b.Y})"));
                // The remainder folds the difference into -180 to 180, so that angles a full turn
                // apart, such as -90 and 270, count as equal.
                Assert.Equal(0f, MathF.IEEERemainder(thing.Transform.LocalEulerAngles.Z - part * 270f, 360f), 0.1f);
                Assert.Equal(1f + part / 2f, thing.Transform.LocalScale.X, 0.01f);
                Near(a, thing);
            }
            stage.Play("1- 0-");
        }
    }

    [Fact]
    public void A_mouse_alone_moves_scales_and_turns_a_thing()
    {
        using var stage = new TouchStage();
        var thing = TouchStage.Thing("Sticker", 0f, 0f).Add(new TransformableController());
        stage.Step();

        // The mouse has other coordinates than the gestures: its press at (384, 512) hits the
        // thing at the world's origin. From there to this place it goes 50 to the right.
        var (mouse, place) = (Touches.Mouse, new Vector2(434f, 512f));
        mouse.Press(new(384f, 512f));
        stage.Step();
        mouse.Move(place, default);
        stage.Step();
        mouse.Resize(3f);
        stage.Step(40);
        // 1.331 is 1.1 to the third power, which fits a factor of 1.1 for each of the three steps
        // given to Resize.
        Assert.Equal(1.331f, thing.Transform.LocalScale.X, 0.01f);

        Assert.True(mouse.BeginTurn());
        stage.Step();
        // The place stays the same and only the second argument changes, so the thing turns
        // without moving. Here -180 makes 90 degrees.
        mouse.Move(place, new(-180f, 0f));
        stage.Step(40);
        mouse.EndTurn();
        Assert.Equal(90f, thing.Transform.LocalEulerAngles.Z, 0.5f);
        Assert.Equal(1.331f, thing.Transform.LocalScale.X, 0.01f);

        mouse.Release(place);
        stage.Step(2);
        Near(new(50f, 0f), thing);
        Assert.False(thing.IsUsingTwoFingers);
    }

    [Fact]
    public void Only_one_thing_is_held_at_a_time_and_a_destroyed_one_frees_the_hand()
    {
        using var stage = new TouchStage();
        var first = TouchStage.Thing("First", -150f, 0f).Add(new TransformableController());
        var second = TouchStage.Thing("Second", 150f, 0f).Add(new TransformableController());
        stage.Step();
        // Finger 0 holds the first thing and stays down, so the second does not follow finger 1.
        stage.Play("0+(-150,0) 1+(150,0) 1>(150,90) 1-");
        Near(new(150f, 0f), second);

        // The thing goes while finger 0 still holds it. If the hold outlived it, finger 2 could
        // not move the second thing below.
        first.Owner.Destroy();
        stage.Step();
        stage.Play("2+(150,0) 2>(150,50) 2-");
        Near(new(150f, 50f), second);
    }

    [Fact]
    public void A_finger_that_lifted_while_the_screen_was_covered_is_no_second_finger()
    {
        using var stage = new TouchStage();
        var thing = TouchStage.Thing("Sticker", 0f, 0f).Add(new TransformableController());
        stage.Step();
        var pool = SceneObject.Find("FingerController")!;

        stage.Play("1+(300,0)");
        // Finger 1 lifts while this object is inactive, and the object must not count that finger
        // as down once it is active again.
        pool.IsActive = false;
        stage.Play("1- .");
        pool.IsActive = true;

        stage.Play("0+(0,0) 0>(0,200) . 0-");
        Near(new(0f, 200f), thing);
        // With finger 1 still counted at (300, 0), the way of finger 0 up to (0, 200) would have
        // changed both scale and angle.
        Assert.Equal((false, 1f, 0f), (thing.HasUsedSecondFinger, thing.CurrentScaleRatio, thing.Transform.LocalEulerAngles.Z));
    }

    private static void Near(Vector2 expected, TransformableController thing)
        => Assert.True(Vector2.Distance(expected, new(thing.Transform.Position.X, thing.Transform.Position.Y)) < 0.1f, $"{thing.Name} is at {thing.Transform.Position}");
}
