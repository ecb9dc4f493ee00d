namespace Game;

/// <summary>Lets the things of a new content jump into their places, one after the other. Whoever touches the screen meanwhile sees them all.</summary>
public sealed class RowArrival : Component
{
    private const float SECONDS = 0.2f;
    private const float SECONDS_APART = 0.04f;
    private const float SMALLEST = 0.8f;

    [Authored] public BaseItemController? m_Menu;

    private ScrollData? m_Content;
    private float m_Time = float.MaxValue;

    protected override void OnLateUpdate()
    {
        if (m_Menu?.ScrollData != m_Content)
        {
            m_Content = m_Menu?.ScrollData;
            m_Time = 0f;
        }
        if (m_Time == float.MaxValue || m_Menu == null)
            return;

        m_Time = Touches.Count > 0 ? float.MaxValue : m_Time + Time.Delta;
        bool isOver = true;
        for (int i = 0; i < m_Menu.ItemContainers.Count; i++)
        {
            float part = Math.Clamp((m_Time - i * SECONDS_APART) / SECONDS, 0f, 1f);
            isOver &= part >= 1f;
            float scale = SMALLEST + (1f - SMALLEST) * part;
            if (m_Menu.ItemContainers[i].Get<ItemContainer>() is { Item: { } item } && item.Exists())
                item.Transform.LocalScale = new(scale, scale, 1f);
        }
        if (isOver)
            m_Time = float.MaxValue;
    }
}
