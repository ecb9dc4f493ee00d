namespace Framework;

/// <summary>A panel and the text on it, whose heights follow what is shown.</summary>
public sealed class UIContentContainer : Component
{
    [Authored] public Rectangle? m_PanelTransform;
    [Authored] public Rectangle? m_BlurbTransform;

    public void AdjustPanelHeight(float change) => m_PanelTransform?.Size += new Vector2(0f, change);

    /// <summary>The text moves by growing or shrinking around its pivot.</summary>
    public void AdjustBlurbPosition(float change) => m_BlurbTransform?.Size += new Vector2(0f, change);
}
