namespace Framework;

/// <summary>The moment between the opening and what follows: from here on the bars beside the picture are black.</summary>
public sealed class PostSplashVideoScreen : View
{
    private const string NEXT_STEP = "GO_TO_LEGAL";

    // an action that is refused is tried again with the next idle frame
    protected override void OnUpdate()
    {
        if (FlowManager.Instance.IsBusy)
            return;
        BackgroundColorCameraManager.ChangeCameraColor(Color.Black);
        FlowManager.Instance.TriggerAction(NEXT_STEP);
    }
}
