/*
 * Links run in two passes: the button group first wires its own controls, then the close button is
 * joined to them above.
 */
namespace KorvoStudios.KorvoUI.Views.Dialogs;

/// <summary>Leads the arrow keys among a dialog's buttons, and up from each of them to the close button.</summary>
public sealed class DialogNavigationLayout : NavigationLayout
{
    [Authored] public NavigationGroup? m_ButtonNavigationGroup;
    [Authored] public Control? m_CloseButton;

    public override void UpdateNavigationLinks()
    {
        if (m_ButtonNavigationGroup is null)
            return;
        // Must come first, since the loop below copies each Navigation and replaces only Up; run
        // later, the group could overwrite that link.
        m_ButtonNavigationGroup.UpdateNavigationLinks();
        // A missing or idle close button leaves the group's links as they are.
        if (m_CloseButton is not { IsRunning: true })
            return;
        SetCloseButtonNavigation(m_CloseButton, m_ButtonNavigationGroup.Selectables);
        foreach (var selectable in m_ButtonNavigationGroup.Selectables)
            selectable.Navigation = selectable.Navigation with { Up = m_CloseButton };
    }

    private static void SetCloseButtonNavigation(Control closeButton, IReadOnlyList<Control> buttons)
        => closeButton.Navigation = new() { Mode = NavigationMode.Explicit, Down = closeButton.FindNearestSelectable(buttons) };
}
