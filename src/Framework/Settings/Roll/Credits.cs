using System.Globalization;
using System.Xml.Linq;

namespace Framework;

/// <summary>
/// A roll of names that moves upwards, and can be dragged and flung by the collider on its object. Only a window of its lines
/// exists at a time: each that leaves at the top makes room for the next below.
/// </summary>
public sealed class Credits : Component, ITouchable
{
    private const string FOLDER = "XML/Credits/EN/";
    private const string SECTION_TAG = "section";
    private const string TEXT_TAG = "text";
    private const string TYPE_ATTRIBUTE = "type";
    private const float kMaxSpeed = 300f;
    private const float kAutoMoveSpeedTrigger = 50f;
    private const float kMouvementTrigger = 10f;
    private const float FRICTION = 400f;

    public enum TextType { SectionTitle, Heading, Name, Copyright, Image }

    [Authored] public string m_FileName = "";

    /// <summary>Has a <see cref="TextMesh"/>.</summary>
    [Authored] public Template? m_CreditsTextLineObj;


    /// <summary>Like the texts they must hang from their place: one that is centred on it covers the line above.</summary>
    [Authored] public Template[] m_ImageObjects = [];

    [Authored] public Transform? m_TopLimitTransform;
    [Authored] public Transform? m_BottomLimitTransform;
    [Authored] public Transform? m_TopClipLimitTransform;
    [Authored] public Transform? m_BottomClipLimitTransform;

    /// <summary>Units a second.</summary>
    [Authored] public float m_ScrollSpeed = 50f;

    [Authored] public float m_SectionNameTextSize = 10f;
    [Authored] public float m_HeadingTextSize = 10f;
    [Authored] public float m_NameTextSize = 10f;
    [Authored] public float m_CopyrightTextSize = 10f;
    [Authored] public Color m_TextColor = Color.White;
    [Authored] public bool m_IsAutoScroll;
    [Authored] public bool m_IsLooping;
    [Authored] public Shader? m_ClippingTextMeshShader;
    [Authored] public Shader? m_ClippingImageShader;
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Interface6;

    /// <summary>So many lines exist at most.</summary>
    [Authored] public int m_NumLinesToScroll = 100;

    // from the top down
    private readonly List<BoxCollider> m_Lines = [];
    private List<CreditsInfo>? m_Entries;
    private int m_NextEntry;
    private float m_Top, m_Bottom, m_TopClip, m_BottomClip;
    private TouchableComponent? m_Touchable;
    private bool m_IsScrolling;
    private bool m_HasEnded = true;
    private bool m_IsDragging;
    private bool m_IsAutoMoving;
    private float m_LastTouchY;
    private float m_LastTouchTime;
    private float m_Speed;

    private Action? OnCreditsOver { get; set; }

    protected override void OnCreate()
    {
        m_Bottom = m_BottomLimitTransform?.Position.Y ?? 0f;
        m_BottomClip = m_BottomClipLimitTransform?.Position.Y ?? m_Bottom;
        m_Top = m_TopLimitTransform?.Position.Y ?? 0f;
        m_TopClip = m_TopClipLimitTransform?.Position.Y ?? m_Top;
    }

    protected override void OnStart()
    {
        m_Touchable = new TouchableComponent(this, swallowsTouches: false);
        m_Touchable.RegisterTouchComponent(m_TouchPriority);

        // it coasts on by itself, as fast as it was
        m_Touchable.getTouchHandler().m_FollowsToTheEnd = false;
    }

    protected override void OnUpdate()
    {
        if (m_IsAutoMoving)
            Glide();
        else if (m_IsScrolling)
            Scroll();
    }

    protected override void OnDestroy()
    {
        OnCreditsOver = null;
        m_Touchable?.UnregisterTouchComponent();
    }

    /// <param name="onCreditsOver">When the last line has left; a roll that loops calls it after every round.</param>
    public void StartCredits(Action? onCreditsOver)
    {
        FlushCredits();
        m_Entries ??= LoadEntries();
        (OnCreditsOver, m_HasEnded, m_IsScrolling) = (onCreditsOver, false, m_IsAutoScroll);
        m_NumLinesToScroll = Math.Min(m_NumLinesToScroll, m_Entries.Count);
        for (m_NextEntry = 0; m_NextEntry < m_NumLinesToScroll; m_NextEntry++)
        {
            var entry = m_Entries[m_NextEntry];
            var line = CreateLine(entry);
            float gap = entry.m_TextType == TextType.Heading ? line.Size.Y : 0f;
            Append(line, m_Lines is [.., var above] ? above.Transform.Position.Y - above.Size.Y - gap : m_IsAutoScroll ? m_Bottom : m_Top);
        }
    }

    public void FlushCredits()
    {
        (m_IsScrolling, m_IsAutoMoving, m_HasEnded) = (false, false, true);
        m_Lines.ForEach(line => line.Owner.DestroyNow());
        m_Lines.Clear();
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        m_IsScrolling = m_IsDragging = m_IsAutoMoving = false;
        (m_Speed, m_LastTouchY) = (0f, touch.position.Y);
        return true;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        float way = (touch.position.Y - m_LastTouchY) * (HardwareManager.Instance.IsRunning4xResolution() ? 0.5f : 1f);
        if (m_IsDragging)
        {
            if (Time.Now > m_LastTouchTime)
                m_Speed = Math.Clamp(way / (Time.Now - m_LastTouchTime), -kMaxSpeed, kMaxSpeed);
            MoveLines(way);
        }
        else if (Math.Abs(way) <= kMouvementTrigger)
            return;
        (m_IsDragging, m_LastTouchY, m_LastTouchTime) = (true, touch.position.Y, Time.Now);
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        m_IsDragging = false;
        m_IsAutoMoving = Math.Abs(m_Speed) > kAutoMoveSpeedTrigger;
        m_IsScrolling = m_IsAutoScroll && !m_HasEnded;
    }

    private void Glide()
    {
        float slower = m_Speed - Math.Sign(m_Speed) * FRICTION * Time.Delta;
        m_IsAutoMoving = slower * m_Speed > 0f;
        m_Speed = m_IsAutoMoving ? slower : 0f;
        MoveLines(m_Speed * Time.Delta);
    }

    private void Scroll()
    {
        if (m_Lines is [var first, ..] && first.Transform.Position.Y > m_Top)
        {
            var (lowest, itsHeight) = (m_Lines[^1].Transform.Position.Y, m_Lines[^1].Size.Y);
            first.Owner.DestroyNow();
            m_Lines.RemoveAt(0);
            if (m_NextEntry < m_Entries?.Count && CreateLine(m_Entries[m_NextEntry++]) is var line)
                Append(line, lowest - Math.Max(itsHeight, 1.5f * line.Size.Y));
        }
        MoveLines(m_ScrollSpeed * Time.Delta);
        if (m_Lines.Count > 0)
            return;

        var over = OnCreditsOver;
        (OnCreditsOver, m_IsScrolling, m_HasEnded) = (null, false, true);
        over?.Invoke();
        if (m_IsLooping && this.Exists())
            StartCredits(over);
    }

    private void MoveLines(float way)
    {
        foreach (var line in m_Lines)
            line.Transform.LocalPosition += new Vector3(0f, way, 0f);
    }

    private void Append(BoxCollider line, float height)
    {
        line.Transform.Position = line.Transform.Position with { Y = height };
        m_Lines.Add(line);
    }

    private BoxCollider CreateLine(CreditsInfo entry)
    {
        bool isImage = entry.m_TextType == TextType.Image;
        var template = isImage ? m_ImageObjects[entry.m_ImageIndex] : m_CreditsTextLineObj;
        var line = template?.Instantiate(Owner) ?? throw new InvalidOperationException($"'{Name}' has no template for its lines: set {nameof(m_CreditsTextLineObj)}.");
        line.Transform.LocalPosition = Vector3.Zero;
        if (!isImage && line.Get<TextMesh>() is { } text)
            (text.Text, text.CharacterSize, text.Material.Color) = (entry.m_Text ?? "", CharacterSizeOf(entry.m_TextType), m_TextColor);
        if (line.Get<Renderer>()?.Material is { } material)
        {
            material.Shader = (isImage ? m_ClippingImageShader : m_ClippingTextMeshShader) ?? material.Shader;
            material.SetFloat("_PositionTop", m_TopClip);
            material.SetFloat("_PositionBottom", m_BottomClip);
        }
        var box = line.Add<BoxCollider>();
        if (isImage)
            box.Size = new(box.Size.X, box.Size.Y * 1.2f, 0f);
        return box;
    }

    private float CharacterSizeOf(TextType type) => type switch
    {
        TextType.SectionTitle => m_SectionNameTextSize,
        TextType.Heading => m_HeadingTextSize,
        TextType.Copyright => m_CopyrightTextSize,
        _ => m_NameTextSize,
    };

    private List<CreditsInfo> LoadEntries()
    {
        if (Resources.Load<TextAsset>(FOLDER + m_FileName) is not { } file)
            return [];
        var root = XElement.Parse(file.Text);
        var entries = new List<CreditsInfo>();
        foreach (var element in root.Elements(SECTION_TAG).DefaultIfEmpty(root).Elements(TEXT_TAG))
        {
            var entry = new CreditsInfo();
            string? type = element.Attribute(TYPE_ATTRIBUTE)?.Value;
            if (type != "image")
                entry.AddText(element.Value, type switch { "sectionTitle" => TextType.SectionTitle, "heading" => TextType.Heading, "copyright" => TextType.Copyright, _ => TextType.Name });
            else if (int.TryParse(element.Value, CultureInfo.InvariantCulture, out int index) && index >= 0 && index < m_ImageObjects.Length)
                entry.AddImage(index);
            else
            {
                Dekorvo.LogWarning(nameof(Credits), $"{FOLDER}{m_FileName} names the picture \"{element.Value}\", but '{Name}' has {m_ImageObjects.Length}: it is left out.");
                continue;
            }
            entries.Add(entry);
        }
        return entries;
    }
}
