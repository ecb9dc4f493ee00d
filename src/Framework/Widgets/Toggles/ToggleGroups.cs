/*
 * Two ways to tie widgets together by observing them: ToggleButtonGroup answers a fire by
 * switching its toggles so that the fired number is on, and TouchableGroup copies the touch lock
 * of whichever widget reports into the state of the whole list. Both register with their lists in
 * OnStart.
 */
namespace Framework;

/// <summary>Of its toggles the one that was tapped last is on. Its observers hear that one's number.</summary>
public class ToggleButtonGroup : Subject, IObserver
{
    [Authored] public List<UIToggleButton> m_ToggleBtnList = [];

    public int Priority { get; set; }

    protected override void OnStart() => m_ToggleBtnList.RegisterWithAll(this);

    public virtual void OnNotify(ISubject subject, object? args)
    {
        if (subject is not UIToggleButton toggle || args is not ButtonComponent.ButtonState.ButtonFire)
            return;
        // A toggle has already flipped itself when its fire arrives, so tapping the one that is on
        // turns it off, and this turns it on again. SetButtonOn tells nobody, so no fire comes
        // back here.
        SetActiveButton(toggle.m_UIButtonID);
        NotifyObservers((object)toggle.m_UIButtonID);
    }

    public virtual void SetActiveButton(int id)
    {
        foreach (var toggle in m_ToggleBtnList)
        {
            // Toggles that share the number all go on; a number that none has turns all off.
            if (toggle.Exists())
                toggle.SetButtonOn(toggle.m_UIButtonID == id);
        }
    }
}

/// <summary>Marks all its widgets as deactive while one of them is held.</summary>
public sealed class TouchableGroup : Component, IObserver
{
    [Authored] public List<BaseTouchable> baseTouchableList = [];

    public int Priority { get; set; }

    public bool IsActive { get; private set; }

    protected override void OnStart() => RegisterBaseTouchableList(0);

    public void RegisterBaseTouchableList(int priority)
    {
        Priority = priority;
        baseTouchableList.RegisterWithAll(this);
    }

    public void OnNotify(ISubject subject, object? args)
    {
        // A toggle sets its lock before it reports a press and lifts it before a fire or cancel,
        // so the lock is current here.
        if (subject is BaseTouchable touchable)
            SetActive(!touchable.IsTouchLocked);
    }

    public void SetActive(bool isActive)
    {
        foreach (var touchable in baseTouchableList)
            touchable.m_State = isActive ? BaseTouchable.BaseTouchableState.isActive : BaseTouchable.BaseTouchableState.isDeactive;
        IsActive = isActive;
    }
}
