namespace KorvoStudios.KorvoSettings;

/// <summary>Leads the arrow keys from row to row, and through a row that is open.</summary>
public sealed class KorvoSettingsNavigationLayout : NavigationLayout
{
    /// <summary>From top to bottom.</summary>
    [Authored] public List<NavigationGroup> m_NavigationGroups = [];

    [Authored] public Control? m_LeftNavigationSelectable;
    [Authored] public Control? m_RightNavigationSelectable;

    private List<KUIExpandableLayoutElement> m_Expandables = [];

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var expandable in m_Expandables)
        {
            expandable.Opened -= UpdateNavigationLinks;
            expandable.Closed -= UpdateNavigationLinks;
        }
    }

    public override void Initialize(CanvasElementEvents events)
    {
        base.Initialize(events);
        m_Expandables = GetAllInChildren<KUIExpandableLayoutElement>(includeInactive: true);
        foreach (var expandable in m_Expandables)
        {
            expandable.Opened += UpdateNavigationLinks;
            expandable.Closed += UpdateNavigationLinks;
        }
    }

    public override void UpdateNavigationLinks()
    {
        var groups = m_NavigationGroups.FindAll(group => group.Exists() && group.Owner.IsActiveInHierarchy);
        groups.ForEach(group => group.UpdateNavigationLinks());
        for (int i = 0; i < groups.Count; i++)
        {
            foreach (var control in groups[i].Selectables)
            {
                var ways = control.Navigation;
                control.Navigation = ways with
                {
                    Up = ways.Up ?? Nearest(control, i - 1),
                    Down = ways.Down ?? Nearest(control, i + 1),
                    Left = ways.Left ?? m_LeftNavigationSelectable,
                    Right = ways.Right ?? m_RightNavigationSelectable,
                };
            }
        }

        Control? Nearest(Control control, int group) => control.FindNearestSelectable(groups.ElementAtOrDefault(group)?.Selectables ?? []);
    }
}
