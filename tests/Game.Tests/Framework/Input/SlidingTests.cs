namespace Game;

public class SlidingTests
{
    [Fact]
    public void A_menu_turns_round_while_closing_and_a_slide_waits_while_it_is_covered()
    {
        using var stage = new TouchStage();
        var cover = new SceneObject("Cover");
        var menu = new SceneObject("Menu", cover).Add(new UIMenu { closedPosition = new(-100f, 0f, 0f), animationTime = 0.5f });
        menu.Open();
        Assert.True(menu.IsOpened);

        menu.Close();
        stage.Step(16);
        cover.IsActive = false;
        float covered = menu.Transform.LocalPosition.X;
        stage.Step(40);
        Assert.Equal((covered, true), (menu.Transform.LocalPosition.X, menu.IsClosing));

        cover.IsActive = true;
        menu.Open();
        stage.Step(40);
        Assert.Equal((0f, true), (menu.Transform.LocalPosition.X, menu.IsOpened));

        menu.Close();
        stage.Step(40);
        Assert.Equal((-100f, true), (menu.Transform.LocalPosition.X, menu.IsClosed));
    }

    [Fact]
    public void A_panel_tells_of_each_arrival()
    {
        using var stage = new TouchStage();
        var panel = new SceneObject("Panel").Add(new UIPanel { m_HiddenPositionDiff = new(0f, -50f, 0f), m_HideOnStart = true });
        var arrivals = new List<bool>();
        panel.PanelAnimationComplete = arrivals.Add;
        stage.Step();
        Assert.Equal((-50f, true), (panel.Transform.LocalPosition.Y, panel.IsHidden));
        panel.Show();
        panel.Hide();
        stage.Step(40);
        Assert.Equal([true, true], arrivals);
        panel.Show();
        stage.Step(40);
        Assert.Equal((0f, false), (panel.Transform.LocalPosition.Y, arrivals[^1]));
    }

    [Fact]
    public void A_full_screen_area_tells_taps_from_drags()
    {
        using var stage = new TouchStage();
        var area = TouchStage.Thing("Area", 0f, 0f, 0f, 2000f).Add(new FullScreenTouchArea());
        var ear = new Ear();
        GameMessaging.Instance.AddHandler(ear, GameMessageIds.Msg_ScreenAreaTouched);
        stage.Play("0+(0,0) 0-");
        area.SetActive(true);
        stage.Play("0+(0,0) 0>(5,0) 0- 0+(0,0) 0>(30,0) 0- 0+(0,0) 0>(30,0) 0>(3,0) 0-");
        Assert.Equal(2, ear.Heard);
        stage.Play("0+(0,0) 0>(85,0)/0- 0+(0,0) 0>(95,0)/0-");
        Assert.Equal(3, ear.Heard);
    }

    private sealed class Ear : IMessageHandler
    {
        public int Heard;

        public void HandleMessage(int msg, object? param) => Heard++;
    }
}
