namespace Framework;

/// <summary>A sprite whose picture, alpha and visibility are plain numbers for a curve or a tween to write. It applies them late in each frame.</summary>
public class KorvoAnimationCurveSprite : KorvoSprite
{
    [Authored] public float m_EnabledThreshold = 0.5f;
    [Authored] public float m_AnimationSpriteId;
    [Authored] public float m_IsRendererEnabled = 1f;

    private float m_PrevAlpha = float.NaN;

    [Authored] public bool IsAnimatingSpriteId { get; set; }
    [Authored] public bool IsAnimatingAlpha { get; set; }
    [Authored] public bool IsAnimatingRenderer { get; set; }

    public float AnimationSpriteId
    {
        get => m_AnimationSpriteId;
        set => SpriteId = (int)(m_AnimationSpriteId = value);
    }

    /// <summary>1 or 0.</summary>
    public float IsRendererEnabled
    {
        get => Renderer.Enabled ? 1f : 0f;
        set => Renderer.Enabled = (m_IsRendererEnabled = value) >= m_EnabledThreshold;
    }

    public Renderer Renderer => MeshRenderer;

    protected override void OnLateUpdate()
    {
        if (IsAnimatingSpriteId)
            SpriteId = (int)MathF.Round(m_AnimationSpriteId);
        if (IsAnimatingAlpha && Alpha != m_PrevAlpha)
            SetAlpha(m_PrevAlpha = Alpha);
        if (IsAnimatingRenderer)
            IsRendererEnabled = m_IsRendererEnabled;
    }
}
