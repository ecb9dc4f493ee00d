/*
 * Supplies the integer keys under which GameMessaging files its handlers, so sender and receiver
 * must use the same constant. Each value has to stay unique, or handlers of one message would also
 * get the other's; the next free number is 14.
 */
namespace Framework;

/// <summary>What objects that don't know each other say over <see cref="GameMessaging"/>.</summary>
public static class GameMessageIds
{
    public const int Msg_UndefinedMessage = -999;
    public const int Msg_FirstMessage = 0;
    public const int Msg_AssetDragged = 1;
    public const int Msg_AssetTapped = 2;
    public const int Msg_SelectedASubCategory = 3;
    public const int Msg_ScrollDataLoaded = 4;
    public const int Msg_ScrollDataIsEmpty = 5;
    public const int Msg_RecyclePlacedAssets = 6;
    public const int Msg_ScreenAreaTouched = 7;
    public const int Msg_ShowRecaptureMenu = 8;
    public const int Msg_RecaptureModeCamera = 9;
    public const int Msg_EndTextBubbleEditing = 10;
    public const int Msg_ResetCategory = 11;
    public const int Msg_PhotoFunCaptureMenuActivated = 12;
    public const int Msg_AssetBeginDrag = 13;
}
