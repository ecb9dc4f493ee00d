/*
 * Sorts the screen's width and height into a few known shapes. Classify gives an enum value that
 * minds how the device is held, Describe a text that does not; both rest on Ratio, the longer side
 * divided by the shorter, so the same constants serve portrait and landscape.
 */
namespace Framework;

/// <summary>The shape of the screen.</summary>
public static class KorvoNetworkHardwareSettings
{
    public const float RATIO_19_9 = 2.11f;
    public const float RATIO_2_1 = 2f;
    public const float RATIO_16_9 = 1.77f;
    public const float RATIO_160_93 = 1.72f;
    public const float RATIO_16_10 = 1.6f;
    public const float RATIO_4_3 = 1.33f;
    public const string OTHERS = "Others";

    /// <summary>The names are those of the folders in which the hub's templates lie.</summary>
    public enum ePlayerAspect { None = 0, _4x3 = 1, _2x1 = 2, _16x9 = 3, _3x4 = 4, _1x2 = 5, _9x16 = 6 }

    public static bool IsPortrait => Screen.Width < Screen.Height;

    public static ePlayerAspect PlayerAspect => Classify(Screen.Width, Screen.Height);

    /// <summary>Such as "16:9", however the device is held.</summary>
    public static string GetAspectRatio() => Describe(Screen.Width, Screen.Height);

    /// <summary>
    /// Arms are tried from the top, so the larger ratio must stand first: 1080 by 2340 gives 2.17
    /// and _1x2. A square counts as landscape.
    /// </summary>
    internal static ePlayerAspect Classify(int width, int height) => (IsPortrait: width < height, Ratio(width, height)) switch
    {
        (true, >= RATIO_2_1) => ePlayerAspect._1x2,
        (true, >= RATIO_16_9) => ePlayerAspect._9x16,
        (true, _) => ePlayerAspect._3x4,
        (false, >= RATIO_2_1) => ePlayerAspect._2x1,
        (false, >= RATIO_16_9) => ePlayerAspect._16x9,
        (false, _) => ePlayerAspect._4x3,
    };

    /// <summary>
    /// Matches are exact, so the ratio is cut to two decimals like the constants: 16/9 becomes
    /// 1.77, while 2340 by 1080 becomes 2.16 and gives "Others".
    /// </summary>
    internal static string Describe(int width, int height) => Ratio(width, height).TruncateTwoDecimalsNoRounding() switch
    {
        RATIO_19_9 => "19:9",
        RATIO_2_1 => "2:1",
        RATIO_16_9 => "16:9",
        RATIO_160_93 => "160:93",
        RATIO_16_10 => "16:10",
        RATIO_4_3 => "4:3",
        _ => OTHERS,
    };

    private static float Ratio(int width, int height) => (float)Math.Max(width, height) / Math.Min(width, height);
}
