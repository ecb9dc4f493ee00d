using System.Text.RegularExpressions;

namespace KorvoStudios.KorvoUI;

/// <summary>A long text, one child a line. A line with an image tag shows that picture instead.</summary>
public sealed partial class KUITextContent : Component
{
    [Authored] public TextAnchor m_TextAlignment = TextAnchor.MiddleCenter;
    [Authored] public FontData m_FontData = new();
    [Authored] public KUIImagePool? m_ImagePool;
    [Authored] public KUITextPool? m_TextPool;

    private CanvasElementEvents? m_CanvasElementEvents;

    /// <summary>New content has found its places.</summary>
    public event Action? LayoutCompleted;

    public string Value { set => SetContent(value); }

    /// <summary>The picture of a path, whatever the extension; none when there is none.</summary>
    public static Texture? LoadTexture(string? filePath)
    {
        if (string.IsNullOrEmpty(filePath))
            return null;
        string file = Path.GetFileName(filePath), name = Path.GetFileNameWithoutExtension(filePath);
        return file.Length == 0 ? null : Resources.Load<Texture>(filePath.Replace(file, name));
    }

    public static Sprite? LoadSprite(string? path) => LoadTexture(path) is { } texture ? new Sprite(texture) : null;

    protected override void OnCreate()
    {
        m_CanvasElementEvents = Owner.GetOrAdd<CanvasElementEvents>();
        SetFontData(m_FontData);
    }

    protected override void OnEnable() => m_CanvasElementEvents!.LayoutCompleted += OnLayoutCompleted;

    protected override void OnDisable() => m_CanvasElementEvents!.LayoutCompleted -= OnLayoutCompleted;

    public void SetFontData(FontData fontData)
    {
        m_FontData = fontData;
        ResetFontAlignment();
        if (m_TextPool is not null)
            m_TextPool.FontData = m_FontData;
    }

    public void ResetFontAlignment() => m_FontData = m_FontData with { Alignment = m_TextAlignment };

    public void SetContent(string? value)
    {
        // in a section that has never been open, the creation hook is still to come
        if (m_CanvasElementEvents is null)
            SetFontData(m_FontData);
        foreach (var tag in GetAllInChildren<GameObjectPoolTag>(includeInactive: true))
            tag.Release();
        if (!string.IsNullOrEmpty(value))
        {
            foreach (string line in value.Split('\n'))
                AddLine(line);
        }
        if (m_CanvasElementEvents is not null)
            m_CanvasElementEvents.ForceRebuild();
    }

    private void AddLine(string line)
    {
        var match = Expressions.IMG.Match(line);
        if (!match.Success)
        {
            if (m_TextPool is not null)
                AddText(Take(m_TextPool).Get<KUIText>()!, line);
            return;
        }
        if (m_ImagePool is null || LoadSprite(match.Groups[Patterns.GroupNames.SRC].Value) is not { } sprite)
            return;
        var image = Take(m_ImagePool);
        image.Name = sprite.Name;
        image.Get<KUIImage>()!.Sprite = sprite;
    }

    private void AddText(KUIText text, string line)
    {
        // the pool may have made it before it was told how the lines look; font and style are the language's
        text.FontData = m_FontData with { Font = text.FontData.Font ?? m_FontData.Font, FontStyle = text.FontStyle };

        // an empty text has no height, and paragraphs would run together
        text.SetValue(line.Length > 0 ? line : " ");
    }

    private SceneObject Take(GameObjectPool pool)
    {
        var child = pool.Get();
        child.Transform.SetParent(Transform, keepWorld: false);
        return child;
    }

    private void OnLayoutCompleted() => LayoutCompleted?.Invoke();

    public static class Patterns
    {
        /// <summary>A picture between the lines, such as &lt;img src="Images/star.png"/&gt;.</summary>
        public const string IMG = $"""<img\s{GroupNames.SRC}=["'](?<{GroupNames.SRC}>[^"']*)["']\s*/>""";

        public static class GroupNames
        {
            public const string SRC = "src";
        }
    }

    public static partial class Expressions
    {
        [GeneratedRegex(Patterns.IMG, RegexOptions.IgnoreCase)]
        public static partial Regex IMG { get; }
    }
}
