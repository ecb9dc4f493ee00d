namespace Framework;

/// <summary>A box of three pieces whose middle grows with what it is to hold. The pieces of an upright one are turned.</summary>
public sealed class ScalableBox : Component
{
    /// <summary>The part by which it is larger than its content.</summary>
    [Authored] public float m_ExtraPct = 0.2f;

    /// <summary>The content's size at the start, if above 0.</summary>
    [Authored] public float m_DefaultSize;
    [Authored] public SceneObject? m_LeftPiece;
    [Authored] public SceneObject? m_MiddlePiece;
    [Authored] public SceneObject? m_RightPiece;

    /// <summary>A child of the middle piece, at the end that moves.</summary>
    [Authored] public Transform? m_ExpendAnchor;
    [Authored] public bool m_IsExpendingRight = true;

    /// <summary>Else the middle is repeated a whole number of times.</summary>
    [Authored] public bool m_StretchTexture;
    [Authored] public bool m_ExpandVertically;

    private float m_InitialSize;
    private float? m_MiddleSize;

    protected override void OnStart()
    {
        if (m_MiddleSize is not null)
            return;
        Measure();
        if (m_DefaultSize > 0f)
            UpdateBoxSize(m_DefaultSize);
    }

    public void UpdateBoxSize(float contentSize)
    {
        if (m_MiddleSize is null)
            Measure();
        if (m_MiddlePiece is null || m_MiddleSize is not (> 0f and var middle))
            return;
        float count = Math.Max((1f + m_ExtraPct) * contentSize - m_InitialSize, 0f) / middle;
        if (!m_StretchTexture)
        {
            // a rounding error is no reason for one piece more
            count = Math.Max(MathF.Ceiling(count - 1e-4f), 0f);
            var material = m_MiddlePiece.GetInChildren<Renderer>()!.OwnMaterial();
            material.TextureScale = material.TextureScale with { X = count };
        }
        m_MiddlePiece.Transform.LocalScale = m_MiddlePiece.Transform.LocalScale with { X = count };
        if (m_ExpendAnchor is not null)
            (m_IsExpendingRight ? m_RightPiece : m_LeftPiece)?.Transform.Position = m_ExpendAnchor.Position;
    }

    private void Measure() => (m_InitialSize, m_MiddleSize) = (SizeOf(m_LeftPiece) + SizeOf(m_RightPiece), SizeOf(m_MiddlePiece));

    private float SizeOf(SceneObject? piece) => piece?.GetInChildren<Renderer>()?.Bounds.Size is not { } size ? 0f : m_ExpandVertically ? size.Y : size.X;
}
