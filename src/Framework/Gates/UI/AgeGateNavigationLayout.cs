/*
 * Links each active group's keys first, and only then joins them to the close button, because the
 * second step fills just the Up links that the first has left empty.
 */
namespace KorvoStudios.AgeGates.UI;

/// <summary>Leads the arrow keys among the keys that show, and up from their top row to the close button.</summary>
public sealed class AgeGateNavigationLayout : NavigationLayout
{
    [Authored] public NavigationGroup[] m_NavigationGroups = [];
    [Authored] public Control? m_CloseButton;

    public override void UpdateNavigationLinks()
    {
        foreach (var group in m_NavigationGroups.Where(group => group.Exists() && group.Owner.IsActiveInHierarchy))
        {
            group.UpdateNavigationLinks();
            if (m_CloseButton is null)
                continue;
            SetCloseButtonNavigation(group);
            foreach (var selectable in group.Selectables)
                selectable.Navigation = selectable.Navigation with { Up = selectable.Navigation.Up ?? m_CloseButton };
        }
    }

    /// <summary>
    /// Explicit mode makes the Down link set here count. With several active groups, the last one
    /// handled decides where it leads.
    /// </summary>
    public void SetCloseButtonNavigation(NavigationGroup group)
        => m_CloseButton?.Navigation = m_CloseButton.Navigation with { Mode = NavigationMode.Explicit, Down = m_CloseButton.FindNearestSelectable(group.Selectables) };
}
