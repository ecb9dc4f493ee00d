namespace Game;

/// <summary>What lies on the tray goes a little too far when the tray slides, and comes back.</summary>
[FrameOrder(-1)]
public sealed class TraySwing : Component
{
    /// <summary>Makes it go 12 units too far on the width of the screen.</summary>
    private const float SWING = 0.665f;

    [Authored] public UIMenu? m_Tray;
    [Authored] public List<Transform> m_Lying = [];

    private float m_Offset;

    protected override void OnLateUpdate()
    {
        float offset = m_Tray is { IsAnimating: true } ? FindOffset(m_Tray) : 0f;
        if (offset == m_Offset)
            return;
        foreach (var thing in m_Lying)
            thing.LocalPosition += new Vector3(offset - m_Offset, 0f, 0f);
        m_Offset = offset;
    }

    /// <summary>From where the tray is, which slows down evenly, to where a thing is that swings.</summary>
    private static float FindOffset(UIMenu tray)
    {
        float way = (tray.IsOpening ? tray.openedPosition - tray.closedPosition : tray.closedPosition - tray.openedPosition).X;
        float start = tray.IsOpening ? tray.closedPosition.X : tray.openedPosition.X;
        float part = Math.Clamp((tray.Transform.LocalPosition.X - start) / way, 0f, 1f);
        float left = MathF.Sqrt(1f - part);
        return way * (1f - (SWING + 1f) * left * left * left + SWING * left * left - part);
    }
}
