namespace Framework;

/// <summary>
/// A module's settings that can change without a new version of the game. They come from the document that the game ships
/// under "Configs/" and the <see cref="Key"/>, and from the newer one that a data server has sent. To use one: create it,
/// subscribe to <see cref="Updated"/>, which may be raised inside <see cref="Load()"/>, then load it.
/// </summary>
public abstract class DynamicConfiguration : SettingsAsset
{
    private const string DEBUG_TAG = nameof(DynamicConfiguration);

    /// <summary>How the sources are called in reports.</summary>
    public static readonly IReadOnlyDictionary<eLocation, string> LocationMap = new Dictionary<eLocation, string>
    {
        [eLocation.Local] = Locations.LOCAL,
        [eLocation.DataServer] = Locations.DATA_SERVER_CLIENT,
        [eLocation.Swrve] = Locations.SWRVE,
        [eLocation.SwrveAndDataServer] = Locations.SWRVE_AND_DSC,
        [eLocation.ABTest] = Locations.AB_TEST,
    };

    /// <summary>The document last accepted; none before the first one.</summary>
    protected JSONFile? m_Configuration;
    protected bool m_IsGdprComplianceRequired = true;

    private readonly Metadata m_Metadata = new();
    private Action<DynamicConfiguration>? m_Updated;
    private eLocation m_Location = eLocation.Local;
    private eLocation m_PreviousLocation = eLocation.None;
    private int m_Refusals;

    /// <summary>The last document was a copy from an earlier run: the operator may have mended it since.</summary>
    private bool m_IsKeptCopy;
    private DocumentReading? m_Reading;

    /// <summary>The fields that documents have changed, as they were before.</summary>
    private FieldSnapshot? m_Defaults;

    /// <summary>What any document may have, whatever its module reads.</summary>
    private protected static readonly string[] s_CommonMembers = [JSONFile.HASH_KEY, FilterableConfiguration.ROOT_JSON_KEY, Metadata.KEY];

    public enum eLocation { None = 0, Local = 1, DataServer = 2, Swrve = 4, SwrveAndDataServer = 6, ABTest = 8 }

    /// <summary>New content has been read. A listener is held once.</summary>
    public event Action<DynamicConfiguration>? Updated
    {
        add => Callbacks.AddOnce(ref m_Updated, value);
        remove => m_Updated -= value;
    }

    /// <summary>The server has answered, with or without new content.</summary>
    public event Action<DynamicConfiguration>? ServerResponseReceived;

    public abstract string Key { get; }

    /// <summary>Off: the content comes from the server alone, and until then the values that the constructor set hold.</summary>
    public virtual bool IsCacheEnabled => true;

    /// <summary>Where the content came from.</summary>
    public string Location => m_Location.ToString();

    /// <summary>The server has answered, be it with an error.</summary>
    public bool DidReceiveServerResponse { get; private set; }

    /// <summary>A new configuration that has loaded nothing yet.</summary>
    public static T Create<T>() where T : DynamicConfiguration, new()
    {
        var configuration = new T { Name = typeof(T).Name };
        configuration.OnEnable();
        return configuration;
    }

    /// <summary>The hash that the server adds to every document doesn't count.</summary>
    public static bool ContainsContent(JSONFile? document) => document?.Values.CountWithoutHash() > 0;

    public static bool IsInternalDevice() => Device.IsInternal;

    /// <summary>Nothing proves a device yet.</summary>
    public static bool IsDeviceAuthenticated() => false;

    protected virtual void OnEnable()
    {
        DataServerClient.OnDataServerInitialized += Connect;
        m_Metadata.VersionChanged += OnVersionChanged;
    }

    protected virtual void OnDisable()
    {
        DataServerClient.OnDataServerInitialized -= Connect;
        m_Metadata.VersionChanged -= OnVersionChanged;
    }

    protected sealed override void OnUnload() => OnDisable();

    public virtual void Load() => Load(Key);

    public virtual void Load(string key)
    {
        if (!IsCacheEnabled)
            DataServerClient.DeleteFromCache(key);
        string? path = DataServerClient.GetLocalFilePath(key);
        if (!DataServerClient.IsInstanceNull || path == null || !IsCacheEnabled)
        {
            Connect();
            return;
        }
        var document = new JSONFile();
        document.Initialize(path);
        ReloadLocal(key, document);
    }

    public void LoadFromJsonString(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return;
        var document = new JSONFile { FileKey = Key };
        document.ParseFromString(json);
        Reload(document);
    }

    /// <summary>
    /// Reads the module's values. May run twice for one document, so lists are made anew, never added to. What it throws
    /// is logged, and the document is refused. Members that it doesn't ask for are named in the log as mistakes: where one member
    /// decides whether another is read, say with <see cref="DocumentLookups.Expect"/> that both may be there.
    /// </summary>
    protected abstract void LoadFromJsonFile(JSONFile jsonFile);

    /// <summary>Takes the document over unless it says the same as the one before.</summary>
    public virtual void Reload(JSONFile document)
    {
        if (!ContainsContent(document))
            return;
        var previous = m_Configuration;
        m_IsKeptCopy = document.IsKeptCopy;
        TryRead(() =>
        {
            ReadWatched(document, Preprocess);
            ReportLocation();
            if (document.IsEqualByValue(previous))
                return;
            m_Configuration = document;
            m_Metadata.Load(document.Values);
            LoadFromJsonFile(document);
        });
        if (m_Configuration == previous)
            return;

        Dekorvo.Log(DEBUG_TAG, $"Updated configuration: \"{Key}\".");
        if (IsInternalDevice())
            WriteDebugCopy(document);
        InvokeUpdatedEvent(this);
    }

    public virtual void OnDataServerResponse(DataServerRequest? request)
    {
        if (request == null)
            return;
        DidReceiveServerResponse = true;
        m_IsGdprComplianceRequired = request.IsGdprComplianceRequired;
        if (request.DidError)
        {
            OnServerResponseError(request);
            return;
        }
        var (location, refusals) = (m_Location, m_Refusals);
        if (request.IsEmptyDocument)
        {
            ReturnToShipped();
        }
        else
        {
            m_Location = m_Location == eLocation.Swrve ? eLocation.SwrveAndDataServer : eLocation.DataServer;
            LoadFromJsonString(request.Data);
        }
        if (m_Refusals == refusals)
        {
            ServerResponseReceived?.Invoke(this);
            return;
        }
        m_Location = location;
        request.SetError(DataServerClient.eRequestError.INVALID, $"The answer for \"{Key}\" can't be read.");
        OnServerResponseError(request);
    }

    public void SetLocation(eLocation location)
        => m_Location = (m_Location, location) is (eLocation.Swrve, eLocation.DataServer) or (eLocation.DataServer, eLocation.Swrve)
            ? eLocation.SwrveAndDataServer
            : location;

    /// <summary>For tools that edit the values in place.</summary>
    public virtual void OnFieldsModified() => InvokeUpdatedEvent(this);

    /// <summary>Also for passing on the update of a configuration that this one is made of.</summary>
    public void InvokeUpdatedEvent(DynamicConfiguration configuration) => m_Updated?.Invoke(configuration);

    /// <summary>May still change the document before it is compared with the last one and read.</summary>
    protected virtual void Preprocess(JSONFile document)
    {
    }

    protected virtual void OnVersionChanged(Version previous, Version current)
    {
    }

    protected virtual void OnServerResponseError(DataServerRequest request)
    {
    }

    /// <summary>Tells the operator what his document says in vain, once in a run: a document is read several times.</summary>
    protected void Warn(string fault)
    {
        if (!m_IsKeptCopy)
            Dekorvo.LogWarningOnce(Key, fault);
    }

    /// <summary>Has the document read, and names in the log what it says in vain. Only inside <see cref="TryRead"/>.</summary>
    private protected void ReadWatched(JSONFile document, Action<JSONFile> read)
    {
        var reading = m_Reading = new DocumentReading(document, s_CommonMembers);
        read(document);
        foreach (string fault in reading.FindFaults())
            Warn(fault);
    }

    /// <summary>One module's unreadable document must not stop the others: all that was there before counts again.</summary>
    private protected void TryRead(Action read)
    {
        var previous = m_Configuration;
        var values = new FieldSnapshot(this, typeof(DynamicConfiguration));
        try
        {
            read();
            m_Defaults = values.OnlyChanged(m_Defaults);
        }
        catch (Exception e)
        {
            // Other exceptions may quote a value of the document. It could be a secret key.
            string reason = e is InvalidDataException ? e.Message : $"{e.GetType().Name}\n{e.StackTrace}";
            Dekorvo.LogErrorOnce(DEBUG_TAG, $"The document of \"{Key}\" is refused, what was there before stays. {reason}");
            m_Refusals++;
            m_Configuration = previous;
            values.Restore();

            // Reading also tells other objects of the values, and they must hear the old ones again. The document is watched for that too:
            // only then can a module leave out a part that can't be read.
            if (previous != null)
            {
                m_Reading = new DocumentReading(previous, s_CommonMembers);
                LoadFromJsonFile(previous);
            }
        }
        finally
        {
            m_Reading?.Dispose();
        }
    }

    /// <summary>A signature proves who has sent a copy, not that it can be read. One that can't would hide the shipped document at every start.</summary>
    private void ReloadLocal(string key, JSONFile document)
    {
        int refusals = m_Refusals;
        Reload(document);
        if ((ContainsContent(document) && m_Refusals == refusals) || DataServerClient.GetLocalFilePath(key) == DataServerClient.GetResourcesFilePath(key))
            return;
        DataServerClient.DeleteFromCache(key);
        Reload(ReadShipped(key));
    }

    /// <summary>As if no server had ever sent a document: the shipped one rules, else the defaults.</summary>
    private void ReturnToShipped()
    {
        m_Location = eLocation.Local;
        var shipped = IsCacheEnabled ? ReadShipped(Key) : new JSONFile();
        if (m_Configuration == null || shipped.IsEqualByValue(m_Configuration))
            return;

        // reading the shipped one isn't enough: many modules keep a value that a document leaves out
        m_Defaults?.Restore();
        m_Configuration = null;
        if (ContainsContent(shipped))
            Reload(shipped);
        else
            InvokeUpdatedEvent(this);
    }

    private static JSONFile ReadShipped(string key)
    {
        var shipped = new JSONFile();
        shipped.Initialize(DataServerClient.GetResourcesFilePath(key));
        return shipped;
    }

    private void WriteDebugCopy(JSONFile document)
    {
        try
        {
            document.WriteFile(DataServerClient.GetDebugFilePath(Key) ?? "");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogWarning(DEBUG_TAG, $"There is no readable copy of \"{Key}\": {e.Message}");
        }
    }

    private void ReportLocation()
    {
        if (m_Location == m_PreviousLocation)
            return;
        KorvoTelemetry.SetUserProperty("CONFIG_" + Key, LocationMap.GetValueOrDefault(m_Location, ""));
        m_PreviousLocation = m_Location;
    }

    private void Connect()
    {
        m_IsGdprComplianceRequired = DataServerClient.IsGdprComplianceRequired(Key);
        var document = DataServerClient.GetJSONFileForKey(Key, OnDataServerResponse);

        // without a shipped document the client hands out no copy either
        if (IsCacheEnabled && DataServerClient.GetResourcesFilePath(Key) != null)
            ReloadLocal(Key, document);
    }

    public static class Locations
    {
        public const string LOCAL = "local";
        public const string DATA_SERVER_CLIENT = "dataServer";
        public const string SWRVE = "swrveOnly";
        public const string SWRVE_AND_DSC = "dataServerAndSwrve";
        public const string AB_TEST = "abTest";
    }
}
