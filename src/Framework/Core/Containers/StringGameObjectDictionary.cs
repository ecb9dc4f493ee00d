namespace Utilities;

public sealed class StringGameObjectPair : SerializableKeyValuePair<string, SceneObject>;

/// <summary>Objects by name. A repeated or empty name is lengthened by its place in the list, so that no object is lost.</summary>
public class StringGameObjectDictionary : EditableSerializableDictionary<string, SceneObject, StringGameObjectPair>
{
    public override void OnAfterDeserialize()
    {
        Clear();
        for (int i = 0; i < m_KeyValuePairList.Count; i++)
        {
            var pair = m_KeyValuePairList[i];
            Add(string.IsNullOrEmpty(pair.Key) || ContainsKey(pair.Key) ? $"{pair.Key}{i}" : pair.Key, pair.Value);
        }
    }
}
