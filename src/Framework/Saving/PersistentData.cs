using System.Collections;

namespace com.korvo.saving.cloud;

/// <summary>
/// The names under which this installation is known: a private one, made by chance on the first start and kept for good, and a
/// public one that an accounts service may give.
/// </summary>
public static class PersistentData
{
    public const string PRIVATE_SAVE_KEY = "KORVO_UNIQUE_USER_ID";
    public const string PUBLIC_SAVE_KEY = "CloudSaveId";

    private const string DEKORVO_TAG = "CloudSaving";
    private const string NETWORK_PROFILE_KEY = "KorvoNetwork";
    private const string NETWORK_ID = "KorvoID";

    private static readonly EngineLocal<State> s_State = new(() => new State());

    /// <summary>Empty before <see cref="LoadData"/>, as the public one.</summary>
    public static string PrivateId => s_State.Value.PrivateId;

    public static string PublicId => s_State.Value.PublicId;

    /// <summary>The private name was made in this run.</summary>
    public static bool NewPrivateId => s_State.Value.NewPrivateId;

    /// <summary>Finds or makes the names, then calls back before it returns.</summary>
    public static void LoadData(Action? loadComplete = null)
    {
        var state = s_State.Value;
        if (state.PrivateId.Length == 0)
        {
            state.PrivateId = FindPrivateId() ?? MakePrivateId();
            LoadString(PUBLIC_SAVE_KEY, id => state.PublicId = id);
        }
        loadComplete?.Invoke();
    }

    public static void SavePublicId(string value)
    {
        s_State.Value.PublicId = value;
        SaveString(PUBLIC_SAVE_KEY, value);
    }

    /// <summary>Calls back at once; with an empty text when there is none.</summary>
    public static void LoadString(string key, Action<string>? stringLoaded) => stringLoaded?.Invoke(SaveManager.Instance.Load(key, "") ?? "");

    public static void SaveString(string key, string value) => SaveManager.Instance.Save(key, value, allowICloud: true);

    public static void Remove(string key) => SaveManager.Instance.Remove(key);

    private static string? FindPrivateId()
    {
        var store = SaveManager.Instance;
        if (store.ContainsEncryptedKey(PRIVATE_SAVE_KEY))
        {
            // earlier versions kept it in the signed file, which doesn't outlive a change of device
            store.AddEncryptedKey(PRIVATE_SAVE_KEY);
            string? secure = store.Load(PRIVATE_SAVE_KEY, "");
            store.Remove(PRIVATE_SAVE_KEY);
            if (!string.IsNullOrEmpty(secure))
                return Keep(secure, "-CloudSaving- Loaded Private ID from old source (encrypted save file)");
        }
        if (store.Load(PRIVATE_SAVE_KEY, "") is { Length: > 0 } id)
            return id;
        return KorvoJson.jsonDecode(store.Load(NETWORK_PROFILE_KEY, "")) is Hashtable profile && profile[NETWORK_ID] is string { Length: > 0 } networkId
            ? Keep(networkId, "-CloudSaving- Detected Korvo Network persistent data hashtable. Moving the private ID to current saved location as part of an update")
            : null;
    }

    private static string MakePrivateId()
    {
        s_State.Value.NewPrivateId = true;
        return Keep(Guid.NewGuid().ToString(), "-CloudSaving- Loaded Private ID");
    }

    private static string Keep(string id, string comment)
    {
        // whoever knows the name can speak for this installation: it stays out of the log
        Dekorvo.Log(DEKORVO_TAG, comment);
        SaveString(PRIVATE_SAVE_KEY, id);
        return id;
    }

    private sealed class State
    {
        public string PrivateId = "";
        public string PublicId = "";
        public bool NewPrivateId;
    }
}
