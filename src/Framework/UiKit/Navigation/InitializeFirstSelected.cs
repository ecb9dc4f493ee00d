namespace Framework;

/// <summary>Only on a television, where there is nothing but keys, does a screen begin with a selected control.</summary>
public sealed class InitializeFirstSelected : Component
{
    protected override void OnCreate()
    {
        if (PlatformUtility.GetTargetPlatform() != DevicePlatform.TvOS && Get<EventSystem>() is { } events)
            events.FirstSelected = events.SelectedObject = null;
    }
}
