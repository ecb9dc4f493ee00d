namespace Framework;

/// <summary>A container that is stored as plain lists. Its owner calls these around storing and loading.</summary>
public interface IStoredAsList
{
    /// <summary>Fills the lists from the container.</summary>
    void OnBeforeSerialize();

    /// <summary>Rebuilds the container from the lists.</summary>
    void OnAfterDeserialize();
}
