namespace Framework;

/// <summary>Keeps its object at the screen's edge inside something that is scaled, and can be given another place.</summary>
public sealed class ResettableRepositionToResizeCam : RepositionToResizeCam
{
    /// <summary>The object is placed as if the view were so many times as large.</summary>
    [Authored] public Vector2 Scaler { get; set; } = Vector2.One;

    /// <summary>Its place in a view of the default size.</summary>
    public Vector3 StartPosition
    {
        get => m_StartPosition;
        set => (m_StartPosition, m_Initialized) = (value, true);
    }

    public override void Setup()
    {
        base.Setup();

        // on an object that was switched off, this comes after the scaler was set
        (m_ScreenWidth, m_ScreenHeight) = (m_ScreenWidth * Scaler.X, m_ScreenHeight * Scaler.Y);
    }

    public override void Refresh(bool forceReposition)
    {
        if (!m_Camera.Exists())
            Setup();
        RefreshFor(UsableSize() * Scaler, forceReposition);
    }
}
