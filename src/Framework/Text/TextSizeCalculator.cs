namespace Framework;

/// <summary>Measures texts as one text mesh would show them, in units of the world.</summary>
public sealed class TextSizeCalculator(TextMesh textMesh)
{
    private readonly TextMesh m_TextMesh = textMesh;

    /// <summary>Of the text that is shown now.</summary>
    public float Width => m_TextMesh.Bounds.Size.X;

    /// <summary>Of the text that is shown now.</summary>
    public float Height => m_TextMesh.Bounds.Size.Y;

    /// <summary>The widest line; tags have no width when the mesh obeys them.</summary>
    public float GetTextWidth(string text)
    {
        string shown = m_TextMesh.Text;
        m_TextMesh.Text = text;
        float width = Width;
        m_TextMesh.Text = shown;
        return width;
    }

    /// <summary>Has nothing to forget: each text is measured whole, as the mesh is set at that moment.</summary>
    public void Reset()
    {
    }
}
