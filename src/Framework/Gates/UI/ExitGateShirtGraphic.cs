namespace Framework;

/// <summary>The place for a picture on a key of the gate.</summary>
public sealed class ExitGateShirtGraphic : Component
{
    public const float DEFAULT_ALPHA = 1f;

    [Authored] public KUIImage? m_TargetImage;

    public void SetSprite(Texture? texture)
    {
        m_TargetImage?.SetTexture(texture);
        SetAlpha(DEFAULT_ALPHA);
    }

    public void SetAlpha(float alpha) => m_TargetImage?.Color = m_TargetImage.Color.WithAlpha(alpha);
}
