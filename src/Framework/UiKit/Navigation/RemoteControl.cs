namespace KorvoStudios.KorvoUI;

// Scenes that are shared with the maker's television apps carry these. Without a remote control they do nothing.

public sealed class AppleTVHighlightedColor : Component;

public sealed class AppleTVScrollBar : ScrollBar;

public sealed class AutoSelectCloseButton : Component;

public sealed class AutoSelectScrollBar : Component;

/// <summary>How fast a list scrolls while a key of the remote control is held.</summary>
public sealed class ScrollInputModifier : Component
{
    [Authored] public float m_ScrollActionsPerSecond = 100f;
    [Authored] public float m_ScrollRepeatDelay = 0.5f;
    [Authored] public float m_InitialActionsPerSecond;
    [Authored] public float m_InitialRepeatDelay;
    [Authored] public KUIEventSystem? m_EventSystem;
    [Authored] public SceneObject? m_LastSelected;
}
