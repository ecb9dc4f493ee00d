namespace Framework;

/// <summary>
/// Keeps the text of its text mesh inside the box collider of the same object: breaks it into lines, then makes the
/// letters smaller until it fits or the smallest size is reached. A text is never cut.
/// </summary>
public class BoundedText : Component
{
    /// <summary>Several lines; else one, on which line feeds become spaces.</summary>
    [Authored] public bool m_IsMultiline;

    [Authored] public float m_CharacterSizeMin = 0.02f;

    /// <summary>How much smaller each attempt is; about a twentieth of the character size fits well.</summary>
    [Authored] public float m_MultilineCharacterSizeStep = 0.5f;

    [Authored] public Color m_TextColor = Color.Black;
    [Authored] public bool m_IgnoreTextColor;

    // a copy must not take the fitted size of its pattern for the wanted one
    [Authored] private float? m_DefaultCharacterSize;

    private TextMesh? m_TextMesh;
    private TextSizeCalculator? m_TextSizeCalculator;
    private bool m_IsInitialized;

    public event Action? OnTextRefreshed;

    /// <summary>The size that every fitting begins with.</summary>
    public float DefaultCharacterSize
    {
        get => m_DefaultCharacterSize ?? Get<TextMesh>()?.CharacterSize ?? 0f;
        set => m_DefaultCharacterSize = value;
    }

    /// <summary>As fitted, with the line feeds that this brought.</summary>
    public string CurrentText { get; private set; } = "";

    protected override void OnStart() => Initialize();

    protected override void OnLateUpdate()
    {
        // somebody wrote to the mesh directly
        if (m_TextMesh.Exists() && m_TextMesh.Text != CurrentText)
            FitAnew(m_TextMesh.Text);
    }

    protected override void OnDestroy() => m_TextSizeCalculator = null;

    public virtual void UpdateText(string text)
    {
        Initialize();
        if (m_TextMesh.Exists() && m_TextMesh.Text != text)
            FitAnew(text);
    }

    public void SetTextColor(Color color, bool useMaterialColor)
    {
        Initialize();
        m_TextColor = color;
        if (!m_TextMesh.Exists())
            return;
        if (useMaterialColor)
            m_TextMesh.Material.Color = color;
        else
            m_TextMesh.Color = color;
    }

    /// <summary>Fits the shown text again, from its present size on.</summary>
    public void ForceRefresh() => Refresh();

    /// <summary>For classes that want to change a text before it is shown.</summary>
    protected virtual string ParseAndReplaceText(string text) => text;

    private void Initialize()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        m_TextMesh = Get<TextMesh>();
        if (!m_TextMesh.Exists())
            return;
        m_DefaultCharacterSize ??= m_TextMesh.CharacterSize;
        m_TextSizeCalculator = new TextSizeCalculator(m_TextMesh);
        Refresh();
        if (!m_IgnoreTextColor)
            SetTextColor(m_TextColor, useMaterialColor: true);
    }

    private void FitAnew(string text)
    {
        m_TextMesh!.CharacterSize = DefaultCharacterSize;
        m_TextMesh.Text = text;
        Refresh();
    }

    private void Refresh()
    {
        if (!m_TextMesh.Exists() || m_TextSizeCalculator is null)
            return;
        if (Get<BoxCollider>() is { } box)
        {
            // upright for a moment: the boxes around turned things are too large
            var rotation = Transform.Rotation;
            Transform.Rotation = Quaternion.Identity;
            Fit(m_TextMesh, m_TextSizeCalculator, box.Bounds.Size);
            Transform.Rotation = rotation;
        }
        CurrentText = m_TextMesh.Text;
        OnTextRefreshed?.Invoke();
    }

    private void Fit(TextMesh mesh, TextSizeCalculator calculator, Vector3 box)
    {
        string text = mesh.Text;
        mesh.Text = m_IsMultiline
            ? LocalizedTextUtility.FormatMultiline(text, box.X, calculator.GetTextWidth)
            : LocalizedTextUtility.FormatMultiline(text, float.MaxValue, _ => 0f).Replace("\n", LocalizedTextUtility.SPACE);
        while (m_IsMultiline && box.Y < calculator.Height && mesh.CharacterSize > m_CharacterSizeMin && m_MultilineCharacterSizeStep > 0f)
        {
            mesh.CharacterSize = Math.Max(mesh.CharacterSize - m_MultilineCharacterSizeStep, m_CharacterSizeMin);
            mesh.Text = LocalizedTextUtility.FormatMultiline(text, box.X, calculator.GetTextWidth);
        }

        float ratio = box.X / calculator.Width;
        if (ratio < 1f)
            mesh.CharacterSize = Math.Min(mesh.CharacterSize, Math.Max(ratio * mesh.CharacterSize, m_CharacterSizeMin));
    }
}
