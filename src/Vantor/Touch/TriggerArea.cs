namespace Vantor;

/// <summary>
/// Tells when something is moved over the collider on its object, whatever the depths. Noticed are the colliders with
/// <see cref="Collider.EntersAreas"/>.
/// </summary>
public sealed class TriggerArea : Component
{
    private List<Collider> m_Inside = [];
    private List<Collider> m_InsideBefore = [];

    /// <summary>Once a contact: again only after the other collider had left.</summary>
    public event Action<Collider>? Entered;

    protected internal override void OnLateUpdate()
    {
        (m_Inside, m_InsideBefore) = (m_InsideBefore, m_Inside);
        m_Inside.Clear();
        if (Get<Collider>() is not { IsRunning: true } own)
            return;

        foreach (var other in Colliders.Running)
        {
            if (other.EntersAreas && other != own && own.Overlaps(other))
                m_Inside.Add(other);
        }

        // whoever is told may destroy any of them
        for (int i = 0; i < m_Inside.Count; i++)
        {
            if (!m_InsideBefore.Contains(m_Inside[i]) && m_Inside[i].Exists())
                Entered?.Invoke(m_Inside[i]);
        }
    }

    protected internal override void OnDisable() => m_Inside.Clear();
}
