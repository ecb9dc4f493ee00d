namespace Framework;

/// <summary>The moment between the opening and what follows: from here on the bars beside the picture are black.</summary>
public sealed class PostSplashVideoScreen : View
{
    private const string NEXT_STEP = "GO_TO_LEGAL";
    private const float CAMERA_ASPECT_PADDING = 0.1f;

    /// <summary>Above and below the picture. They stay for good on a screen that is clearly taller than that, else they go.</summary>
    [Authored] public SceneObject? m_TopFrame;

    /// <inheritdoc cref="m_TopFrame"/>
    [Authored] public SceneObject? m_BottomFrame;

    protected override void OnCreate()
    {
        base.OnCreate();
        bool isTall = HardwareManager.Instance.ScreenRatio > 1f / CameraManager.Instance.MainCamera.Aspect + CAMERA_ASPECT_PADDING;
        foreach (var frame in new[] { m_TopFrame, m_BottomFrame }.OfType<SceneObject>())
        {
            if (isTall)
                frame.KeepAcrossScenes();
            else
                frame.Destroy();
        }
    }

    // an action that is refused is tried again with the next idle frame
    protected override void OnUpdate()
    {
        if (FlowManager.Instance.IsBusy)
            return;
        BackgroundColorCameraManager.ChangeCameraColor(Color.Black);
        FlowManager.Instance.TriggerAction(NEXT_STEP);
    }
}
