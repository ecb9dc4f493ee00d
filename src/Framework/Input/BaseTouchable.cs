namespace Framework;

/// <summary>Base of the widgets that fingers reach: observed, switched on and off, numbered by their owners.</summary>
public abstract class BaseTouchable : Subject
{
    [Authored] protected bool m_IsActive = true;
    [Authored] protected bool m_activeStateOverride;
    [Authored] protected int m_objKey = -1;
    [Authored] protected int m_groupKey = -1;

    /// <summary>Written by buttons as they are pressed and released.</summary>
    public BaseTouchableState m_State;

    public enum BaseTouchableState
    {
        isActive,
        isDeactive,
    }

    /// <summary>Held down as part of a group that takes one press at a time.</summary>
    public bool IsTouchLocked { get; set; }

    public int GetObjKey() => m_objKey;

    public void SetObjKey(int key) => m_objKey = key;

    public int GetGroupKey() => m_groupKey;

    public void SetGroupKey(int key) => m_groupKey = key;

    /// <summary>Whether the widget reacts to touches.</summary>
    public bool IsActive() => m_IsActive;

    /// <summary>Changes nothing while the state is overridden.</summary>
    public void SetActive(bool isActive)
    {
        if (!m_activeStateOverride)
            m_IsActive = isActive;
    }

    public bool IsActiveStateOverride() => m_activeStateOverride;

    public void SetActiveStateOverride(bool isOverridden) => m_activeStateOverride = isOverridden;
}
