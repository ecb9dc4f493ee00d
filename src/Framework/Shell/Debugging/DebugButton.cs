namespace Framework;

/// <summary>A developer's button: grey, with plain words, in front of its screen.</summary>
public static class DebugButton
{
    private const float DEPTH = -0.5f;

    /// <param name="place">Pixels from the top left of the screen.</param>
    /// <returns>An object below the owner; switch it to show and hide the button.</returns>
    public static SceneObject Make(SceneObject owner, Rect place, string text, Action pressed)
    {
        var home = new SceneObject(text, owner) { Layer = Math.Max(0, Layers.Find("GUI")) };
        home.Add(Rectangle.At(0f, 0f, place.Width, place.Height));
        home.Add(new Canvas { Camera = CameraManager.Current?.GUICamera });
        home.Transform.Position = new(place.Center.X - Screen.Width / 2f, Screen.Height / 2f - place.Center.Y, owner.Transform.Position.Z + DEPTH);
        var ground = home.Add(new Image { Color = new(0.25f, 0.25f, 0.25f) });
        home.Add(new Button { TargetGraphic = ground, Navigation = new() { Mode = NavigationMode.None } }).Clicked += pressed;

        var words = new SceneObject("Text", home);
        words.Add(Rectangle.Fill(4f, 4f, 4f, 4f));
        words.Add(new Label { Text = text, IsHitTarget = false, FontData = new() { BestFit = true, MaxSize = 20 } });

        // a screen's own event system serves every canvas, and a younger one would put it to sleep
        if (EventSystem.Current is null)
            home.Add<EventSystem>();
        return home;
    }
}
