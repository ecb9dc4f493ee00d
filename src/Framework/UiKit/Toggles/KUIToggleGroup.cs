namespace KorvoStudios.KorvoUI;

/// <summary>A toggle group that tells which of its toggles is on now.</summary>
public sealed class KUIToggleGroup : ToggleGroup
{
    private readonly List<Toggle> m_Toggles = [];
    private Toggle? m_SelectedToggle;

    /// <summary>None when all are off.</summary>
    public event Action<Toggle?>? ActiveToggleChanged;

    /// <summary>Listens to the toggle. Only one whose own group this is switches the others off.</summary>
    public void AddToggle(Toggle? toggle)
    {
        if (toggle is null || m_Toggles.Contains(toggle))
            return;
        Register(toggle);
        toggle.Changed += OnToggleValueChanged;
        m_Toggles.Add(toggle);
    }

    public void RemoveToggle(Toggle? toggle)
    {
        if (toggle is null || !m_Toggles.Remove(toggle))
            return;
        Unregister(toggle);
        toggle.Changed -= OnToggleValueChanged;
    }

    public Toggle? GetActiveToggle() => FindActive();

    private void OnToggleValueChanged(bool isOn)
    {
        var active = GetActiveToggle();
        if (active == m_SelectedToggle)
            return;
        m_SelectedToggle = active;
        ActiveToggleChanged?.Invoke(active);
    }
}
