namespace Game;

/// <summary>The height of a line of the gate's question while the digits stand there in two languages.</summary>
public sealed class BilingualHeight : InterfacePart, ILayoutElement
{
    [Authored] public KUIText? m_Digits;
    [Authored] public float m_Height;

    public float PreferredWidth => -1f;
    public float PreferredHeight => m_Digits?.Value.Contains('\n') == true ? m_Height : -1f;
    public int LayoutPriority => 2;
}
