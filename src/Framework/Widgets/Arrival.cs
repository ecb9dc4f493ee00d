namespace Framework;

/// <summary>Lets its object come to its place from another one when it is first shown, slowing down at the end.</summary>
public sealed class Arrival : Component
{
    [Authored] public Vector3 m_From;
    [Authored] public float m_Seconds = 0.35f;

    private Vector3 m_To;
    private float m_Time;

    protected override void OnCreate()
    {
        m_To = Transform.LocalPosition;
        Transform.LocalPosition = m_From;
    }

    protected override void OnUpdate()
    {
        m_Time += Time.Delta;
        float left = m_Time < m_Seconds ? 1f - m_Time / m_Seconds : 0f;
        Transform.LocalPosition = Vector3.Lerp(m_To, m_From, left * left * left);
        Enabled = left > 0f;
    }
}
