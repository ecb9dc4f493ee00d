using KorvoStudios.Settings.Configurations;

namespace KorvoStudios.Settings.Views.Sections;

/// <summary>A row of the settings. The configuration can hide it by its id.</summary>
public class SettingsSection : KUIExpandableSection, ISettingsConfigurable, IKUIStylable
{
    [Authored] public KUIImage? m_Background;
    [Authored] public KUIText? m_Label;
    [Authored] public Rectangle? m_SectionContainer;

    /// <summary>One of <see cref="SettingsConfiguration.SectionIds"/>.</summary>
    [Authored] public string m_SectionId = "";

    protected SettingsConfiguration? m_Configuration;

    public virtual SettingsConfiguration? Configuration { set => SetConfiguration(value); }

    public virtual KUIStyleResource? Style
    {
        set
        {
            if (value is null)
                return;
            m_Background?.Color = value.NeutralColor;
            m_Label?.Color = value.ButtonTextColors.Normal;
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        RegisterDelegates();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        UnregisterDelegates();
    }

    public virtual void UpdateEnabledStatus() => m_SectionContainer?.Owner.IsActive = IsSectionEnabled();

    protected virtual void Initialize(SettingsConfiguration configuration) { }

    protected virtual bool IsSectionEnabled() => m_Configuration?.IsSectionEnabled(m_SectionId) ?? false;

    protected virtual void SetConfiguration(SettingsConfiguration? configuration)
    {
        m_Configuration = configuration;
        if (configuration is not null && IsSectionEnabled())
            Initialize(configuration);
        else
            m_SectionContainer?.Owner.IsActive = false;
    }

    protected virtual void RegisterDelegates() { }

    protected virtual void UnregisterDelegates() { }
}

/// <summary>A row that leads to an address, and shows only while there is one.</summary>
public sealed class UrlSection : SettingsSection
{
    [Authored] public SettingsConfiguration.eUrlType m_UrlType;

    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && m_Configuration?.GetUrl(m_UrlType).Length > 0;
}

/// <summary>Shows only while the game has a page in a store.</summary>
public sealed class RateThisAppSection : SettingsSection
{
    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && RateThisAppManager.Instance.HasProductPage;
}

/// <summary>Shows only in a game that has said what a reset does.</summary>
public sealed class ResetSection : SettingsSection
{
    [Authored] public KUIButton? m_ResetButton;

    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && SettingsConfiguration.ResetHandler is not null;

    protected override void RegisterDelegates() => m_ResetButton?.Released += OnResetButtonReleased;

    protected override void UnregisterDelegates() => m_ResetButton?.Released -= OnResetButtonReleased;

    private void OnResetButtonReleased(IKUIButton button) => SettingsConfiguration.ResetHandler?.ShowConfirmationPrompt();
}
