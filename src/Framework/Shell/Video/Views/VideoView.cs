namespace KorvoStudios.Videos.Views;

/// <summary>A step of the flow that has its video played and then goes on, whatever became of the video.</summary>
public class VideoView : View
{
    [Authored] public VideoResource? m_Resource;
    [Authored] public string m_FlowActionOnClosed = "";

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (GetParameter(FlowParameterKeys.FLOW_ACTION_ON_CLOSED) is { } action)
            m_FlowActionOnClosed = action.ToString() ?? "";
        if (m_Resource is { GLClearOnLoad: true })
            ClearScreen(m_Resource.ClearOnLoadColor);
    }

    public void Play(VideoResource resource) => KorvoVideoPlayer.TriggerVideoView(resource, new()
    {
        PlaybackCompleted = OnVideoCompleted,
        PlaybackSkipped = OnVideoSkipped,
        ErrorReceived = (_, _) => TriggerFlowActionOnClosed(),
    });

    public void TriggerFlowActionOnClosed()
    {
        if (m_FlowActionOnClosed.Length > 0)
            VideoPlayerViewFlow.TriggerAction(m_FlowActionOnClosed, null);
    }

    public virtual void OnVideoCompleted(VideoResource? resource) => TriggerFlowActionOnClosed();

    public virtual void OnVideoSkipped(VideoResource? resource) => TriggerFlowActionOnClosed();

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (m_Resource is null)
            TriggerFlowActionOnClosed();
        else
            Play(m_Resource);
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        if (m_Resource is { GLClearOnClose: true })
            ClearScreen(m_Resource.ClearOnCloseColor);
    }

    // every frame is drawn anew, so it is the colour behind all things that has to change
    private static void ClearScreen(Color color) => BackgroundColorCameraManager.ChangeCameraColor(CameraManager.CLEAR_COLOR = color);

    public static class FlowParameterKeys
    {
        public const string FLOW_ACTION_ON_CLOSED = "FLOW_ACTION_ON_CLOSED";
    }
}
