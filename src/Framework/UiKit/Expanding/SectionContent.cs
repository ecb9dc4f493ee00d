namespace Framework;

/// <summary>Keeps an open section as high as its content, whose words change with the language.</summary>
public sealed class SectionContent : InterfacePart
{
    [Authored] public KUIExpandableLayoutElement? m_Expandable;

    private bool m_HasNewSize;

    protected override void OnSizeChanged() => m_HasNewSize = true;

    protected override void OnLateUpdate()
    {
        // while it opens, its height is on the way
        if (!m_HasNewSize || m_Expandable is not { IsOpen: true })
            return;
        m_HasNewSize = false;
        m_Expandable.UpdateConstraints();
    }
}
