namespace Game;

/// <summary>Makes the artwork of a bubble one that can be written on.</summary>
internal static class BubbleTemplates
{
    private const string GREETING_KEY = "TEXT_BUBBLE_PLACEHOLDER";
    private const string GREETING = "Hello!";
    private const int LETTERS = 30;
    private const float SHORT_TEXT_GROWTH = 1.7f;
    private const float ROOM_FOR_A_LINE = 33f;

    // things lie 10 apart: its text is nearer than the bubble, and the bubble is tapped before it is moved
    private const float TEXT_DEPTH = -0.1f;
    private const float TOUCH_DEPTH = -0.5f;

    public static void AddWriting(SceneObject artwork, TextRoom room)
    {
        var touchArea = new SceneObject("TouchArea", artwork) { Transform = { LocalPosition = new(0f, 0f, TOUCH_DEPTH) } };
        touchArea.Add(new MeshCollider());
        var tap = touchArea.Add(new TextBubbleTouchArea());

        var writing = new SceneObject("Writing", artwork) { Transform = { LocalPosition = new(room.Middle, TEXT_DEPTH) } };
        var limits = new SceneObject("Limits", writing);
        limits.Add(new BoxCollider { Size = new(room.Size, 0f) });
        var text = new SceneObject("Text", writing);
        var mesh = text.Add(new TextMesh
        {
            FontSize = LETTERS,
            FontStyle = FontStyle.Bold,
            Anchor = TextAnchor.MiddleCenter,
            Alignment = TextAlignment.Center,
            IsRich = false,
        });
        var field = writing.Add(new MirelleUITextField { textMesh = mesh, textBubbleLimitsObj = limits, m_ShowCursor = true });
        writing.Add(new TextBubbleTextEntry { m_SubjectsList = [tap] });

        var bubble = new TextBubble { uiTextField = field };
        BubbleText greeting = room.IsOval
            ? bubble.textBubbleTextField = new EllipsoidLocalizedText { m_MaxLines = (int)(room.Size.Y / ROOM_FOR_A_LINE) }
            : bubble.m_textBoxTextField = new MirelleLocalizedText { m_IsMultiline = true, m_CharacterSizeMin = 0.4f, m_MultilineCharacterSizeStep = 0.05f };
        greeting.m_LocalizedKey = GREETING_KEY;
        greeting.m_DefaultText = GREETING;
        greeting.m_TextColor = ScreenParts.TextColor;
        greeting.m_ShortTextGrowth = SHORT_TEXT_GROWTH;
        text.Add(greeting);
        artwork.Add(bubble);
    }
}
