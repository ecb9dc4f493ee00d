namespace Vantor;

/// <summary>What is kept of each pixel.</summary>
public enum TextureFormat
{
    ARGB32,

    /// <summary>Without alpha: what was transparent is black.</summary>
    RGB24,

    /// <summary>The same with coarser colours.</summary>
    RGB565,
}
