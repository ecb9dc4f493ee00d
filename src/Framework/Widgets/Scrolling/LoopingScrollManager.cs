using static Framework.ButtonComponent;

namespace Framework;

/// <summary>
/// A wheel to choose from: a column that never ends, because what leaves its window at one end is hung on at the other. Let go, it glides
/// until the chosen item sits on its line. The window is its own renderer. Its speeds expect a local unit of about 200 pixels.
/// </summary>
public class LoopingScrollManager : BaseTouchable, ITouchable, IObserver
{
    private const string SOUND_TAG = "Velloway_ScrollingWheel";
    private const float GLIDE_PER_FRAME = 0.007f;
    private const float NUDGE = 0.01f;
    private const float ITEM_DEPTH = 0.1f;

    /// <summary>Buttons that nudge it and let it settle.</summary>
    [Authored] public List<Subject> m_SubjectsList = [];
    [Authored] public TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Low;
    [Authored] public bool m_SwallowsTouches;

    /// <summary>Its children, each with a renderer.</summary>
    [Authored] public List<SceneObject> m_ComponentList = [];

    /// <summary>How far the window's ends lie inside the renderer's.</summary>
    [Authored] public float m_TopYBuffer;
    [Authored] public float m_BottomYBuffer;

    /// <summary>The height of the line.</summary>
    [Authored] public float m_SelectedComponentPositionY;

    /// <summary>Local units for a pixel of a finger's way.</summary>
    [Authored] public float m_WheelSpeed = 0.005f;
    [Authored] public Transform? m_ClipComponentPositionTop;
    [Authored] public Transform? m_ClipComponentPositionBottom;
    [Authored] public SoundClip? m_ClickSound;

    /// <summary>From top to bottom.</summary>
    private readonly List<SceneObject> m_ComponentQueue = [];
    private readonly List<SceneObject> m_Leaving = [];
    private TouchableComponent? m_TouchableCtrl;
    private Vector2 m_LastDragPosition;
    private float m_MinComponentPositionY;
    private float m_MaxComponentPositionY;
    private SceneObject? m_SelectedComponent;
    private float m_GlideLeft;
    private bool m_IsSounding;
    private bool m_IsInitialized;

    public enum ScrollDirection { Up, Down }

    public int Priority { get; set; }

    protected override void OnStart()
    {
        m_TouchableCtrl = new TouchableComponent(this, m_SwallowsTouches);
        m_TouchableCtrl.RegisterTouchComponent(m_TouchPriority);
        RegisterSubjectList(0);
        Initialize();
    }

    protected override void OnUpdate()
    {
        float step = Math.Clamp(m_GlideLeft, -GLIDE_PER_FRAME, GLIDE_PER_FRAME);
        m_GlideLeft -= step;
        MoveComponents(step);
    }

    protected override void OnDisable() => SetSounding(false);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Cleanup();
    }

    public void RegisterSubjectList(int priority)
    {
        Priority = priority;
        m_SubjectsList.RegisterWithAll(this);
    }

    public void Initialize()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        (m_MinComponentPositionY, m_MaxComponentPositionY) = (m_BottomYBuffer - HalfHeight(Owner), HalfHeight(Owner) - m_TopYBuffer);
        foreach (var item in m_ComponentList)
        {
            MoveComponentToBottom(item, ScrollDirection.Up, 0f);
            SetVisibleComponent(item);
            if (m_ClipComponentPositionTop is { } top && m_ClipComponentPositionBottom is { } bottom)
                item.Get<Renderer>()?.ClipBetween(Shader.Find(Shaders.CLIP_HEIGHT), top.Position.Y, bottom.Position.Y);
        }
        AdjustComponents();
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        (m_LastDragPosition, m_GlideLeft) = (touch.position, 0f);
        SetSounding(true);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        MoveComponents((touch.position.Y - m_LastDragPosition.Y) * m_WheelSpeed);
        m_LastDragPosition = touch.position;
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        SetSounding(false);
        AdjustComponents();
    }

    public virtual void OnNotify(ISubject subject, object? args)
    {
        if (subject is not UIButton || args is not ButtonState state)
            return;
        if (state == ButtonState.ButtonDown)
        {
            m_GlideLeft = 0f;
            MoveComponents(NUDGE);
        }
        else if (state != ButtonState.ButtonUp)
            AdjustComponents();
        SetSounding(state == ButtonState.ButtonDown);
    }

    public void CancelTouches()
    {
        m_TouchableCtrl?.getTouchHandler().m_claimedTouches.Clear();
        SetSounding(false);
    }

    public SceneObject? GetSelectedComponent()
    {
        Initialize();
        if (m_SelectedComponent is null)
            FindSelectedComponent();
        return m_SelectedComponent;
    }

    /// <summary>Glides until that item sits on the line.</summary>
    public void SetSelectedComponent(SceneObject? item)
    {
        if (item is not null && Owner.IsActiveInHierarchy)
            MoveComponentsAnimation(m_SelectedComponentPositionY - item.Transform.LocalPosition.Y);
    }

    /// <summary>Takes the place of a glide that is under way.</summary>
    public void MoveComponentsAnimation(float deltaY) => m_GlideLeft = deltaY;

    public void AdjustComponents()
    {
        FindSelectedComponent();
        SetSelectedComponent(m_SelectedComponent);
    }

    /// <summary>The choice stays when no item lies under the line. The observers are told in any case, without an argument.</summary>
    public void FindSelectedComponent()
    {
        foreach (var item in m_ComponentQueue)
        {
            if (Bottom(item) > m_SelectedComponentPositionY || Top(item) < m_SelectedComponentPositionY)
                continue;
            m_SelectedComponent = item;
            break;
        }
        NotifyObservers();
    }

    /// <summary>Up is positive.</summary>
    public void MoveComponents(float deltaY)
    {
        if (deltaY == 0f)
            return;
        bool isUp = deltaY > 0f;
        m_Leaving.Clear();
        for (int i = 0; i < m_ComponentQueue.Count; i++)
        {
            var item = m_ComponentQueue[isUp ? i : ^(i + 1)];
            if (isUp ? Bottom(item) + deltaY > m_MaxComponentPositionY : Top(item) + deltaY < m_MinComponentPositionY)
                m_Leaving.Add(item);
            else
            {
                Place(item, item.Transform.LocalPosition.Y + deltaY);
                SetVisibleComponent(item);
            }
        }

        // when all have left, the column begins anew at the window's edge
        m_ComponentQueue.RemoveRange(isUp ? 0 : m_ComponentQueue.Count - m_Leaving.Count, m_Leaving.Count);
        foreach (var item in m_Leaving)
        {
            if (isUp)
                MoveComponentToBottom(item, ScrollDirection.Up, 0f);
            else
                MoveComponentToTop(item, ScrollDirection.Down, 0f);
            SetVisibleComponent(item);
        }
        FindSelectedComponent();
    }

    /// <summary>Going down, an item for which there is no room below goes on top instead.</summary>
    public void MoveComponentToBottom(SceneObject item, ScrollDirection direction, float deltaY)
    {
        m_ComponentQueue.Remove(item);
        if (m_ComponentQueue is [.., var last] && direction == ScrollDirection.Down && Bottom(last) < m_MinComponentPositionY)
        {
            MoveComponentToTop(item, direction, deltaY);
            return;
        }
        Place(item, (m_ComponentQueue is [.., var bottom] ? Bottom(bottom) + deltaY : m_MaxComponentPositionY) - HalfHeight(item));
        m_ComponentQueue.Add(item);
    }

    /// <summary>Going up, an item for which there is no room on top goes below instead.</summary>
    public void MoveComponentToTop(SceneObject item, ScrollDirection direction, float deltaY)
    {
        m_ComponentQueue.Remove(item);
        if (m_ComponentQueue is [var first, ..] && direction == ScrollDirection.Up && Top(first) + 2f * HalfHeight(item) > m_MaxComponentPositionY)
        {
            MoveComponentToBottom(item, direction, deltaY);
            return;
        }
        Place(item, (m_ComponentQueue is [var top, ..] ? Top(top) + deltaY : m_MinComponentPositionY) + HalfHeight(item));
        m_ComponentQueue.Insert(0, item);
    }

    public void SetVisibleComponent(SceneObject item) => item.IsActive = Bottom(item) <= m_MaxComponentPositionY && Top(item) >= m_MinComponentPositionY;

    public void Cleanup()
    {
        CancelTouches();
        m_TouchableCtrl?.UnregisterTouchComponent();
        m_ComponentQueue.Clear();
        (m_TouchableCtrl, m_SelectedComponent, m_GlideLeft) = (null, null, 0f);
    }

    private static void Place(SceneObject item, float y) => item.Transform.LocalPosition = new(0f, y, ITEM_DEPTH);

    private float HalfHeight(SceneObject thing) => (thing.Get<Renderer>()?.Bounds.Extents.Y ?? 0f) / Transform.LocalScale.Y;

    private float Top(SceneObject item) => item.Transform.LocalPosition.Y + HalfHeight(item);

    private float Bottom(SceneObject item) => item.Transform.LocalPosition.Y - HalfHeight(item);

    private void SetSounding(bool isSounding)
    {
        if (m_ClickSound is null || m_IsSounding == isSounding)
            return;
        m_IsSounding = isSounding;
        if (isSounding)
            AudioManager.Instance?.PlayLoopingSFX(SOUND_TAG, m_ClickSound, 1f, fadeIn: false);
        else
            AudioManager.Instance?.StopLoopingSFX(SOUND_TAG, fadeOut: false);
    }
}
