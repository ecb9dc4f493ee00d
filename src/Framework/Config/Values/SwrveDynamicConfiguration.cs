namespace Framework;

/// <summary>What most configurations are.</summary>
public abstract class SwrveDynamicConfiguration : FilterableConfiguration
{
    public bool UseVersionedResources { get; set; } = true;

    /// <summary>Offers the accepted document again, for a service that changes single values of it.</summary>
    public void OnSwrveResourcesUpdated() => Reload(m_Configuration?.Clone() ?? new JSONFile());
}
