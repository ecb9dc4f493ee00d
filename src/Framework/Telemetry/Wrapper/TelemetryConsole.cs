namespace KorvoStudios.Telemetry;

// The console of earlier versions is gone. Its components remain, empty, for the apps whose scenes still name them.
public sealed class TelemetryConsole : Component;

public sealed class GUITelemetryTest : Component;

public sealed class ToggleTelemetryConsoleButton : Component
{
    public const int SCREEN_W = 1024;
    public const int SCREEN_H = 768;
    public const int BUTTON_W = 100;
    public const int BUTTON_H = 50;
}
