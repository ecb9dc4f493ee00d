namespace Framework;

/// <summary>Loudspeaker and silent switch, on platforms that let a game steer them. This one doesn't.</summary>
public static class NativeAudio
{
    public static void Init() { }

    public static void Close() { }

    public static void ForceSpeaker() { }

    public static void SetRingSilentSwitch(bool enable) { }

    public static bool AreHeadphonesPluggedIn() => false;
}
