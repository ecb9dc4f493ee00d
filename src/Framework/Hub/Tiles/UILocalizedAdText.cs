namespace Framework;

/// <summary>The word that says "this is an ad", on a ground that grows to the left with the word's length.</summary>
public sealed class UILocalizedAdText : Component
{
    /// <summary>So many letters need so many units.</summary>
    public const float REFERENCE_STRING_LENGTH = 2f;
    public const float REFERENCE_FILL_WIDTH = 12f;

    [Authored] public KUIText? m_AdText;
    [Authored] public KUIImage? m_Fill;

    private float m_RestingLeft;

    protected override void OnCreate() => m_RestingLeft = m_Fill?.Rectangle.OffsetMin.X ?? 0f;

    public void UpdateAdText()
    {
        if (m_AdText is not null && m_Fill?.Rectangle is { } fill)
            fill.OffsetMin = fill.OffsetMin with { X = m_RestingLeft - m_AdText.Value.Length * REFERENCE_FILL_WIDTH / REFERENCE_STRING_LENGTH };
    }
}
