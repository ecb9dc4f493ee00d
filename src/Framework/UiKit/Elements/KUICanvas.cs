namespace KorvoStudios.KorvoUI;

/// <summary>Puts its canvas on the interface camera, and lets a view switch its touches.</summary>
public sealed class KUICanvas : Component, IKUIElement
{
    [Authored] public CanvasMode m_RenderModeOnEnable = CanvasMode.World;

    private Canvas? m_Canvas;
    private CanvasGroup? m_CanvasGroup;

    /// <summary>True without a canvas group; setting it then does nothing.</summary>
    public bool IsTouchable
    {
        get => GetIsTouchable();
        set => SetIsTouchable(value);
    }

    protected override void OnCreate()
    {
        m_Canvas = Get<Canvas>();
        if (m_Canvas is not null)
            m_Canvas.Camera = GetCamera();
    }

    protected override void OnEnable()
    {
        if (m_Canvas is null)
            return;
        m_Canvas.Mode = m_RenderModeOnEnable;
        SetDepth(0f);
    }

    public static Camera? GetCamera() => CameraManager.Current is { } cameras ? cameras.GUICamera : Camera.Main;

    public bool GetIsTouchable() => FindGroup()?.BlocksHits ?? true;

    public void SetIsTouchable(bool isTouchable)
    {
        if (FindGroup() is { } group)
            group.BlocksHits = isTouchable;
    }

    public void SetDepth(float depth)
    {
        if (m_Canvas.Exists())
            m_Canvas.Transform.LocalPosition = m_Canvas.Transform.LocalPosition with { Z = depth };
    }

    // views switch it before it was ever active
    private CanvasGroup? FindGroup() => m_CanvasGroup ??= Get<CanvasGroup>();
}
