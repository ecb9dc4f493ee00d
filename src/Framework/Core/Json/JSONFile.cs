using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace KorvoStudios.JsonUtilities;

/// <summary>
/// One configuration document: a JSON object and where it came from. The getters don't convert: a value of another kind throws.
/// </summary>
public sealed partial class JSONFile
{
    public const string HASH_KEY = ":hash";
    public const string PACK_DEFINITION_FILE_KEY = "PackDefinition";

    private string? m_LastJsonDataBeforeParse;
    private string? m_LastJsonDataAfterParse;
    private Hashtable? m_Values;

    /// <summary>The document's own table, not a copy.</summary>
    public Hashtable Values
    {
        get => m_Values ??= [];
        set => m_Values = value;
    }

    public string FileKey { get; set; } = "";

    /// <summary>The text as it came, for whoever looks into a document that went wrong.</summary>
    public string? LastJsonDataBeforeParse => m_LastJsonDataBeforeParse;

    /// <summary>The same once its character references are decoded.</summary>
    public string? LastJsonDataAfterParse => m_LastJsonDataAfterParse;

    public void ParseFromString(string? jsonString)
    {
        if (!string.IsNullOrEmpty(jsonString))
            ParseData(jsonString);
    }

    /// <summary>A text that holds no sound JSON object leaves an empty document.</summary>
    public void ParseData(string jsonData)
    {
        m_LastJsonDataBeforeParse = jsonData;
        m_LastJsonDataAfterParse = DecodeChars(jsonData);
        m_Values = m_LastJsonDataAfterParse.hashtableFromJson();
    }

    /// <summary>A JSON null is answered as null, not as the default.</summary>
    public string? GetStringValue(string key, string? defaultValue) => ContainsKey(key) ? m_Values.Get(key, value => (string?)value) : defaultValue;

    /// <summary>Cuts the fraction off.</summary>
    public int GetIntValue(string key, int defaultValue) => Holds(key) ? m_Values.Get(key, value => (int)(double)value!) : defaultValue;

    public float GetFloatValue(string key, float defaultValue) => (float)GetDoubleValue(key, defaultValue);

    public double GetDoubleValue(string key, double defaultValue) => Holds(key) ? m_Values.Get(key, value => (double)value!) : defaultValue;

    public bool GetBoolValue(string key, bool defaultValue) => Holds(key) ? m_Values.Get(key, value => (bool)value!) : defaultValue;

    public object? GetObjectValue(string key, object? defaultValue) => ContainsKey(key) ? m_Values[key] : defaultValue;

    public List<string> GetAllKeys() => m_Values is null ? [] : [.. m_Values.Keys.Cast<string>()];

    [MemberNotNullWhen(true, nameof(m_Values))]
    public bool ContainsKey(string key) => m_Values?.ContainsKey(key) ?? false;

    public string ToJson(bool sortKeysAlphabetically = false) => m_Values?.toJson(sortKeysAlphabetically) ?? "";

    /// <summary>The document as it is: no older or newer one is kept beside it.</summary>
    public string JSONDataFromSwrve(int resourceVersion) => ToJson();

    /// <summary>Always false: documents are renewed by the data server alone.</summary>
    public bool UpdateFromSwrve(int resourceVersion) => false;

    /// <summary>The version of the document, as the data server names it.</summary>
    public string GetHash() => GetStringValue(HASH_KEY, "") ?? "";

    [MemberNotNullWhen(true, nameof(m_Values))]
    private bool Holds(string key) => m_Values?[key] is not null;
}
