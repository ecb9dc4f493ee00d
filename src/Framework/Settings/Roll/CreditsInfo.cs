namespace Framework;

/// <summary>One line of the <see cref="Credits"/>: words, or a picture.</summary>
public struct CreditsInfo
{
    public string? m_Text;
    public int m_ImageIndex;
    public Vector3 m_ImageScale;
    public Credits.TextType m_TextType;

    public void AddText(string text, Credits.TextType type) => (m_Text, m_TextType) = (text, type);

    public void AddImage(int index) => (m_ImageIndex, m_TextType) = (index, Credits.TextType.Image);
}
