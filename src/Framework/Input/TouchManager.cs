namespace Framework;

/// <summary>
/// Brings every finger to the objects under it: a new touch is offered by priority, then nearness, until a handler
/// claims and swallows it; what the finger does afterwards goes to those who claimed it.
/// </summary>
[FrameOrder(-1000)]
public class TouchManager : SingletonComponent<TouchManager>
{
    private const string DEKORVO_TAG = "TOUCHMANAGER";
    private const int DEFAULT_MAX_TOUCHES = 5;

    /// <summary>In screen pixels. A finger that is still so near to where it came down has not set out.</summary>
    private const float REST_TOLERANCE = 30f;
    private const float LONGEST_SLIP = 90f;

    private readonly List<TouchHandler> m_TouchHandlers = [];
    private readonly Dictionary<SceneObject, TouchHandler> m_Owners = [];
    private readonly List<TouchHandler> m_ActiveTouchHandlers = [];
    private readonly List<TouchHandler> m_ActiveTouchHandlersToRemove = [];
    private readonly List<TouchHandler> m_AllowedTouchHandlers = [];
    private readonly Dictionary<int, List<sTouchHit>> m_PreviousTouchHits = [];
    private readonly List<Camera> m_Cameras = [];
    private readonly List<ColliderHit> m_Struck = [];
    private readonly List<Collider> m_Covering = [];
    private bool m_IsHandlingTouches = true;

    public event Action<TouchEvent>? OnTouchBegan;

    public event Action<TouchEvent>? OnTouchMoved;

    public event Action<TouchEvent>? OnTouchEnded;

    /// <summary>Switched off, no touch is read, and the fingers held are cancelled.</summary>
    public bool IsHandlingTouches
    {
        get => m_IsHandlingTouches;
        set
        {
            if (m_IsHandlingTouches && !value)
                CancelAllTouches();
            m_IsHandlingTouches = value;
        }
    }

    public int MaxTouchesCount { get; set; } = DEFAULT_MAX_TOUCHES;

    public ITouchManagerSorter? TouchManagerSorter { get; set; }

    /// <summary>Something is in her hand: a thing of the picture, or one on its way out of the menu.</summary>
    internal bool IsHolding => m_ActiveTouchHandlers.Exists(static handler => handler.m_IsHeld && handler.m_claimedTouches.Count > 0);

    protected override void Initialize()
    {
        base.Initialize();
        if (m_Cameras.Count == 0 && Camera.Main is { } camera)
            AddCamera(camera);
    }

    protected override void OnUpdate()
    {
        if (m_IsHandlingTouches)
            UpdateTouchInput();
    }

    protected override void Clear()
    {
        base.Clear();
        m_TouchHandlers.Clear();
        m_Owners.Clear();
        m_ActiveTouchHandlers.Clear();
        m_ActiveTouchHandlersToRemove.Clear();
    }

    public static bool IsAppleTV() => DeviceInfo.Platform == DevicePlatform.TvOS;

    /// <summary>A phone lends its touches to a tool on the desktop.</summary>
    public static bool IsUsingVantorRemote() => DeviceInfo.Platform is DevicePlatform.MacEditor or DevicePlatform.WindowsEditor && Touches.Count > 0;

    /// <summary>One pass over the fingers on the screen.</summary>
    /// <param name="modify">Changes each sample before it is dealt with.</param>
    public void UpdateTouchInput(Func<TouchEvent, TouchEvent>? modify = null)
    {
        var touches = Touches.All;
        for (int i = 0; i < touches.Length && i < MaxTouchesCount && m_IsHandlingTouches; i++)
        {
            var touch = new TouchEvent(touches[i]);
            if (touch.phase == TouchPhase.Began && !IsInsideCameras(touch.position))
            {
                touch.phase = TouchPhase.Canceled;
                m_PreviousTouchHits.Remove(touch.fingerId);
            }
            HandleTouchEvent(modify == null ? touch : modify(touch));
        }

        // whoever switched them off as a finger came down would hold it for ever
        if (!m_IsHandlingTouches)
            CancelAllTouches();

        foreach (var handler in m_ActiveTouchHandlersToRemove)
        {
            // it hears no more of its fingers, and may be added again when they are long gone
            handler.m_claimedTouches.Clear();
            m_ActiveTouchHandlers.Remove(handler);
        }
        m_ActiveTouchHandlersToRemove.Clear();
    }

    /// <summary>One handler an object; a second one is refused with a warning.</summary>
    public void AddTouchHandler(TouchHandler handler)
    {
        // it may come back in the frame in which it left, with its fingers still down
        m_ActiveTouchHandlersToRemove.Remove(handler);

        var owner = handler.m_delegate?.Owner;
        if (owner == null || m_TouchHandlers.Contains(handler) || !m_Owners.TryAdd(owner, handler))
        {
            Dekorvo.LogWarning(DEKORVO_TAG, $"Didn't add touch handler on gameobject {owner?.Name} since it was already registered!");
            return;
        }
        m_TouchHandlers.Add(handler);
    }

    /// <summary>The fingers that it holds still reach it until the end of this pass.</summary>
    public void RemoveTouchHandler(TouchHandler handler)
    {
        if (!m_TouchHandlers.Remove(handler))
            return;
        if (handler.m_delegate?.Owner is { } owner)
            m_Owners.Remove(owner);
        if (m_ActiveTouchHandlers.Contains(handler) && !m_ActiveTouchHandlersToRemove.Contains(handler))
            m_ActiveTouchHandlersToRemove.Add(handler);
        m_AllowedTouchHandlers.Remove(handler);
    }

    public void AddCamera(Camera camera)
    {
        if (!HasCamera(camera))
            m_Cameras.Add(camera);
    }

    public void RemoveCamera(Camera camera) => m_Cameras.Remove(camera);

    public bool HasCamera(Camera camera) => m_Cameras.Contains(camera);

    public void CancelAllTouches()
    {
        foreach (var handler in m_TouchHandlers.ToArray())
            handler.CancelAllTouches();
    }

    /// <summary>What lies under that finger since it last moved. Nothing while it has not begun, or when it began outside.</summary>
    public IReadOnlyList<sTouchHit> GetRaycastHitsList(int fingerId) => m_PreviousTouchHits.GetValueOrDefault(fingerId) ?? [];

    /// <summary>Asked with every move of a finger.</summary>
    internal bool IsOver(int fingerId, SceneObject thing)
    {
        if (m_PreviousTouchHits.TryGetValue(fingerId, out var hits))
            foreach (var hit in hits)
                if (hit.ColliderTransform.Owner == thing)
                    return true;
        return false;
    }

    /// <summary>While any handler is listed here, only listed ones are offered new touches.</summary>
    public void AddToAllowableTouches(TouchHandler handler)
    {
        if (!m_AllowedTouchHandlers.Contains(handler))
            m_AllowedTouchHandlers.Add(handler);
    }

    public void AddToAllowableTouches(List<TouchHandler> handlers) => handlers.ForEach(AddToAllowableTouches);

    public void RemoveFromAllowableTouches(TouchHandler handler) => m_AllowedTouchHandlers.Remove(handler);

    public void RemoveFromAllowableTouches(List<TouchHandler> handlers) => handlers.ForEach(RemoveFromAllowableTouches);

    public void ClearAllowableTouches() => m_AllowedTouchHandlers.Clear();

    public void SetIsHandlingTouches(bool isHandling) => IsHandlingTouches = isHandling;

    public virtual List<sTouchHit> SortTouchHitsToBeProcessed(List<sTouchHit> hits)
        => TouchManagerSorter == null ? hits : TouchManagerSorter.SortTouchHitsToBeProcessed(hits);

    /// <summary>What a touch of the whole screen strikes in the view of a camera that draws into a texture.</summary>
    /// <param name="hits">Filled anew, nearest first.</param>
    public static void SimulateRenderTextureRaycastAll(Camera camera, Vector2 position, List<ColliderHit> hits)
    {
        var part = position / new Vector2(Screen.Width, Screen.Height) - new Vector2(0.5f);
        float height = 2f * camera.OrthographicSize, width = height * Screen.Width / Screen.Height;
        Colliders.FindHits(camera.Transform.ToWorld(new(part.X * width, part.Y * height, 0f)), Layers.ALL, hits);
    }

    private bool IsInsideCameras(Vector2 position)
    {
        foreach (var camera in m_Cameras)
            if (camera.Exists() && camera.PixelRect.Contains(position))
                return true;
        return false;
    }

    private void HandleTouchEvent(TouchEvent touch)
    {
        switch (touch.phase)
        {
            case TouchPhase.Began:
                OnTouchBegan?.Invoke(touch);
                Offer(touch);
                break;
            case TouchPhase.Moved:
                OnTouchMoved?.Invoke(touch);
                break;
            case TouchPhase.Ended:
                OnTouchEnded?.Invoke(touch);
                break;
        }
        if (touch.phase is not (TouchPhase.Began or TouchPhase.Stationary))
            Deliver(touch);
    }

    private void Offer(TouchEvent touch)
    {
        // it may have lifted while no touches were read: whoever still holds it would be dead to it
        Deliver(touch with { phase = TouchPhase.Canceled });

        var hits = GetTouchHits(touch);
        TransformableController.Held?.GiveWayTo(touch.fingerId);
        if (hits.Count == 0)
            return;

        foreach (var hit in SortTouchHitsToBeProcessed(hits))
        {
            var owner = hit.ColliderTransform.Owner;
            if (!owner.Exists() || !m_Owners.TryGetValue(owner, out var handler)
                || (m_AllowedTouchHandlers.Count > 0 && !m_AllowedTouchHandlers.Contains(handler))
                || handler.m_claimedTouches.ContainsKey(touch.fingerId)
                || !handler.TouchBegan(touch))
                continue;

            handler.m_claimedTouches[touch.fingerId] = touch;
            if (!m_ActiveTouchHandlers.Contains(handler))
                m_ActiveTouchHandlers.Add(handler);
            if (handler.m_swallowsTouches)
                return;
        }
    }

    /// <summary>Who claimed last is served first. A call may cancel other touches or change the screen.</summary>
    private void Deliver(TouchEvent touch)
    {
        if (touch.phase == TouchPhase.Ended && HasSlipped(touch))
            (touch.position, touch.deltaPosition) = (touch.position - touch.deltaPosition, default);
        for (int i = m_ActiveTouchHandlers.Count - 1; i >= 0; i--)
        {
            if (i >= m_ActiveTouchHandlers.Count)
                continue;
            var handler = m_ActiveTouchHandlers[i];
            if (!handler.m_claimedTouches.ContainsKey(touch.fingerId))
                continue;

            if (touch.phase == TouchPhase.Moved)
            {
                // handlers served before may have moved things: each one sees what lies there now
                GetTouchHits(touch);
                handler.TouchMoved(touch);
                continue;
            }
            if (touch.phase == TouchPhase.Ended)
                handler.TouchEnded(touch);
            else
                handler.TouchCanceled(touch);

            handler.m_claimedTouches.Remove(touch.fingerId);
            if (handler.m_claimedTouches.Count == 0)
                m_ActiveTouchHandlers.Remove(handler);
        }
    }

    /// <summary>
    /// Small hands slip as they lift, and on a slow machine that is one long step. Where something is there to be tapped, whoever had not
    /// set out before has tapped it. All else is there to be moved, also by a short push between two frames.
    /// </summary>
    private bool HasSlipped(TouchEvent touch)
    {
        if (touch.deltaPosition.Length() >= LONGEST_SLIP)
            return false;
        foreach (var handler in m_ActiveTouchHandlers)
            if (handler.m_TakesTaps && handler.m_claimedTouches.TryGetValue(touch.fingerId, out var begin)
                && Vector2.Distance(begin.position, touch.position - touch.deltaPosition) <= REST_TOLERANCE)
                return true;
        return false;
    }

    /// <summary>What lies under the touch, in order; kept as that finger's latest list.</summary>
    internal List<sTouchHit> GetTouchHits(TouchEvent touch)
    {
        if (!m_PreviousTouchHits.TryGetValue(touch.fingerId, out var hits))
            m_PreviousTouchHits.Add(touch.fingerId, hits = []);
        hits.Clear();
        foreach (var camera in m_Cameras)
            if (camera.Exists() && camera.Owner.IsActiveInHierarchy)
                FindHits(touch, camera, hits);
        return hits;
    }

    private void FindHits(TouchEvent touch, Camera camera, List<sTouchHit> hits)
    {
        m_Covering.Clear();
        if (camera.TargetTexture.Exists())
            SimulateRenderTextureRaycastAll(camera, touch.position, m_Struck);
        else
        {
            var point = camera.ScreenToWorld(new(touch.position, 0f));
            Colliders.FindHits(point, camera.LayerMask, m_Struck);
            Colliders.FindOver(new(point.X, point.Y), camera.LayerMask, m_Covering);
        }

        foreach (var struck in m_Struck)
            AddHit(new(touch.fingerId, default, struck), hits);
        foreach (var collider in m_Covering)
            AddHit(new(touch.fingerId, default, collider, camera), hits);
    }

    private void AddHit(sTouchHit hit, List<sTouchHit> hits)
    {
        if (!m_Owners.TryGetValue(hit.ColliderTransform.Owner, out var handler))
            return;
        hit.TouchPriority = handler.m_Priority;

        // of equals, the one that was found first stays in front: it is drawn on top
        int place = hits.Count;
        while (place > 0 && hit.CompareTo(hits[place - 1]) < 0)
            place--;
        hits.Insert(place, hit);
    }
}
