namespace Game;

/// <summary>
/// Lets the player write into a text mesh. Its observers hear when that begins and when it ends.
/// </summary>
// after the text below it has found its lines: the cursor follows their end
[FrameOrder(100)]
public sealed class MirelleUITextField : SubjectObserver
{
    public const string CURSOR = "_";

    /// <summary>Its keyboard can't be relied on: nothing is written there.</summary>
    public const string SAMSUNG_S2_LITE_DEVICE_MODEL_KEY = "samsung SGH-I727R";

    private const int MOST_LETTERS_IN_EDITOR = 1000;

    [Authored] public TextMesh? textMesh;

    /// <summary>Times a second that the cursor comes or goes.</summary>
    [Authored] public float cursorBlinkRate = 4f;

    /// <summary>Between the text and the cursor.</summary>
    [Authored] public float cursorXOffset;

    /// <summary>Its box collider is the room of the text.</summary>
    [Authored] public SceneObject? textBubbleLimitsObj;

    [Authored] public bool m_ShowCursor;

    private bool m_IsEditingText;
    private bool m_StartedEditing;
    private bool m_IsFull;
    private string m_Text = "";
    private string m_Placeholder = "";
    private TextMesh? m_Cursor;
    private string? m_CursorText;
    private float m_CursorSeconds;
    private FullScreenTouchArea? m_FullScreenTouchArea;
    private ScreenKeyboard? m_TouchScreenKeyboard;

    /// <summary>Without line breaks.</summary>
    public string Text => m_Text;

    public bool IsEditingText => m_IsEditingText;

    protected override void OnStart()
    {
        base.OnStart();
        m_Placeholder = GetInChildren<BubbleText>()?.InitialText ?? "";
        SetText(m_Placeholder);
    }

    protected override void OnUpdate() => ProcessDeviceTextEntry();

    protected override void OnLateUpdate()
    {
        if (!m_Cursor.Exists() || !m_IsEditingText)
            return;
        if (textMesh.Exists() && textMesh.Text != m_CursorText)
            UpdateCursorPosition();
        m_CursorSeconds += Time.Delta;
        m_Cursor.Enabled = (int)(m_CursorSeconds * cursorBlinkRate) % 2 == 0;
    }

    protected override void OnDestroy()
    {
        EndTextEntry();
        base.OnDestroy();
    }

    public void BeginTextEntry()
    {
        if (m_IsEditingText || DeviceInfo.Model == SAMSUNG_S2_LITE_DEVICE_MODEL_KEY)
            return;
        // what the player has written herself stays, also when the greeting is a part of it
        m_StartedEditing = m_Text == m_Placeholder;
        if (!m_FullScreenTouchArea.Exists())
            m_FullScreenTouchArea = SceneObject.FindWithTag(FullScreenTouchArea.TAG)?.Get<FullScreenTouchArea>();
        m_FullScreenTouchArea?.SetActive(true);
        ShowKeyboard();
    }

    public void EndTextEntry()
    {
        if (!m_IsEditingText)
            return;
        // a letter may have been typed in this very frame
        TakeTypedText();
        if (m_FullScreenTouchArea.Exists())
            m_FullScreenTouchArea.SetActive(false);
        HideKeyboard();
    }

    public void SetText(string text)
    {
        m_IsFull = false;
        m_Text = text.Replace("\n", "");
        if (textMesh.Exists())
            textMesh.Text = m_Text;
        m_TouchScreenKeyboard?.Text = m_Text;
    }

    /// <summary>The room ends there. No letter is taken until one is rubbed out, or a narrow one would follow where a wide one is missing.</summary>
    public void CutText(string text)
    {
        SetText(text);
        m_IsFull = true;
    }

    public void ShowKeyboard()
    {
        m_TouchScreenKeyboard = ScreenKeyboard.Open(m_Text);
        SetKeyboardState(true);
        ShowCursor();
    }

    public void HideKeyboard()
    {
        m_TouchScreenKeyboard?.IsActive = false;
        m_TouchScreenKeyboard = null;
        SetKeyboardState(false);
        HideCursor();
    }

    public void SetKeyboardState(bool isWanted)
    {
        m_IsEditingText = isWanted;
        NotifyObservers();
    }

    public void ProcessDeviceTextEntry()
    {
        TakeTypedText();
        // confirmed or put away by the player
        if (m_TouchScreenKeyboard is { IsActive: false })
            EndTextEntry();
    }

    /// <summary>For tools, in which a field may have no bubble that ends its text.</summary>
    public void ProcessEditorTextEntry()
    {
        if (m_TouchScreenKeyboard is { Text.Length: > MOST_LETTERS_IN_EDITOR } keyboard)
            keyboard.Text = keyboard.Text[..MOST_LETTERS_IN_EDITOR];
        ProcessDeviceTextEntry();
    }

    public void ShowCursor()
    {
        if (!m_ShowCursor || !textMesh.Exists())
            return;
        if (!m_Cursor.Exists())
        {
            m_Cursor = textMesh.Owner.Duplicate<TextMesh>(Owner);
            m_Cursor.Get<BubbleText>()?.DestroyNow();
            m_Cursor.Name = "Cursor";
            m_Cursor.Text = CURSOR;
            m_Cursor.Anchor = TextAnchor.MiddleLeft;
        }
        m_CursorText = null;
    }

    public void HideCursor()
    {
        if (m_Cursor.Exists())
            m_Cursor.Enabled = false;
    }

    public void UpdateCursorPosition()
    {
        if (!m_Cursor.Exists())
            ShowCursor();
        if (!textMesh.Exists() || !m_Cursor.Exists())
            return;
        var (mesh, cursor) = (textMesh, m_Cursor);

        // upright for a moment: the boxes around turned texts are too large
        var (rotation, scale) = (mesh.Transform.Rotation, mesh.Transform.LossyScale);
        mesh.Transform.Rotation = Quaternion.Identity;
        m_CursorText = mesh.Text;
        m_CursorSeconds = 0f;
        int lastLine = mesh.Text.LastIndexOf('\n') + 1;
        float height = mesh.Bounds.Size.Y;
        float lineHeight = height / (1 + mesh.Text.Count(c => c == '\n'));
        float width = new TextSizeCalculator(mesh).GetTextWidth(mesh.Text[lastLine..]);
        mesh.Transform.Rotation = rotation;

        cursor.CharacterSize = mesh.CharacterSize;
        cursor.Material.Color = mesh.Material.Color;
        cursor.Transform.LocalPosition = mesh.Transform.LocalPosition + new Vector3(width / 2f / scale.X + cursorXOffset, (lineHeight - height) / 2f / scale.Y, 0f);
        if (m_TouchScreenKeyboard != null && Camera.Main is { } camera)
        {
            var (low, high) = (camera.WorldToScreen(cursor.Bounds.Min), camera.WorldToScreen(cursor.Bounds.Max));
            m_TouchScreenKeyboard.Place = Rect.FromEdges(low.X, low.Y, high.X, high.Y);
        }
    }

    private void TakeTypedText()
    {
        if (m_TouchScreenKeyboard is not { } keyboard || keyboard.Text == m_Text)
            return;
        if (m_IsFull && !m_StartedEditing && keyboard.Text.StartsWith(m_Text, StringComparison.Ordinal))
        {
            keyboard.Text = m_Text;
            return;
        }
        // the first letter takes the place of the greeting
        if (m_StartedEditing && m_Placeholder.Length > 0 && keyboard.Text.IndexOf(m_Placeholder, StringComparison.Ordinal) is >= 0 and var place)
            keyboard.Remove(place, m_Placeholder.Length);
        m_StartedEditing = false;
        SetText(keyboard.Text);
    }
}
