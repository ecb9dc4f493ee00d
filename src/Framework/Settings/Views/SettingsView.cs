using System.Globalization;
using KorvoStudios.Settings.Configurations;
using KorvoStudios.Settings.Initialization;
using KorvoStudios.Settings.Views.Sections;

namespace KorvoStudios.Settings.Views;

/// <summary>The parents' screen: a list of rows, each of which decides by the configuration whether it shows.</summary>
public sealed class SettingsView : KUIView
{
    private static readonly string[] IGNORED_CAMERAS = ["GUICamera"];

    /// <summary>Its children are the rows.</summary>
    [Authored] public SceneObject? m_Content;

    private readonly List<SceneObject> m_CustomRows = [];
    private List<SettingsSection> m_Sections = [];
    private bool m_HasCamerasOff;

    public SettingsConfiguration? Configuration { get; private set; }

    // a view can be dropped without being closed
    protected override void OnDestroy()
    {
        base.OnDestroy();
        LetGo();
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        SettingsInitializer.ConfigurationUpdated += SetConfiguration;
        SetConfiguration(SettingsInitializer.Configuration);
    }

    protected override void OnViewOpened()
    {
        // first: whoever is told of the opening may close the view
        SetCamerasOff(true);
        base.OnViewOpened();
    }

    public override void GainFocus(Dictionary<string, object?>? parameters)
    {
        UpdateSections();
        base.GainFocus(parameters);
    }

    protected override void OnViewClosed()
    {
        LetGo();
        base.OnViewClosed();
        AgeGateTelemetry.ClearAgeGateTelemetry();
    }

    public void SetConfiguration(SettingsConfiguration? configuration)
    {
        if (configuration is null)
            return;
        Configuration = configuration;
        AddCustomRows(configuration.CustomButtons);
        foreach (var part in GetAllInChildren<ISettingsConfigurable>(includeInactive: true))
            part.Configuration = configuration;
        SetStyle(m_Style);
        m_Sections = GetAllInChildren<SettingsSection>(includeInactive: true);
        UpdateSections();
    }

    private void UpdateSections() => m_Sections.ForEach(section => section.UpdateEnabledStatus());

    private void AddCustomRows(List<Template?> templates)
    {
        m_CustomRows.ForEach(row => row.DestroyNow());
        m_CustomRows.Clear();
        if (m_Content is not { Transform: var list })
            return;
        foreach (var template in templates.OfType<Template>())
        {
            var row = template.Instantiate(m_Content);
            m_CustomRows.Add(row);
            row.Transform.LocalScale = Vector3.One;
            if (row.Name.Length < 5 || !int.TryParse(row.Name.AsSpan(3, 2), NumberStyles.None, CultureInfo.InvariantCulture, out int place))
            {
                row.Transform.SiblingIndex = int.Max(0, list.ChildCount - 2);
                continue;
            }
            row.Transform.SiblingIndex = int.Min(place, list.ChildCount - 1);
            for (int i = place + 1; i < list.ChildCount; i++)
                list.GetChild(i).Owner.Name = $"Row{i:00}";
        }
    }

    private void LetGo()
    {
        SettingsInitializer.ConfigurationUpdated -= SetConfiguration;
        SetCamerasOff(false);
    }

    // Only on a change: this view is destroyed after the next one has come, and must not undo what that has set.
    private void SetCamerasOff(bool areOff)
    {
        if (m_HasCamerasOff == areOff || CameraManager.Current is not { } cameras)
            return;
        m_HasCamerasOff = areOff;
        cameras.SetAllCamerasEnabled(!areOff, IGNORED_CAMERAS);
    }
}
