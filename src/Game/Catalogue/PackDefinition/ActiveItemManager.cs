/*
 * Answers whether an item's name is on the loaded inactive list. Initialize creates and loads that
 * list once; until then IsInactive says false for any name.
 */
namespace Game;

/// <summary>Knows the items that are switched off from afar.</summary>
public sealed class ActiveItemManager
{
    private static readonly EngineLocal<ActiveItemManager?> s_Instance = new();

    private ActiveItemManagerConfiguration? m_Configuration;

    public static ActiveItemManager Instance => s_Instance.Value ??= new ActiveItemManager();

    /// <summary>
    /// Looks without creating the manager, which reading Instance would do.
    /// </summary>
    public static bool IsInstanceNull => s_Instance.Value == null;

    public void Initialize()
    {
        if (m_Configuration != null)
            return;
        m_Configuration = DynamicConfiguration.Create<ActiveItemManagerConfiguration>();
        m_Configuration.Load();
    }

    public bool IsInactive(string itemName) => m_Configuration?.InactiveItems.Contains(itemName) ?? false;
}
