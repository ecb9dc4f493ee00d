namespace Vantor;

/// <summary>Fades its object and all below it together, and keeps fingers away from them.</summary>
[OnePerObject]
public sealed class CanvasGroup : Component
{
    [Authored] private bool m_IsInteractable = true;

    [Authored] public float Alpha { get; set; } = 1f;

    /// <summary>Off: touches go through to whatever lies behind.</summary>
    [Authored] public bool BlocksHits { get; set; } = true;

    /// <summary>Off: all controls look and act disabled.</summary>
    public bool IsInteractable
    {
        get => m_IsInteractable;
        set
        {
            if (m_IsInteractable == value)
                return;
            m_IsInteractable = value;
            TellControls();
        }
    }

    protected internal override void OnEnable() => TellControls();

    protected internal override void OnDisable() => TellControls();

    private void TellControls()
    {
        if (!IsAttached)
            return;
        foreach (var control in GetAllInChildren<Control>())
            control.OnGroupChanged();
    }
}
