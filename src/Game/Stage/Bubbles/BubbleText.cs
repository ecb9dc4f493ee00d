using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// A text that stays inside a box: it is broken into lines, and it ends where no further line has room. The text field above it
/// is then given what has remained, so that typing stops there.
/// </summary>
public abstract partial class BubbleText : Component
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

    /// <summary>So many are being filled.</summary>
    protected int m_CurrentLines = 1;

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
            // line feeds are always breaks of an earlier fitting; at the wide spaces of a Japanese keyboard lines break as at others
            Fit(m_TextMesh, m_TextMesh.Text.Replace("\n", "").Replace('\u3000', ' '));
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

    /// <summary>How many lines there is room for, at the character size as it is.</summary>
    protected abstract int GetMaxLines();

    /// <summary>Makes the letters a step smaller, unless they are as small as they may be.</summary>
    protected abstract bool Shrink(TextMesh mesh);

    /// <param name="line">Counted from 0.</param>
    protected abstract float GetLineWidth(int line, int lineCount);

    protected virtual bool HasShapeChanged() => false;

    /// <summary>The character size that a new text begins with.</summary>
    protected virtual float GetStartSize() => m_DefaultCharacterSize;

    protected static bool Shrink(TextMesh mesh, float step, float smallest)
    {
        if (mesh.CharacterSize <= smallest || step <= 0f)
            return false;
        mesh.CharacterSize = Math.Max(mesh.CharacterSize - step, smallest);
        return true;
    }

    protected void ShowOnOneLine(TextMesh mesh, string text, float width)
    {
        mesh.Text = text;

        // the cursor grows with it, and the text stands in the middle
        float needed = Calculator.Width + 2f * Calculator.GetTextWidth(MirelleUITextField.CURSOR);
        mesh.CharacterSize *= Math.Clamp(width / needed, 1f, m_ShortTextGrowth);
    }

    /// <summary>What stands between the spaces; in French one stands before "!" and "?", and belongs to the word.</summary>
    protected static string[] GetWords(string text) => WordEnd().Split(text);

    /// <summary>
    /// Breaks at spaces, and inside a word that no line can hold. Letters get smaller before a word is broken, and before the text ends.
    /// </summary>
    public string SplitWordsInLine(IEnumerable<string> words)
    {
        Initialize();
        string[] all = [.. words];
        float size = m_TextMesh!.CharacterSize;
        if (SplitInLargestLetters(all, breaksWords: false, out string lines))
            return lines;
        m_TextMesh.CharacterSize = size;
        if (!SplitInLargestLetters(all, breaksWords: true, out lines))
            m_UITextField?.CutText(lines);
        return lines;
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
            if (++line >= m_CurrentLines)
            {
                result.Append(current);
                return null;
            }
            int lineEnd = FindLineEnd(current, letter);
            result.Append(current[..lineEnd]).Append(letter == " " ? " \n" : "\n");
            current = letter == " " ? "" : current[lineEnd..] + letter;
        }
        return current;
    }

    /// <summary>False when they need more than the current lines, or a word would have to be broken that may not.</summary>
    /// <param name="lines">As much as there is room for.</param>
    protected bool Split(string[] words, bool breaksWords, out string lines)
    {
        var result = new StringBuilder();
        string? current = "";
        int line = 0;
        foreach (string word in words)
        {
            string candidate = current.Length == 0 ? word : current + " " + word;
            if (Fits(candidate, line))
                current = candidate;
            else if (current.Length > 0 && line + 1 < m_CurrentLines && Fits(word, line + 1))
            {
                result.Append(current).Append(" \n");
                current = word;
                line++;
            }
            else if (!breaksWords || (current = ReturnExtraLettersUpdateResult(candidate, ref line, result)) == null)
            {
                lines = result.ToString();
                return false;
            }
        }
        lines = result.Append(current).ToString();
        return true;
    }

    private bool SplitInLargestLetters(string[] words, bool breaksWords, out string lines)
    {
        lines = "";
        do
        {
            for (m_CurrentLines = 1; m_CurrentLines <= GetMaxLines(); m_CurrentLines++)
            {
                if (Split(words, breaksWords, out lines))
                    return true;
            }
        }
        while (Shrink(m_TextMesh!));
        return false;
    }

    [GeneratedRegex(" (?![!?:;»])")]
    private static partial Regex WordEnd();

    /// <summary>A letter that can't begin a line takes those before it along, unless that is most of the line: a long "ーーーーー" is broken where it is full.</summary>
    private static int FindLineEnd(string line, string nextLetter)
    {
        string text = line + nextLetter;
        int end = line.Length;
        while (end > 0 && !TextLayout.MayBeginLine(text[end]))
            end = StringInfo.ParseCombiningCharacters(text[..end])[^1];
        return 2 * end >= line.Length ? end : line.Length;
    }

    /// <summary>No line begins with a comma.</summary>
    private static bool HangsOver(string line, string letter)
        => line.Length > 0 && !char.IsPunctuation(line[^1]) && char.GetUnicodeCategory(letter[0]) is UnicodeCategory.OtherPunctuation or UnicodeCategory.ClosePunctuation;

    // an unusable width counts as enough
    private bool Fits(string text, int line) => !(Calculator.GetTextWidth(text) > GetLineWidth(line, m_CurrentLines));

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
