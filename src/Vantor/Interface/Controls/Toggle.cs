namespace Vantor;

/// <summary>Is on or off. In a group, switching one on switches the others off.</summary>
public class Toggle : Control
{
    [Authored] private bool m_IsOn;
    [Authored] private ToggleGroup? m_Group;

    public event Action<bool>? Changed;

    public ToggleGroup? Group
    {
        get => m_Group;
        set
        {
            m_Group?.Unregister(this);
            m_Group = value;
            m_Group?.Register(this);
        }
    }

    /// <summary>A group may refuse to be left without a toggle that is on.</summary>
    public bool IsOn
    {
        get => m_IsOn;
        set
        {
            if (m_IsOn == value || (!value && m_Group.Exists() && IsRunning && !m_Group.MaySwitchOff(this)))
                return;
            m_IsOn = value;
            if (value && m_Group.Exists())
                m_Group.SwitchOffOthers(this);
            Changed?.Invoke(value);
        }
    }

    internal override void OnCopied() => m_Group?.Register(this);

    // not when it is hidden: a toggle in a closed section is still one of its group
    protected internal override void OnDestroy()
    {
        m_Group?.Unregister(this);
        base.OnDestroy();
    }

    public override void OnPointerClick(PointerEvent pointer) => Switch();

    public override void OnSubmit() => Switch();

    private void Switch()
    {
        if (IsInteractable())
            IsOn = !IsOn;
    }
}

/// <summary>Lets at most one of its toggles be on: the one that was switched on, or joined while it was on, last.</summary>
public class ToggleGroup : Component
{
    private readonly List<Toggle> m_Registered = [];

    /// <summary>The toggle that is on can be switched off.</summary>
    [Authored] public bool AllowsNone { get; set; }

    public void Register(Toggle toggle)
    {
        if (m_Registered.Contains(toggle))
            return;
        m_Registered.Add(toggle);
        if (toggle.IsOn && toggle.Group == this)
            SwitchOffOthers(toggle);
    }

    public void Unregister(Toggle toggle) => m_Registered.Remove(toggle);

    /// <summary>The first one that is on, or none.</summary>
    protected Toggle? FindActive() => m_Registered.Find(static t => t.IsOn && t.Exists());

    internal bool MaySwitchOff(Toggle toggle) => AllowsNone || m_Registered.Exists(t => t != toggle && t.IsOn && t.Exists());

    internal void SwitchOffOthers(Toggle toggle)
    {
        foreach (var other in m_Registered.ToArray())
        {
            if (other != toggle && other.Group == this)
                other.IsOn = false;
        }
    }
}
