namespace Game;

/// <summary>Values that several subjects of the game share.</summary>
public static class GameConstants
{
    public const bool CAMERA_FEATURE_ENABLED = true;

    /// <summary>Layer and tag of everything on the stage.</summary>
    public const string PICTURE_ITEM_LAYER = "PhotoItems";

    public const string MESSAGE_BOX_TEXT_KEY = GenericMessageView.MESSAGE_BOX_TEXT_KEY;

    public const float TRAY_HEIGHT = 160f;
    public const float FRAME_HEIGHT = 825f;

    public static int APP_BUNDLE_MAJOR_VERSION => Version.Parse(DeviceInfo.Version).Major;

    public static int APP_BUNDLE_MINOR_VERSION => Version.Parse(DeviceInfo.Version).Minor;
}
