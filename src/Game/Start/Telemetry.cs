namespace Game;

/// <summary>What the game's own screens report.</summary>
public static class Telemetry
{
    private const string SESSION_TIMER = "Session.Timer";
    private const string PLAY_TIMER = "Play.Timer";
    private const string PHOTO_TIMER = "Photo.Timer";

    /// <summary>Does nothing: the catalogue has no state.</summary>
    public static void Initialize()
    {
    }

    public static void MainMenuSession_User_Type(string type) => LogResult("Session.User.Type", type);
    public static void MainMenuSession_Timer_Start() => KorvoTelemetry.StartTimedEvent(SESSION_TIMER, null);
    public static void MainMenuSession_Timer_End() => KorvoTelemetry.EndTimedEvent(SESSION_TIMER, null);

    public static void MainMenuPlay_Tapped() => Log("Play.Tapped");
    public static void MainMenuPlay_Tapped_Paid() => Log("Play.Tapped.Paid");
    public static void MainMenuPhoto_Tapped() => Log("Photo.Tapped");
    public static void MainMenuPhoto_Tapped_Paid() => Log("Photo.Tapped.Paid");
    public static void MainMenuTrash_Tapped() => Log("Trash_Tapped");
    public static void MainMenuHome_Tapped() => Log("Home_Tapped");
    public static void MainMenuKorvoIntro_Completed(string result) => LogResult("KorvoIntro.Completed", result);
    public static void MainMenuParentsCornerButton_Tapped(string location)
        => KorvoTelemetry.LogEvent("ParentsCornerButton.Tapped", new() { ["location"] = location });
    public static void MainMenu_PrivacyPolicy() => Log("MainMenu.PrivacyPolicy");

    public static void MainMenuPlay_Timer_Start() => KorvoTelemetry.StartTimedEvent(PLAY_TIMER, null);
    public static void MainMenuPlay_Timer_End() => KorvoTelemetry.EndTimedEvent(PLAY_TIMER, null);
    public static void MainMenuPhoto_Timer_Start() => KorvoTelemetry.StartTimedEvent(PHOTO_TIMER, null);
    public static void MainMenuPhoto_Timer_End() => KorvoTelemetry.EndTimedEvent(PHOTO_TIMER, null);

    public static void MainMenuPhoto_Camera_Access_Served() => Log("Photo.Camera.Access.Served");
    public static void MainMenuPhoto_Camera_Access_Result(string result) => LogResult("Photo.Camera.Access.Result", result);
    public static void MainMenuPhoto_Photo_Access_Served() => Log("Photo.Photo.Access.Served");
    public static void MainMenuPhoto_Photo_Access_Result(string result) => LogResult("Photo.Photo.Access.Result", result);
    public static void MainMenuPhoto_Saved() => Log("Photo.Saved");

    public static void MainMenuPhoto_Character_Select(string result) => LogResult("Photo.Character_Select", result);
    public static void MainMenuPhoto_Hair_Select(string result) => LogResult("Photo.Hair_Select", result);
    public static void MainMenuPhoto_Clothing_Shirt(string result) => LogResult("Photo.Clothing.Shirt", result);
    public static void MainMenuPhoto_Clothing_Skirt(string result) => LogResult("Photo.Clothing.Skirt", result);
    public static void MainMenuPhoto_Cothing_Dress(string result) => LogResult("Photo.Cothing.Dress", result);
    public static void MainMenuPhoto_Clothing_Leggings(string result) => LogResult("Photo.Clothing.Leggings", result);
    public static void MainMenuPhoto_Clothing_Shoes(string result) => LogResult("Photo.Clothing.Shoes", result);
    public static void MainMenuPhoto_Accessory_Hat(string result) => LogResult("Photo.Accessory.Hat", result);
    public static void MainMenuPhoto_Accessory_Bow(string result) => LogResult("Photo.Accessory.Bow", result);
    public static void MainMenuPhoto_Accessory_Purse(string result) => LogResult("Photo.Accessory.Purse", result);
    public static void MainMenuPhoto_Decoration_Decoration(string result) => LogResult("Photo.Decoration.Decoration", result);
    public static void MainMenuPhoto_Decoration_Pet(string result) => LogResult("Photo.Decoration.Pet", result);
    public static void MainMenuPhoto_Banner_Speech(string result) => LogResult("Photo.Banner.Speech", result);
    public static void MainMenuPhoto_Banner_Banner(string result) => LogResult("Photo.Banner.Banner", result);
    public static void MainMenuPhoto_Frame_Select(string result) => LogResult("Photo.Frame_Select", result);

    private static void Log(string eventName) => KorvoTelemetry.LogEvent(eventName, null);

    private static void LogResult(string eventName, string result) => KorvoTelemetry.LogEvent(eventName, new() { ["result"] = result });
}
