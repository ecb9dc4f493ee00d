namespace Game;

internal static class SettingsTaps
{
    /// <summary>From the main menu, through the gate.</summary>
    public static void OpenSettings(this TestGame game)
    {
        game.Tap("Settings");
        game.Run(0.5);
        game.PassGate();
        Assert.Equal("SETTINGS", CurrentView);
    }

    /// <summary>Scrolls to the row, and taps its button or switch.</summary>
    public static void TapRow(this TestGame game, string name)
    {
        var control = SceneObject.Find(name)?.GetInChildren<Control>() ?? throw new InvalidOperationException($"There is no row '{name}' to tap.");
        control.GetInParents<ScrollView>()!.Reveal(control.Rectangle);
        game.Run(0.8);
        game.Tap(control.Transform.Position.X, control.Transform.Position.Y);
        game.Run(0.5);
    }
}
