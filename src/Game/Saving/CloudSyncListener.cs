namespace KorvoStudios.CloudStorage;

/// <summary>Sends changed values to the platform's cloud whenever the screen changes.</summary>
public sealed class CloudSyncListener : Observer
{
    public bool AllowPushCloudValues { get; set; }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (AllowPushCloudValues && args is Dictionary<string, object> parameters && parameters.ContainsKey("FROM"))
            SaveManager.Instance.PushCloudValues();
    }
}
