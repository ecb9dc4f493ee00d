namespace Game;

/// <summary>Makes the artwork of a bubble one that can be written on.</summary>
internal static class BubbleTemplates
{
    private const string GREETING_KEY = "TEXT_BUBBLE_PLACEHOLDER";
    private const string GREETING = "Hello!";
    private const int LARGEST_LETTERS = 28;
    private const float LETTERS_OF_SHORT_TEXT = 51f;

    // in letter sizes: with these the smallest bubble holds "Happy birthday, Grandma!"
    private const float LINE_HEIGHT = 1.15f;
    private const float WIDTH_OF_OVAL = 7.6f;
    private const float WIDTH_OF_BOX = 9f;
    private const float ROOM_FOR_CURSOR = 0.5f;

    // things lie 10 apart: its text is nearer than the bubble, and the bubble is tapped before it is moved
    private const float TEXT_DEPTH = -0.1f;
    private const float TOUCH_DEPTH = -0.5f;

    public static void AddWriting(SceneObject artwork, TextRoom room)
    {
        var touchArea = new SceneObject("TouchArea", artwork) { Transform = { LocalPosition = new(0f, 0f, TOUCH_DEPTH) } };
        touchArea.Add(new MeshCollider());
        var tap = touchArea.Add(new TextBubbleTouchArea());

        var writing = new SceneObject("Writing", artwork) { Transform = { LocalPosition = new(room.Middle, TEXT_DEPTH) } };
        int letters = Math.Min(LARGEST_LETTERS, (int)(room.Size.X / (room.IsOval ? WIDTH_OF_OVAL : WIDTH_OF_BOX)));
        var limits = new SceneObject("Limits", writing);
        limits.Add(new BoxCollider { Size = new(room.Size.X - ROOM_FOR_CURSOR * letters, room.Size.Y, 0f) });
        var text = new SceneObject("Text", writing);
        var mesh = text.Add(new TextMesh
        {
            FontSize = letters,
            FontStyle = FontStyle.Bold,
            Anchor = TextAnchor.MiddleCenter,
            Alignment = TextAlignment.Center,
            IsRich = false,
        });
        var field = writing.Add(new MirelleUITextField { textMesh = mesh, textBubbleLimitsObj = limits, m_ShowCursor = true });
        writing.Add(new TextBubbleTextEntry { m_SubjectsList = [tap] });

        var bubble = new TextBubble { uiTextField = field };
        BubbleText greeting = room.IsOval
            ? bubble.textBubbleTextField = new EllipsoidLocalizedText { m_MaxLines = (int)(room.Size.Y / (LINE_HEIGHT * letters)) }
            : bubble.m_textBoxTextField = new MirelleLocalizedText { m_IsMultiline = true, m_CharacterSizeMin = 0.75f, m_MultilineCharacterSizeStep = 0.05f };
        greeting.m_LocalizedKey = GREETING_KEY;
        greeting.m_DefaultText = GREETING;
        greeting.m_TextColor = ScreenParts.TextColor;
        greeting.m_ShortTextGrowth = LETTERS_OF_SHORT_TEXT / letters;
        text.Add(greeting);
        artwork.Add(bubble);
    }
}
