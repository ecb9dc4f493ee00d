namespace Framework;

/// <summary>What is placed differently on screens of different proportions.</summary>
public static class ScaleToDevice
{
    public enum eScreenRatio
    {
        iPhone_16_9 = 0,
        iPhone_3_2 = 1,
        iPad_4_3 = 2,
    }

    /// <summary>The placement for one of them.</summary>
    public sealed record ScreenRatioTransform(eScreenRatio m_ScreenRatio);
}
