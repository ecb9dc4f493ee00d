using System.Globalization;
using System.Text;

namespace Game;

/// <summary>
/// A text that stays inside a box: it is broken into lines, and it ends where no further line has room. The text field above it
/// is then given what has remained, so that typing stops there.
/// </summary>
public abstract class BubbleText : Component
{
    [Authored] public Color m_TextColor = Color.Black;
    [Authored] public bool m_IgnoreTextColor;

    /// <summary>None: that of the same object. Without any, the text stays as it is.</summary>
    [Authored] public BoxCollider? m_BoxCollider;

    /// <summary>So many times larger may a text be that leaves room on its only line.</summary>
    [Authored] public float m_ShortTextGrowth = 1f;

    [Authored] public string m_LocalizedKey = "";

    /// <summary>For a key without a text.</summary>
    [Authored] public string m_DefaultText = "";

    protected TextMesh? m_TextMesh;
    protected float m_DefaultCharacterSize = 1f;
    protected string? m_CurrentText;

    private TextSizeCalculator? m_TextSizeCalculator;
    private MirelleUITextField? m_UITextField;
    private Vector3 m_DraggableContainerCurrentScale = Vector3.One;
    private Quaternion m_DraggableContainerCurrentRotation = Quaternion.Identity;

    /// <summary>The thing that carries the text. Lines are measured as if it stood upright in its own size.</summary>
    public Transform? DraggableContainerTransform { get; set; }

    /// <summary>What it shows until the player writes something, in her language.</summary>
    public string InitialText
        => m_LocalizedKey.Length > 0 && LocalizedTextUtility.GetLocalizedText(m_LocalizedKey, null) is { Length: > 0 } text ? text : m_DefaultText;

    protected TextSizeCalculator Calculator => m_TextSizeCalculator!;

    protected override void OnStart()
    {
        Initialize();
        if (InitialText.Length > 0)
            UpdateText(InitialText);
    }

    protected override void OnLateUpdate()
    {
        // the text field writes to the mesh
        if (m_TextMesh.Exists() && (m_TextMesh.Text != m_CurrentText || HasShapeChanged()))
            FitAnew(m_TextMesh.Text);
    }

    protected override void OnDestroy()
    {
        m_UITextField = null;
        m_TextSizeCalculator = null;
    }

    /// <summary>Gives the text back as it is shown, with its line breaks.</summary>
    public string UpdateText(string text)
    {
        Initialize();
        if (m_TextMesh!.Text != text)
            FitAnew(text);
        return m_TextMesh.Text;
    }

    public void SetTextColor(Color color)
    {
        Initialize();
        m_TextColor = color;
        m_TextMesh!.Material.Color = color;
    }

    public BoxCollider? GetBoxCollider() => m_BoxCollider.Exists() ? m_BoxCollider : Get<BoxCollider>();

    /// <summary>Of the box, or of the text itself when there is none.</summary>
    public float GetMaxWidth() => GetBoxCollider()?.Bounds.Size.X ?? m_TextSizeCalculator?.Width ?? 0f;

    /// <inheritdoc cref="GetMaxWidth"/>
    public float GetMaxHeight() => GetBoxCollider()?.Bounds.Size.Y ?? m_TextSizeCalculator?.Height ?? 0f;

    /// <summary>Fits the shown text again.</summary>
    public void Refresh()
    {
        Initialize();
        m_TextMesh!.CharacterSize = GetStartSize();
        if (GetBoxCollider() != null)
        {
            ResetDraggableContainerTransform();
            // line feeds are always breaks of an earlier fitting
            Fit(m_TextMesh, m_TextMesh.Text.Replace("\n", ""));
            UpdateDraggableContainerTransform();
        }
        m_CurrentText = m_TextMesh.Text;
    }

    /// <summary>Puts the thing upright in its own size for a moment: boxes around turned things are too large.</summary>
    public void ResetDraggableContainerTransform()
    {
        if (DraggableContainerTransform is { } container)
            (m_DraggableContainerCurrentScale, m_DraggableContainerCurrentRotation) = (container.LocalScale, container.LocalRotation);
        SetContainer(Vector3.One, Quaternion.Identity);
    }

    /// <summary>Puts it back as it was.</summary>
    public void UpdateDraggableContainerTransform() => SetContainer(m_DraggableContainerCurrentScale, m_DraggableContainerCurrentRotation);

    protected void Initialize()
    {
        if (m_TextMesh != null)
            return;
        if (Get<TextMesh>() is null)
            Dekorvo.LogError("No text mesh!!");
        m_TextMesh = Owner.GetOrAdd<TextMesh>();
        m_DefaultCharacterSize = m_TextMesh.CharacterSize;
        m_TextSizeCalculator = new TextSizeCalculator(m_TextMesh);
        m_UITextField = Owner.Parent?.Get<MirelleUITextField>();
        Refresh();
        if (!m_IgnoreTextColor)
            SetTextColor(m_TextColor);
    }

    /// <summary>Shows the text on the mesh in such a way that it stays in the box.</summary>
    protected abstract void Fit(TextMesh mesh, string text);

    /// <param name="line">Counted from 0; the one below the last may be asked for too.</param>
    protected abstract float GetLineWidth(int line);

    protected abstract bool HasLine(int line);

    protected virtual bool HasShapeChanged() => false;

    /// <summary>The character size that a new text begins with.</summary>
    protected virtual float GetStartSize() => m_DefaultCharacterSize;

    protected void ShowOnOneLine(TextMesh mesh, string text, float width)
    {
        mesh.Text = text;

        // the cursor grows with it, and the text stands in the middle
        float needed = Calculator.Width + 2f * Calculator.GetTextWidth(MirelleUITextField.CURSOR);
        mesh.CharacterSize *= Math.Clamp(width / needed, 1f, m_ShortTextGrowth);
    }

    /// <summary>Breaks at spaces, and inside a word that no line can hold.</summary>
    public string SplitWordsInLine(IEnumerable<string> words)
    {
        Initialize();
        var result = new StringBuilder();
        string current = "";
        int line = 0;
        foreach (string word in words)
        {
            string candidate = current.Length == 0 ? word : current + " " + word;
            if (Fits(candidate, line))
                current = candidate;
            else if (HasLine(line + 1) && Fits(word, line + 1))
            {
                if (current.Length > 0)
                    result.Append(current).Append(" \n");
                current = word;
                line++;
            }
            else if (ReturnExtraLettersUpdateResult(candidate, ref line, result) is { } rest)
                current = rest;
            else
            {
                m_UITextField?.CutText(result.ToString());
                return result.ToString();
            }
        }
        return result.Append(current).ToString();
    }

    /// <summary>Fills lines with letters and gives back what stands on the last one; none when the room has ended.</summary>
    public string? ReturnExtraLettersUpdateResult(string text, ref int line, StringBuilder result)
    {
        string current = "";
        var letters = StringInfo.GetTextElementEnumerator(text);
        while (letters.MoveNext())
        {
            string letter = letters.GetTextElement();
            if (Fits(current + letter, line) || HangsOver(current, letter))
            {
                current += letter;
                continue;
            }
            result.Append(current);
            if (!HasLine(++line))
                return null;
            result.Append(letter == " " ? " \n" : "\n");
            current = letter == " " ? "" : letter;
        }
        return current;
    }

    /// <summary>No line begins with a comma.</summary>
    private static bool HangsOver(string line, string letter)
        => line.Length > 0 && !char.IsPunctuation(line[^1]) && char.GetUnicodeCategory(letter[0]) is UnicodeCategory.OtherPunctuation or UnicodeCategory.ClosePunctuation;

    // an unusable width counts as enough
    private bool Fits(string text, int line) => !(Calculator.GetTextWidth(text) > GetLineWidth(line));

    private void FitAnew(string text)
    {
        m_TextMesh!.Text = text;
        Refresh();
    }

    private void SetContainer(Vector3 scale, Quaternion rotation)
    {
        if (DraggableContainerTransform is not { } container)
            return;
        container.LocalScale = scale;
        container.LocalRotation = rotation;
    }
}
