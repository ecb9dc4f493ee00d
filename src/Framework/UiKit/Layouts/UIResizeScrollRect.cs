namespace Framework;

/// <summary>Moves a scroll area's lower edge when its own object has company.</summary>
public sealed class UIResizeScrollRect : Component
{
    private const float LOWER_OFFSET = -275f;

    [Authored] public Rectangle? m_ScrollRect;

    protected override void OnStart()
    {
        if (Transform.Parent?.ChildCount >= 2)
            m_ScrollRect?.OffsetMin = m_ScrollRect.OffsetMin with { Y = LOWER_OFFSET };
    }
}
