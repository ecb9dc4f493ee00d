namespace Game;

/// <summary>Comes up while the panel of the buttons goes down, and goes when that comes back.</summary>
public sealed class StickerBin : Component
{
    [Authored] public UIPanel? m_Panel;

    /// <summary>From where it is built to where it waits, below the screen.</summary>
    [Authored] public Vector3 m_Way;

    private Vector3 m_Place;
    private Vector3 m_PanelPlace;

    protected override void OnCreate()
    {
        (m_Place, m_PanelPlace) = (Transform.LocalPosition, m_Panel!.Transform.LocalPosition);
        Follow();
    }

    protected override void OnLateUpdate() => Follow();

    private void Follow()
    {
        float risen = Vector3.Distance(m_Panel!.Transform.LocalPosition, m_PanelPlace) / m_Panel.m_HiddenPositionDiff.Length();

        // quick to come and slow to leave: what was thrown must have time to fall in
        Transform.LocalPosition = m_Place + m_Way * MathF.Pow(1f - risen, 3f);
    }
}
