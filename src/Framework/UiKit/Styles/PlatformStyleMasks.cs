namespace KorvoStudios.KorvoUI.Styles;

public sealed class PlatformStyleMaskPair : SerializableKeyValuePair<DevicePlatform, KUIStyleResource.eStyleMask>;

/// <summary>Which parts of a control take the style's colours on which platform.</summary>
public sealed class PlatformStyleMaskDictionary : EditableSerializableDictionary<DevicePlatform, KUIStyleResource.eStyleMask, PlatformStyleMaskPair>
{
    /// <summary>The mask of the platform that the game runs on, else the given one.</summary>
    public KUIStyleResource.eStyleMask For(KUIStyleResource.eStyleMask defaultMask)
        => TryGetValue(PlatformUtility.GetTargetPlatform(), out var mask) ? mask : defaultMask;

    /// <summary>A platform that is listed again moves up by its place in the list, so that none is lost.</summary>
    public override void OnAfterDeserialize()
    {
        Clear();
        for (int i = 0; i < m_KeyValuePairList.Count; i++)
        {
            var (platform, mask) = (m_KeyValuePairList[i].Key, m_KeyValuePairList[i].Value);
            Add(ContainsKey(platform) ? platform + i : platform, mask);
        }
    }
}
