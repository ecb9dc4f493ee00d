namespace Game;

public class GrabTests
{
    [Fact]
    public void The_grabbed_point_stays_under_the_finger_while_a_thing_grows_and_turns()
    {
        using var stage = new TouchStage();
        var thing = TouchStage.Thing("Thing", 0f, 0f).Add(new MirelleTransformableController());
        var other = TouchStage.Thing("Other", 300f, 0f).Add(new MirelleTransformableController());
        stage.Step();
        stage.Play("0+(-40,0) 1+(60,0) 1>(160,0) .");
        Assert.Equal((40f, 0f, 2f), At(thing));
        // half as far, and a quarter of a turn; meanwhile nothing else is held
        stage.Play("1>(-40,100) . 2+(300,0) 2>(300,90) 2- .");
        Assert.Equal((-40f, 40f, 1f), At(thing));
        Assert.Equal((300f, 0f, 1f), At(other));
        stage.Play("1- 0>(0,0) . 0- 0+(300,0) 0>(310,5) . 0-");
        Assert.Equal((0f, 40f, 1f), At(thing));
        Assert.Equal((310f, 5f, 1f), At(other));

        static (float, float, float) At(Component thing)
            => (MathF.Round(thing.Transform.Position.X, 2), MathF.Round(thing.Transform.Position.Y, 2), MathF.Round(thing.Transform.LossyScale.X, 2));
    }
}
