namespace Game;

public class SliderTests
{
    [Theory]
    [InlineData("0+(100,0) 0>(0,0) 0>(-95,0) 0-", -95f, true)]
    [InlineData("0+(100,0) 0>(-300,0) 0-", -100f, true)]
    [InlineData("0+(100,0) 0>(-80,0) 0-", 100f, false)]
    [InlineData("0+(100,0) 0>(300,0) 0-", 100f, false)]
    [InlineData("0+(100,0) 0>(-100,140) 0-", -100f, true)]
    [InlineData("0+(100,0) 0>(-100,160) 0>(-100,0) 0-", 100f, false)]
    [InlineData("0+(100,0) 0>(-100,140)/0-", -100f, true)]
    [InlineData("0+(100,0) 0>(-100,160)/0-", 100f, false)]
    public void The_knob_stays_at_the_end_and_glides_back_from_anywhere_else(string gesture, float x, bool isUnlocked)
    {
        using var stage = new TouchStage();
        var slider = TouchStage.Thing("Knob", 100f, 0f).Add(new MirelleLanveyDressUpSlider
        {
            m_StartBound = new SceneObject("Start") { Transform = { Position = new(100f, 0f, 0f) } }.Transform,
            m_EndBound = new SceneObject("End") { Transform = { Position = new(-100f, 0f, 0f) } }.Transform,
        });
        stage.Step();
        stage.Play(gesture);
        stage.Step(20);
        Assert.Equal((x, 0f, isUnlocked), (slider.Transform.Position.X, slider.Transform.Position.Y, slider.IsUnlocked));

        // what is open stays so
        stage.Play("0+(-95,0) 0>(50,0) 0-");
        Assert.Equal(isUnlocked ? x : 100f, slider.Transform.Position.X);
    }
}
