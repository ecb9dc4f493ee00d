namespace Game;

/// <summary>What the game's own screens report.</summary>
public static class Telemetry
{
    public static void MainMenuPlay_Tapped() => KorvoTelemetry.LogEvent("Play.Tapped", null);

    public static void MainMenuPlay_Tapped_Paid() => KorvoTelemetry.LogEvent("Play.Tapped.Paid", null);

    public static void MainMenuPhoto_Tapped() => KorvoTelemetry.LogEvent("Photo.Tapped", null);

    public static void MainMenuPhoto_Tapped_Paid() => KorvoTelemetry.LogEvent("Photo.Tapped.Paid", null);

    public static void MainMenuSession_User_Type(string type) => KorvoTelemetry.LogEvent("Session.User.Type", new() { ["result"] = type });

    public static void MainMenuSession_Timer_Start() => KorvoTelemetry.StartTimedEvent("Session.Timer", null);

    public static void MainMenuSession_Timer_End() => KorvoTelemetry.EndTimedEvent("Session.Timer", null);
}
