namespace Framework;

/// <summary>
/// Lays out a paragraph word by word, each word an object of its own, with pictures between them. A word may begin
/// with signs that are not shown: "/" alone breaks the line, "^" indents the rest of the line, "#2" puts the third
/// of the given objects there, "@" makes the word bold.
/// </summary>
public class TextArea : Component
{
    public const int m_MultipleSpacesCount = 10;

    private const int INDENT_SPACES = 4;

    [Authored] public string defaultText = "";

    /// <summary>Scale of the word objects.</summary>
    [Authored] public float m_CharacterSize = 1f;

    [Authored] public Color m_LetterColor = Color.Black;
    [Authored] public float m_LineHeight = 50f;
    [Authored] public Vector3 boldTextOffset;

    /// <summary>The objects that "#0" to "#9" stand for.</summary>
    [Authored] public List<SceneObject> m_TextObjects = [];

    [Authored] public bool m_AlignCenter;
    [Authored] public float m_TextObjectOffsetY;

    /// <summary>None: words are shown at any height.</summary>
    [Authored] public Shader? m_ClippingTextMeshShader;

    /// <summary>None: the objects between the words are shown at any height.</summary>
    [Authored] public Shader? m_ClippingImageShader;

    [Authored] public Transform? m_ClippingShaderTop;
    [Authored] public Transform? m_ClippingShaderBottom;
    [Authored] public Template? m_NormalTextPrefab;
    [Authored] public Template? m_BoldTextPrefab;

    /// <summary>As wide as a line.</summary>
    [Authored] public BoxCollider? m_TextBounds;

    // older scenes set these two; the layout doesn't look at them
    [Authored] public Color textColor;
    [Authored] public bool m_UseMultipleSpaces;

    protected string m_Text = "";

    // a copy must know which of its children to replace
    [Authored] private List<SceneObject> m_Lines = [];
    [Authored] private List<SceneObject> m_TextMeshes = [];

    private int m_LineCount;
    private float m_WordSpacing = 1f;
    private float m_Advance;
    private float m_Indentation;

    private float HalfWidth => m_TextBounds is null ? 0f : m_TextBounds.Bounds.Extents.X;

    private float LineY => -m_LineHeight * (m_LineCount - 1);

    protected override void OnCreate()
    {
        // a preview for the author
        Get<TextMesh>()?.DestroyNow();
        MeasureSpace();
        // a text may have been set while the object was inactive
        if (m_Text.Length == 0)
            LoadDefaultText();
        Build();
        if (Get<BoxCollider>() is { } box)
        {
            float height = GetFlowTextHeight();
            box.Center = box.Center with { Y = m_LineHeight - height / 2f };
            box.Size = box.Size with { X = HalfWidth * 2f, Y = height };
        }
    }

    public void SetText(string newText)
    {
        m_Text = newText;
        Build();
    }

    public float GetFlowTextHeight() => m_LineHeight * (m_LineCount + 1);

    /// <summary>For classes that want to change a text before it is laid out.</summary>
    protected virtual string ParseAndReplaceText(string text) => text;

    protected virtual void LoadDefaultText() => m_Text = defaultText;

    /// <summary>Where a line begins that was broken because it was full.</summary>
    protected virtual float GetLineBreakIndentation() => 0f;

    protected virtual void Build()
    {
        m_Text = ParseAndReplaceText(m_Text);
        Clear();

        // languages without spaces mark where a line may break: such a word ends with the mark and has no gap behind it
        string text = m_Text.Replace(LocalizedTextUtility.ZERO_WIDTH_SPACE, LocalizedTextUtility.ZERO_WIDTH_SPACE + LocalizedTextUtility.SPACE);
        StartLine(0f);
        foreach (string word in text.Split(' ', '\n'))
            Place(word);
        if (m_AlignCenter)
            AlignCenter();
    }

    private void Place(string word)
    {
        if (word.StartsWith('/'))
        {
            StartLine(0f);
            return;
        }
        if (word.StartsWith('^'))
        {
            word = word[1..];
            m_Indentation = INDENT_SPACES * m_WordSpacing;
        }

        if (word.StartsWith('#'))
            PlaceObject(word);
        else
            PlaceWord(word.StartsWith('@') ? word[1..] : word, isBold: word.StartsWith('@'));
    }

    private void PlaceObject(string word)
    {
        int index = word.Length > 1 && char.IsAsciiDigit(word[1]) ? word[1] - '0' : -1;
        if (index < 0 || index >= m_TextObjects.Count || !m_TextObjects[index].Exists())
        {
            Dekorvo.LogWarning("TextArea", $"'{Name}' has no object for '{word}': it holds {m_TextObjects.Count}, counted from 0.");
            return;
        }

        var placed = m_TextObjects[index];
        placed.Transform.SetParent(m_Lines[^1].Transform, keepWorld: false);
        float width = placed.GetInChildren<Renderer>(includeInactive: true)?.Bounds.Size.X ?? 0f;
        placed.Transform.LocalPosition = new(m_Indentation + m_Advance + width / 2f, LineY + m_TextObjectOffsetY, 0f);
        foreach (var renderer in placed.GetAllInChildren<Renderer>(includeInactive: true))
            Clip(renderer, m_ClippingImageShader);
        m_Advance += m_WordSpacing + width;
    }

    private void PlaceWord(string word, bool isBold)
    {
        if (MakeWord(isBold ? m_BoldTextPrefab : m_NormalTextPrefab, m_Lines[^1]) is not { } mesh)
            return;
        mesh.Text = word;
        mesh.Material.Color = m_LetterColor;
        float width = mesh.Bounds.Size.X + (word.EndsWith(LocalizedTextUtility.ZERO_WIDTH_SPACE, StringComparison.Ordinal) ? 0f : m_WordSpacing);
        float left = m_Indentation + m_Advance;
        if (left + width > HalfWidth * 2f)
        {
            StartLine(GetLineBreakIndentation());
            mesh.Transform.SetParent(m_Lines[^1].Transform, keepWorld: false);
            left = m_Indentation;
        }
        m_Advance += width;

        mesh.Transform.LocalPosition = new(left, LineY, 0f);
        if (isBold)
        {
            mesh.Transform.LocalPosition += boldTextOffset;
            m_Advance += boldTextOffset.X;
        }
        Clip(mesh, m_ClippingTextMeshShader);
        m_TextMeshes.Add(mesh.Owner);
    }

    private void StartLine(float indentation)
    {
        var line = new SceneObject($"Line{-m_LineCount}", Owner);
        line.Transform.LocalPosition = new(-HalfWidth, 0f, 0f);
        m_Lines.Add(line);
        m_LineCount++;
        m_Indentation = indentation;
        m_Advance = 0f;
    }

    private TextMesh? MakeWord(Template? template, SceneObject parent)
    {
        var mesh = template?.Instantiate(parent).Get<TextMesh>();
        if (mesh is not null)
            mesh.Transform.LocalScale = new(m_CharacterSize);
        return mesh;
    }

    private void MeasureSpace()
    {
        if (MakeWord(m_NormalTextPrefab, Owner) is not { } probe)
            return;
        probe.Text = "a";
        float letter = probe.Bounds.Size.X;
        probe.Text = "a a";
        m_WordSpacing = probe.Bounds.Size.X - 2f * letter;
        probe.Owner.DestroyNow();
    }

    private void Clear()
    {
        // the given objects are placed again, or wait here
        foreach (var placed in m_TextObjects)
        {
            if (placed.Exists() && placed.Parent is { } line && m_Lines.Contains(line))
                placed.Transform.SetParent(Transform, keepWorld: false);
        }
        foreach (var line in m_Lines)
            line.DestroyNow();
        m_Lines.Clear();
        m_TextMeshes.Clear();
        m_LineCount = 0;
    }

    private void Clip(Renderer renderer, Shader? shader)
    {
        if (shader is null)
            return;
        var material = renderer.OwnMaterial();
        material.Shader = shader;
        if (m_ClippingShaderTop is not null)
            material.SetFloat("_PositionTop", m_ClippingShaderTop.Position.Y);
        if (m_ClippingShaderBottom is not null)
            material.SetFloat("_PositionBottom", m_ClippingShaderBottom.Position.Y);
    }

    private void AlignCenter()
    {
        foreach (var line in m_Lines)
        {
            var shown = line.GetAllInChildren<Renderer>(includeInactive: true);
            if (shown.Count == 0)
                continue;
            float left = shown.Min(r => r.Bounds.Min.X);
            float right = shown.Max(r => r.Bounds.Max.X);
            line.Transform.Move(new(Transform.Position.X - (left + right) / 2f, 0f, 0f));
        }
    }
}
