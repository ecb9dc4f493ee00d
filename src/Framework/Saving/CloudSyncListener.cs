namespace KorvoStudios.CloudStorage;

/// <summary>Sends changed values to the platform's cloud whenever the screen changes.</summary>
public sealed class CloudSyncListener : Observer
{
    public bool AllowPushCloudValues { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        FlowManager.Current?.RegisterObserver(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        FlowManager.Current?.UnregisterObserver(this);
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (AllowPushCloudValues && subject is FlowManager && args is Dictionary<string, object?> parameters
            && parameters.ContainsKey(ActionNode.FROM_PARAM))
            SaveManager.Instance.PushCloudValues();
    }
}
