namespace Framework;

/// <summary>Its object is there only while the internet can be reached.</summary>
public sealed class ToggleInternet : Component
{
    protected override void OnCreate()
    {
        KorvoInternetReachability.Instance.RegisterCallback(Show);
        Show(KorvoInternetReachability.Instance.IsInternetReachable);
    }

    protected override void OnDestroy()
    {
        KorvoInternetReachability.Current?.UnRegisterCallback(Show);
    }

    private void Show(bool isReachable) => Owner.IsActive = isReachable;
}
