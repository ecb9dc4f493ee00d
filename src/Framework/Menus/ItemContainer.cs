/*
 * Holds one entry in a menu and turns raw touches into a state and a sub-state that its observers
 * read. A touch runs through OnTouchBegan, OnTouchMoved and OnTouchEnded; the begin and the end
 * notify the menu, which is registered as an observer through ScrollController. In the other
 * direction the container observes the buttons inside its entry and passes their changes on, or
 * cancels the button when the menu's state forbids the touch. Observers must read the states
 * during the notification, because they are reset right after the end. Touches arrive from
 * OnStart, which registers the touch component, until it is unregistered.
 */
namespace Framework;

/// <summary>
/// One place of a menu. It shows one entry after another and tells its menu what a finger does to it: a touch, a tap,
/// or something that is neither.
/// </summary>
public class ItemContainer : SubjectObserver, ITouchable
{
    [Authored] public SoundClip? m_SFXTouchBegin;
    [Authored] public SoundClip? m_SFXTouchEnded;
    [Authored] public SoundClip? m_SFXTap;
    [Authored] public bool m_IsVertical;
    [Authored] public string m_ItemId = "";

    /// <summary>None: the interface's.</summary>
    [Authored] public Camera? m_AssignedCamera;

    /// <summary>From the finger to the container's middle, in world units.</summary>
    protected Vector3 m_OffSet;
    /// <summary>
    /// The container's own place on the screen when the touch began; its Z is the depth at which
    /// the grab offset is measured.
    /// </summary>
    protected Vector3 m_ScreenPoint;
    protected Vector3 m_LastTouchedPosition;
    protected Vector3 m_CurrentTouchedPosition;
    protected TouchableComponent? m_TouchableComponent;
    /// <summary>
    /// A fresh container rests in TouchEnd, a used one in TouchFail; CanTouchStart accepts both.
    /// </summary>
    protected TouchStates m_TouchState = TouchStates.TouchEnd;
    protected TouchSubStates m_TouchSubState = TouchSubStates.TouchFail;

    [Authored] private bool m_DetectButtons;
    [Authored] private ScrollDataItem? m_ScrollDataItem;
    [Authored] private TouchHandler.Priority m_TouchPriority = TouchHandler.Priority.Interface6;
    [Authored] private bool m_HandleMultipleTouch = true;
    [Authored] private SceneObject? m_Item;
    [Authored] private float m_MoveThreshold;

    /// <summary>
    /// Working list for ListenToButtons, cleared before each search.
    /// </summary>
    private readonly List<UIButton> m_Buttons = [];
    private BaseItemController? m_ScrollController;
    private bool m_IsAnimating;
    private Vector2 m_TouchBeginPosition;
    private Vector2 m_MoveThresholdOffset;

    public enum TouchStates
    {
        TouchStart,
        TouchMove,
        TouchEnd,
        TouchFail,
    }

    public enum TouchSubStates
    {
        TouchFail,
        TouchTap,
        TouchDrag,
    }

    public Vector3 CurrentTouchedPosition => m_CurrentTouchedPosition;

    public TouchHandler.Priority TouchPriority
    {
        get => m_TouchPriority;
        set
        {
            // Before registration the value is just stored, and RegisterTouchComponent picks it
            // up. Afterwards the component is taken out and registered again under the new
            // priority.
            m_TouchPriority = value;
            if (m_TouchableComponent == null)
                return;
            m_TouchableComponent.UnregisterTouchComponent();
            m_TouchableComponent.RegisterTouchComponent(value);
        }
    }

    /// <summary>Counts from the start on.</summary>
    public bool HandleMultipleTouch
    {
        get => m_HandleMultipleTouch;
        set => m_HandleMultipleTouch = value;
    }

    /// <summary>The entry that is shown; its buttons are listened to.</summary>
    public ScrollDataItem? ScrollDataItem
    {
        get => m_ScrollDataItem;
        set
        {
            if (m_ScrollDataItem != value)
            {
                if (value != null)
                    OnScrollDataItemChanged(value);
                // Both hooks run before the field changes, so an override that reads
                // ScrollDataItem still finds the old entry. This one also runs when the entry is
                // taken away, with null as the new one.
                OnItemChanged(m_ScrollDataItem, value);
                m_ScrollDataItem = value;
            }
            // Runs for an unchanged entry as well, so assigning the same entry again picks up
            // buttons that were added or removed since.
            ListenToButtons();
        }
    }

    /// <summary>What the entry displays, standing in this container.</summary>
    public SceneObject? Item
    {
        get => m_Item;
        set => m_Item = value;
    }

    /// <summary>Touches go through to the buttons inside the item.</summary>
    public bool DetectButtons
    {
        get => m_DetectButtons;
        set
        {
            m_DetectButtons = value;
            // The two are opposites: a container that swallowed its touches would keep them from
            // the buttons beneath.
            if (m_TouchableComponent != null)
                m_TouchableComponent.getTouchHandler().m_swallowsTouches = !value;
        }
    }

    /// <summary>A part of the screen that a finger may travel in a tap. 0: however far.</summary>
    public float MoveThreshold
    {
        get => m_MoveThreshold;
        set => m_MoveThreshold = value;
    }

    public TouchStates TouchState => m_TouchState;

    public TouchSubStates TouchSubState => m_TouchSubState;

    /// <summary>The menu; it observes its containers.</summary>
    public BaseItemController? ScrollController
    {
        get => m_ScrollController;
        set
        {
            // The former menu is dropped first, or it would go on hearing a container that it no
            // longer owns.
            if (m_ScrollController != null)
                UnregisterObserver(m_ScrollController);
            m_ScrollController = value;
            if (value != null)
                RegisterObserver(value);
        }
    }

    /// <summary>Meanwhile it takes no touch.</summary>
    public bool IsAnimating
    {
        get => m_IsAnimating;
        set => m_IsAnimating = value;
    }

    /// <summary>
    /// The finger is down, hasn't passed the move threshold, and no sub-state has been decided yet.
    /// </summary>
    public bool IsTapping => m_TouchState == TouchStates.TouchStart && m_TouchSubState == TouchSubStates.TouchFail;

    protected override void OnStart()
    {
        base.OnStart();
        // Must be set before registration, because OnTouchBegan converts positions with this
        // camera without a null check. An authored camera is kept.
        m_AssignedCamera ??= CameraManager.Instance.GUICamera;
        RegisterTouchComponent();
    }

    protected override void OnDestroy()
    {
        // the finger that holds it can't end its touch here any more, and the menu would wait for that
        if (m_TouchState is TouchStates.TouchStart or TouchStates.TouchMove)
        {
            (m_TouchState, m_TouchSubState) = (TouchStates.TouchEnd, TouchSubStates.TouchFail);
            // Has to come before ScrollController is cleared below, or the menu would no longer be
            // registered to hear it. ItemManager reads this pair of states as a cancelled touch.
            NotifyObservers();
        }
        base.OnDestroy();
        // Goes through the setter, which unregisters the menu as an observer.
        ScrollController = null;
        UnregisterTouchComponent();
        m_ScrollDataItem = null;
        m_Item = null;
        m_AssignedCamera = null;
        m_SFXTouchBegin = m_SFXTouchEnded = m_SFXTap = null;
    }

    /// <summary>A button inside the item has changed its state.</summary>
    public override void OnNotify(ISubject subject, object? args)
    {
        if (!m_DetectButtons || subject is not UIButton button || args is not ButtonComponent.ButtonState)
            return;
        // Each button state is held to the rule for the matching touch step. True passes the
        // button on to the menu, false cancels it, and null ignores states not listed.
        // ButtonCancel is true unconditionally, so a cancel is passed on and never answered with
        // another cancel.
        bool? isAllowed = button.State switch
        {
            ButtonComponent.ButtonState.ButtonDown => CanTouchStart(),
            ButtonComponent.ButtonState.ButtonUp => CanTouchMove(),
            ButtonComponent.ButtonState.ButtonFire => CanTouchEnd(),
            ButtonComponent.ButtonState.ButtonCancel => true,
            _ => null,
        };
        if (isAllowed == true)
            NotifyObservers(button);
        else if (isAllowed == false)
            button.CancelButton();
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        // A second finger is refused while the first one holds the container: CanTouchStart rules
        // out TouchMove, and the second test rules out TouchStart.
        if (!CanTouchStart() || m_TouchState == TouchStates.TouchStart)
            return false;
        m_TouchState = TouchStates.TouchStart;
        m_LastTouchedPosition = ToWorld(touch, 0f);
        m_ScreenPoint = m_AssignedCamera!.WorldToScreen(Transform.Position);
        // Measured at the container's own depth, unlike the touched positions, which use depth 0.
        // With the container at x 5 and the finger at x 3 the offset is 2, and adding it to a
        // later finger position keeps the grip.
        m_OffSet = Transform.Position - ToWorld(touch, m_ScreenPoint.Z);
        m_CurrentTouchedPosition = m_LastTouchedPosition;
        m_TouchBeginPosition = touch.position;
        NotifyObservers();
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        float travel = 0f;
        if (m_MoveThreshold > 0f)
        {
            // Travel counts from where the touch began, as a share of the screen, averaged over
            // both axes. On a 1000 by 500 screen, 100 pixels across and 50 down give (0.1 + 0.1) /
            // 2 = 0.1, which passes a threshold of 0.05.
            m_MoveThresholdOffset = (m_TouchBeginPosition - touch.position) / new Vector2(Screen.Width, Screen.Height);
            travel = (Math.Abs(m_MoveThresholdOffset.X) + Math.Abs(m_MoveThresholdOffset.Y)) / 2f;
        }
        // With a threshold of 0 the travel stays 0 too, so this returns and the touch can still
        // become a tap.
        if (travel <= m_MoveThreshold || !CanTouchMove())
            return;
        // Observers aren't told of this step. Its effect is that IsTapping turns false, so lifting
        // the finger is no longer a tap, even if it has come back to where it began.
        m_TouchState = TouchStates.TouchMove;
        UpdateTouchedPosition(touch);
    }

    /// <summary>Cancelled touches end here too.</summary>
    public virtual void OnTouchEnded(TouchEvent touch)
    {
        UpdateTouchedPosition(touch);
        // Only the tap depends on this check. EndTouch runs in either case, so that the container
        // can't stay stuck in a touch and the observers hear of its end.
        if (CanTouchEnd())
            CheckEndTapAction(touch);
        EndTouch(touch);
    }

    /// <summary>Gives what it displays back to the entry.</summary>
    public void AssignItemAsScrollDataItemChild()
    {
        if (m_Item.Exists() && m_ScrollDataItem.Exists())
            m_Item.Transform.SetParent(m_ScrollDataItem.Transform, keepWorld: false);
    }

    public void UnregisterTouchComponent()
    {
        m_TouchableComponent?.UnregisterTouchComponent();
        // From here on no tap is recognised, and TouchPriority only stores its value. Calling this
        // again does nothing.
        m_TouchableComponent = null;
    }

    protected void RegisterTouchComponent()
    {
        m_TouchableComponent = new TouchableComponent(this, swallowsTouches: !m_DetectButtons);
        m_TouchableComponent.RegisterTouchComponent(m_TouchPriority);
        m_TouchableComponent.getTouchHandler().m_HandleMultipleTouch = m_HandleMultipleTouch;
        m_TouchableComponent.getTouchHandler().m_TakesTaps = true;
    }

    /// <summary>
    /// IsMenuAtRest is true without a menu, so the controller is read only when there is one. The
    /// same holds for CanTouchMove.
    /// </summary>
    protected bool CanTouchStart()
        => !m_IsAnimating && m_TouchState != TouchStates.TouchMove && (IsMenuAtRest() || m_ScrollController!.AllowInputOnControllerMove);

    /// <summary>
    /// Adds the lock to the conditions: a locked item can be touched and tapped, but not moved.
    /// </summary>
    protected bool CanTouchMove()
        => !m_IsAnimating && IsItemUnlocked() && (IsMenuAtRest() || m_ScrollController!.AllowInputOnControllerMove);

    /// <summary>
    /// Stricter than the start: AllowInputOnControllerMove doesn't count here, so a finger that has
    /// moved the strip can't end in a tap.
    /// </summary>
    protected bool CanTouchEnd() => !m_IsAnimating && IsMenuAtRest();

    protected bool IsMenuAtRest() => m_ScrollController == null || !m_ScrollController.IsItemControllerMoved;

    /// <summary>
    /// Without an asset manager there are no locks, and each item counts as unlocked.
    /// </summary>
    protected bool IsItemUnlocked() => ScrollItemAssetManager.Instance is not { } assets || assets.IsUnlocked(m_ItemId);

    /// <summary>It was a tap when the finger lifts over this container and no other one lies on it, claimed or not.</summary>
    protected virtual void CheckEndTapAction(TouchEvent touch)
    {
        if (TouchManager.Current is null || m_TouchableComponent == null || !IsTapping)
            return;
        // Looks at all fingers, not just those this container was given. Only fingers that are
        // moving or resting count; one that has just come down or is lifting doesn't prevent the
        // tap.
        foreach (var other in Touches.All)
            if (other.FingerId != touch.fingerId && other.Phase is TouchPhase.Moved or TouchPhase.Stationary && IsUnder(other.FingerId))
                return;
        if (!IsUnder(touch.fingerId))
            return;
        PlayTapSFX();
        // TouchState is still TouchStart here; EndTouch completes the pair that stands for a tap.
        m_TouchSubState = TouchSubStates.TouchTap;
    }

    protected virtual void PlayTapSFX() => AudioManager.Instance?.PlaySFX(m_SFXTap);

    protected virtual void ResetTouchStates()
    {
        m_TouchState = TouchStates.TouchFail;
        m_TouchSubState = TouchSubStates.TouchFail;
    }

    protected virtual void OnItemChanged(ScrollDataItem? oldItem, ScrollDataItem? newItem)
    {
    }

    /// <summary>
    /// Called ahead of OnItemChanged, and only for an entry that isn't null.
    /// </summary>
    protected virtual void OnScrollDataItemChanged(ScrollDataItem newItem)
    {
    }

    protected void UpdateTouchedPosition(TouchEvent touch)
    {
        // The camera is null once the container is destroyed; the last position is kept then.
        if (m_AssignedCamera != null)
            m_CurrentTouchedPosition = ToWorld(touch, 0f);
    }

    /// <summary>Observers still read what the touch has become.</summary>
    protected void EndTouch(TouchEvent touch)
    {
        m_TouchState = TouchStates.TouchEnd;
        if (touch.phase == TouchPhase.Canceled)
            m_TouchSubState = TouchSubStates.TouchFail;
        // The order matters: the end state is set, observers read it, and only then is it reset.
        // Resetting first would hide a tap from them.
        NotifyObservers();
        ResetTouchStates();
    }

    protected Vector3 ToWorld(TouchEvent touch, float depth) => m_AssignedCamera!.ScreenToWorld(new(touch.position, depth));

    private bool IsUnder(int finger) => TouchManager.Instance.IsOver(finger, Owner);

    private void ListenToButtons()
    {
        // The old entry's buttons are let go before anything else, also when there is no new
        // entry; otherwise they would still report to this container.
        foreach (var subject in m_SubjectsList)
            subject.UnregisterObserver(this);
        m_SubjectsList.Clear();
        if (!m_ScrollDataItem.Exists() || !m_ScrollDataItem.m_ToBeDisplayed.Exists())
            return;

        m_Buttons.Clear();
        // Inactive buttons are included, so one that is shown later is already being listened to.
        m_ScrollDataItem.m_ToBeDisplayed.GetAllInChildren(m_Buttons, includeInactive: true);
        foreach (var button in m_Buttons)
            m_SubjectsList.Add(button);
        RegisterSubjectsList();
    }
}
