using System.Collections;
using KorvoStudios.Configurations.Filtering;

namespace Framework;

/// <summary>
/// A configuration whose document may hold "Filters": values that replace others on some devices, in some regions, at some
/// time. What replaces a value is written into the document before that is read.
/// </summary>
public abstract class FilterableConfiguration : DynamicConfiguration
{
    public const string ROOT_JSON_KEY = "Filters";
    public const string PRIORITY_KEY = "Priority";
    public const string CONTENT_KEY = "Content";

    private const string DEBUG_TAG = "FilterConfiguration";

    // a document names its filters; it must never be able to name any other class
    private static readonly Type[] s_Filters =
    [
        typeof(DateTimeFilter), typeof(InternalDeviceFilter), typeof(OSVersionFilter), typeof(PackUnlockedFilter),
        typeof(PaidUserFilter), typeof(ProductPurchasedFilter), typeof(RegionFilter), typeof(SaveManagerFilter),
    ];

    private readonly Hashtable m_Overrides = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        FilterStatusHandler.RegisterCallback(ReloadOverrides);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        FilterStatusHandler.DeregisterCallback(ReloadOverrides);
    }

    /// <summary>
    /// Asks the filters again and reads the values anew, without <see cref="DynamicConfiguration.Updated"/>. What an earlier
    /// filter has replaced stays so until the next document.
    /// </summary>
    public virtual void ReloadOverrides()
    {
        if (m_Configuration is { } previous)
            TryRead(() => ReadWatched(m_Configuration = previous.Clone(), Filter));
    }

    /// <summary>Replaces the document's own values, each as a whole, and has the document read.</summary>
    public virtual void ApplyOverrides(JSONFile? document, Hashtable? overrides)
    {
        if (document == null || overrides == null)
            return;
        foreach (DictionaryEntry entry in overrides)
            document.Values[entry.Key] = entry.Value;
        LoadFromJsonFile(document);
    }

    /// <summary>None without a document, or with an empty key.</summary>
    public static T? GetRootObject<T>(JSONFile? document, string key) => document == null || key.Length == 0 ? default : document.Values.GetValue<T>(key);

    /// <summary>A new filter. None for an empty name, and for an unknown one, which is logged as an error.</summary>
    public static T? CreateInstance<T>(string typeName, string typeNamespace) where T : class
    {
        if (string.IsNullOrEmpty(typeName))
            return null;
        string fullName = $"{typeNamespace}.{typeName}";
        if (Array.Find(s_Filters, type => type.FullName == fullName && type.IsAssignableTo(typeof(T))) is { } known)
            return (T?)Activator.CreateInstance(known);
        Dekorvo.LogError(DEBUG_TAG, $"Invalid filter type: \"{fullName}\".");
        return null;
    }

    /// <summary>Adds to what is replaced; the latest value for a key counts.</summary>
    public void SetOverrides(Hashtable overrides)
    {
        foreach (DictionaryEntry entry in overrides)
            m_Overrides[entry.Key] = entry.Value;
    }

    protected override void Preprocess(JSONFile document)
    {
        base.Preprocess(document);
        Filter(document);
    }

    private void Filter(JSONFile document)
    {
        m_Overrides.Clear();
        ProcessFilters(document);
        ApplyOverrides(document, m_Overrides);
    }

    /// <summary>The filter with the highest priority has the last word. Equals follow their names, since a table has no order.</summary>
    private void ProcessFilters(JSONFile document)
    {
        if (document.Values.Find<Hashtable>(ROOT_JSON_KEY) is not { } filters)
            return;
        var names = filters.Keys.Cast<string>().Where(name => name.Length > 0 && filters[name] != null)
            .OrderBy(name => (filters[name] as Hashtable)?.GetValue(PRIORITY_KEY, 0) ?? 0).ThenBy(name => name, StringComparer.Ordinal);
        foreach (string name in names)
        {
            object? data = filters[name];
            if (data is Hashtable filter)
                data = filter.FindList<Hashtable>(CONTENT_KEY) is { } entries ? new ArrayList(entries) : null;
            if (filters[name] is not Hashtable)
                Warn($"Old format of filter detected for JSON: {document.FileKey}. "
                    + "This may still work but filter priorities or content could be wrong when dealing with multiple filters.");
            if (data == null)
                continue;
            if (Array.Exists(s_Filters, type => type.Name == name))
                CreateInstance<IFilter>(name, typeof(IFilter).Namespace!)!.Process(this, data);
            else
                Warn($"The Filter Type '{name}' could not be found. There are {string.Join(", ", s_Filters.Select(type => type.Name))}.");
        }
    }
}
