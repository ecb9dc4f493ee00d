/*
 * Builds explicit key navigation between the controls of a screen and renews it after layout
 * changes. NavigationGroup collects the controls beneath it and lets SelectableExtensions find the
 * nearest neighbour of each in four directions. A class derived from NavigationLayout decides in
 * UpdateNavigationLinks what to link; Initialize runs that once and subscribes it to the canvas
 * events, and OnDestroy unsubscribes it.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Links the controls below it, so that the arrow keys lead from one to the next.</summary>
public sealed class NavigationGroup : Component
{
    private Control[] m_Selectables = [];

    public IReadOnlyList<Control> Selectables => m_Selectables;

    protected override void OnCreate() => UpdateChildSelectables();

    /// <summary>
    /// Inactive controls are collected as well and get links of their own, but the search passes
    /// over them as targets while they are hidden.
    /// </summary>
    public void UpdateChildSelectables() => m_Selectables = [.. GetAllInChildren<Control>(includeInactive: true)];

    public void UpdateNavigationLinks()
    {
        // Children may have come or gone since the last call, and links to old ones would lead
        // nowhere.
        UpdateChildSelectables();
        foreach (var selectable in m_Selectables)
        {
            // A control without navigation keeps that setting, and the search doesn't offer it as
            // a neighbour either.
            if (selectable.Navigation.Mode == NavigationMode.None)
                continue;
            selectable.Navigation = new()
            {
                Mode = NavigationMode.Explicit,
                Up = selectable.FindSelectableOnUp(m_Selectables),
                Down = selectable.FindSelectableOnDown(m_Selectables),
                Left = selectable.FindSelectableOnLeft(m_Selectables),
                Right = selectable.FindSelectableOnRight(m_Selectables),
            };
        }
    }
}

/// <summary>Links the groups of a screen anew whenever its layout has changed.</summary>
public abstract class NavigationLayout : Component
{
    private CanvasElementEvents? m_CanvasElementEvents;

    protected override void OnDestroy()
    {
        // Still null if the object goes before Initialize was called; then nothing was subscribed.
        if (m_CanvasElementEvents is null)
            return;
        m_CanvasElementEvents.LayoutCompleted -= UpdateNavigationLinks;
        m_CanvasElementEvents.Rebuilt -= UpdateNavigationLinks;
    }

    public abstract void UpdateNavigationLinks();

    public virtual void Initialize(CanvasElementEvents events)
    {
        m_CanvasElementEvents = events;
        // The events only tell of later changes, so the first links are made directly.
        UpdateNavigationLinks();
        events.LayoutCompleted += UpdateNavigationLinks;
        events.Rebuilt += UpdateNavigationLinks;
    }
}

public static class NavigationExtensions
{
    public static Navigation Clone(this Navigation navigation)
        => new() { Mode = navigation.Mode, Up = navigation.Up, Down = navigation.Down, Left = navigation.Left, Right = navigation.Right };
}
