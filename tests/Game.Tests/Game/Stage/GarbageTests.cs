using static Game.AssetsManager;

namespace Game;

public class GarbageTests
{
    [Fact]
    public void Fingers_on_a_thing_or_a_button_make_none()
    {
        using var stage = new PlayStage();
        stage.Drop(AssetsSubCategories.Objects, 1);
        TouchStage.Thing("Button", -300f, 0f).Add(new UIButton());
        stage.Step(2);
        // code that isn't optimised boxes some values in every frame
        long atRest = Garbage.Of(() => stage.Step());
        int way = 0;

        stage.Press(0, Vector2.Zero);
        stage.Step();
        Assert.True(TransformableController.IsAnyHeld);
        long moved = Garbage.Of(() => Move(0, 0f));
        stage.Press(1, new(200f, 100f));
        stage.Step();
        long turned = Garbage.Of(() => Move(1, 200f));
        stage.Release(0);
        stage.Release(1);
        stage.Step(2);
        stage.Press(0, new(-300f, 0f));
        stage.Step();
        long pressed = Garbage.Of(() => Move(0, -300f));
        Assert.All([moved, turned, pressed], garbage => Assert.InRange(garbage, 0, atRest));

        void Move(int finger, float x)
        {
            stage.Move(finger, new(x, ++way % 40));
            stage.Step();
        }
    }
}
