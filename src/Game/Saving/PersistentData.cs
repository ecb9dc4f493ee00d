namespace com.korvo.saving.cloud;

/// <summary>The number by which this installation is known to the game's own servers. It is made by chance and says nothing of the player.</summary>
public static class PersistentData
{
    private const string PRIVATE_SAVE_KEY = "KORVO_UNIQUE_USER_ID";

    private static readonly EngineLocal<string> m_PrivateId = new(() => "");

    /// <summary>Empty until loaded.</summary>
    public static string PrivateId => m_PrivateId.Value;

    /// <summary>Calls back once it is loaded: at once.</summary>
    public static void LoadData(Action loadComplete)
    {
        if (PrivateId.Length == 0)
        {
            m_PrivateId.Value = SaveManager.Instance.Load(PRIVATE_SAVE_KEY, "") ?? "";
            if (PrivateId.Length == 0)
            {
                m_PrivateId.Value = Guid.NewGuid().ToString();
                SaveManager.Instance.Save(PRIVATE_SAVE_KEY, PrivateId);
            }
        }
        loadComplete();
    }
}
