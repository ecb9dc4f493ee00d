namespace Framework;

/// <summary>What most configurations are.</summary>
public abstract class SwrveDynamicConfiguration : FilterableConfiguration
{
    public bool UseVersionedResources { get; set; } = true;

    /// <summary>Always none: there is no outside service that gives versions of resources.</summary>
    public int? GetResourceVersion() => null;

    /// <summary>Offers the accepted document again, for a service that changes single values of it.</summary>
    public void OnSwrveResourcesUpdated() => Reload(m_Configuration?.Clone() ?? new JSONFile());
}
