/*
 * Animates a layout element between a closed and an opened size and tells listeners about it. Open
 * raises OpenStarted, shows the toggle objects, measures the content and then runs a tween through
 * SetPart; Close runs the tween the other way and ends in OnCloseCompleted. No flag holds the
 * state: IsOpen and IsClosed compare PreferredHeight with the configured heights, so those fields
 * and the height must change together. A finished layout pass is only noted by its event and
 * handled in OnLateUpdate.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Opens and closes by changing the size that it prefers; the preferred height alone says whether it is open.</summary>
public sealed class KUIExpandableLayoutElement : KUILayoutElement
{
    public const int RAM_THRESHOLD_FOR_ANIMATIONS = 1024;

    /// <summary>The opened size is that of the content.</summary>
    [Authored] public bool m_MatchContentWidth;

    /// <inheritdoc cref="m_MatchContentWidth"/>
    [Authored] public bool m_MatchContentHeight;

    [Authored] public Ease m_CloseEaseType = Ease.QuadIn;
    [Authored] public float m_CloseDuration = 0.25f;
    [Authored] public float m_ClosedHeight;
    [Authored] public float m_ClosedWidth = 300f;
    [Authored] public Ease m_OpenEaseType = Ease.QuadOut;
    [Authored] public float m_OpenDuration = 0.25f;
    [Authored] public float m_OpenedWidth = 300f;
    [Authored] public float m_OpenedHeight = 300f;

    /// <summary>Active only while it is not closed.</summary>
    [Authored] public List<SceneObject> m_ToggleObjects = [];

    private CanvasElementEvents? m_CanvasElementEvents;
    private bool m_WasLayoutRebuilt;

    public event Action? OpenStarted;
    public event Action? Opened;

    /// <summary>Comes again after each layout that finds it closed.</summary>
    public event Action? Closed;

    /// <summary>
    /// Midway between 0 and 300, at 150 say, it is neither open nor closed. An opened height of 0
    /// never counts as open.
    /// </summary>
    public bool IsOpen => PreferredHeight > 0f && PreferredHeight == m_OpenedHeight;

    public bool IsClosed => PreferredHeight == -1f || PreferredHeight == m_ClosedHeight;

    /// <summary>
    /// Takes the largest value of each axis on its own: areas of 200 x 50 and 120 x 90 give 200 x
    /// 90. Sizes are not added up.
    /// </summary>
    public static Vector2 GetMaxPreferredSize(IReadOnlyList<Rectangle> areas, Rectangle root)
    {
        var size = Preferred(root);
        foreach (var area in areas)
            size = Vector2.Max(size, Preferred(area));
        return size;

        static Vector2 Preferred(Rectangle area)
            => new(LayoutSizes.Of(area, LayoutAxis.Horizontal).Preferred, LayoutSizes.Of(area, LayoutAxis.Vertical).Preferred);
    }

    protected override void OnCreate()
    {
        m_CanvasElementEvents = Get<CanvasElementEvents>();
        if (DeviceInfo.MemoryMegabytes < RAM_THRESHOLD_FOR_ANIMATIONS)
            m_OpenDuration = m_CloseDuration = 0f;
    }

    protected override void OnEnable()
    {
        if (m_CanvasElementEvents is not null)
            m_CanvasElementEvents.LayoutCompleted += OnLayoutCompleted;
    }

    protected override void OnLateUpdate()
    {
        if (!m_WasLayoutRebuilt)
            return;
        m_WasLayoutRebuilt = false;
        if (IsClosed)
            OnCloseCompleted();
    }

    protected override void OnDisable()
    {
        if (m_CanvasElementEvents is not null)
            m_CanvasElementEvents.LayoutCompleted -= OnLayoutCompleted;
    }

    public void Open()
    {
        OpenStarted?.Invoke();
        // The objects go on before UpdateConstraints, so that the measurement can count them.
        SetToggleObjectsActive(true);
        UpdateConstraints();
        Animate(0f, 1f, m_OpenDuration, m_OpenEaseType, () => Opened?.Invoke());
    }

    public void Close() => Animate(1f, 0f, m_CloseDuration, m_CloseEaseType, OnCloseCompleted);

    /// <summary>Measures the content anew. Needed when it has changed while open.</summary>
    public void UpdateConstraints()
    {
        bool wasOpen = IsOpen;
        // The root's own old height would count in the maximum and keep shrunken content from
        // lowering it. IsOpen is read first, because -1 reads as closed.
        PreferredHeight = -1f;
        if (m_MatchContentWidth || m_MatchContentHeight)
        {
            InterfaceLayout.Rebuild(Rectangle);
            var size = GetMaxPreferredSize(GetAllInChildren<Rectangle>(), Rectangle);
            m_OpenedWidth = m_MatchContentWidth ? size.X : m_OpenedWidth;
            m_OpenedHeight = m_MatchContentHeight ? size.Y : m_OpenedHeight;
        }
        // Raised to 0 at least, so that from here on no configured size can be mistaken for the -1
        // that IsClosed knows.
        m_OpenedWidth = System.Math.Max(0f, m_OpenedWidth);
        m_OpenedHeight = System.Math.Max(0f, m_OpenedHeight);
        m_ClosedWidth = System.Math.Max(0f, m_ClosedWidth);
        m_ClosedHeight = System.Math.Max(0f, m_ClosedHeight);
        if (wasOpen)
            SetPart(1f);
    }

    private void Animate(float from, float to, float seconds, Ease ease, Action completed)
    {
        // Opening during a close starts again from the closed size, and the stopped tween does not
        // call its completion.
        Tweens.StopAll(this);
        Tweens.Start(from, to, seconds, SetPart, ease, completed, owner: this);
    }

    /// <summary>
    /// With closed 100 and opened 300, part 0.5 gives 100 + 200 * 0.5 = 200. The sum may round for
    /// part 1, which would make IsOpen false.
    /// </summary>
    private void SetPart(float part)
    {
        // exactly the end values: the state is read from them
        PreferredHeight = part == 1f ? m_OpenedHeight : m_ClosedHeight + (m_OpenedHeight - m_ClosedHeight) * part;
        PreferredWidth = part == 1f ? m_OpenedWidth : m_ClosedWidth + (m_OpenedWidth - m_ClosedWidth) * part;
    }

    private void OnLayoutCompleted() => m_WasLayoutRebuilt = true;

    private void OnCloseCompleted()
    {
        SetToggleObjectsActive(false);
        KUIEventSystem.SetSelected(null);
        Closed?.Invoke();
    }

    private void SetToggleObjectsActive(bool isActive)
    {
        foreach (var thing in m_ToggleObjects)
        {
            if (thing.Exists())
                thing.IsActive = isActive;
        }
    }
}
