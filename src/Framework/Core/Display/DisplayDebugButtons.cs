namespace Framework;

/// <summary>The switch that shows or hides the developers' buttons.</summary>
public static class DisplayDebugButtons
{
    private const string SAVE_KEY = "ShowDebug";

    public static bool DisplayDebugButton
    {
        get => Preferences.GetInt(SAVE_KEY, 1) == 1;
        set => Preferences.SetInt(SAVE_KEY, value ? 1 : 0);
    }
}
