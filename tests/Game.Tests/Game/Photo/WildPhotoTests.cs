namespace Game;

public sealed class WildPhotoTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whatever_three_fingers_and_a_loose_plug_do_the_light_tells_the_truth_and_she_can_go_on(int seed)
    {
        using var game = new TestGame();
        var webcams = new TestWebcams("front", "back");
        game.GoToPhotoFun();
        var random = new Random(seed);
        var fingers = new WildFingers(random, oftenLetGo: 4, game.Press, game.Move, game.Release);

        // where the buttons of both faces, the album's cross and a dialog's answer are
        Vector2[] places = [new(0f, -410f), new(-222f, -410f), new(222f, -435f), new(322f, 386f), new(0f, -170f), new(152f, -380f), new(-330f, -436f)];
        for (int step = 0; step < 400; step++)
        {
            if (random.Next(3) == 0)
                fingers.DoSomething(places[random.Next(places.Length)]);
            else
            {
                fingers.LetGo();
                var place = places[random.Next(places.Length)];
                game.Tap(place.X, place.Y);
            }
            if (random.Next(20) == 0)
                webcams.Plug([.. new[] { "front", "back" }.Where(_ => random.Next(3) > 0)]);
            game.Step(1 + random.Next(14));
            if (webcams.Lit != "")
                Assert.Equal(("PHOTO_FUN", true, false), (CurrentView, game.Has("PhotoCamera"), webcams.Lit.Contains(' ')));
        }
        fingers.LetGo();
        webcams.Plug("front");
        for (game.Run(3.0); CurrentView != "PHOTO_FUN"; game.Run(1.0))
            GenericFunctions.TriggerCloseFlowAction();

        if (game.Has("Shutter"))
            game.TapAndWait("Shutter");
        if (AssetsSelector.Instance.IsClosed)
            game.TapAndWait("Back");
        game.OpenAlbum();
        game.Pick();
        game.PutOnAHat();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_camera_rests_while_the_hub_covers_its_picture()
    {
        using var stage = new HubButtonStage();
        stage.Start();
        var webcams = new TestWebcams("front");
        stage.GoTo("GO_TO_PHOTO_FUN");
        Assert.Equal("front", webcams.Lit);
        stage.Game.Tap("HubButtonFace");
        stage.Game.RunOnlineUntil(() => stage.Game.Has("CloseHub"));
        stage.Game.Run(2.0);
        Assert.Equal("", webcams.Lit);
        stage.Game.Tap("CloseHub");
        stage.Game.Run(2.0);
        Assert.Equal("front", webcams.Lit);
    }
}
