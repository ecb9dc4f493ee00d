namespace com.korvo.saving.cloud;

/// <summary>Which saved values leave the device. No other ever does.</summary>
public sealed class CloudKeys : SettingsAsset
{
    public TableKey[] Keys { get; set; } = [];

    public ICloudKey[] ICloudKeys { get; init; } = [];

    public bool IsICloudKey(string keyName) => ICloudKeys.Any(key => key.KeyName == keyName);
}

/// <summary>A key for the platform's own cloud storage.</summary>
public sealed record ICloudKey(string KeyName = "", bool IsEncrypted = false);
