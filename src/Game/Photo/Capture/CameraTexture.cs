using static Game.PhotoModule;

namespace Game;

/// <summary>
/// The live picture on its object's quad of one unit, scaled to cover a bounding box. The quad is clear until a picture has come;
/// after that the last one stays until the next camera has its first.
/// A camera that fails stops the capture; its last picture can still be taken.
/// </summary>
public partial class CameraTexture : CameraTextureBase
{
    /// <summary>The last index that switching reaches.</summary>
    private const int MAX_SUPPORTED_DEVICES = 2;

    /// <summary>Is tiled anew after each fit.</summary>
    [Authored] public CameraCaptureMask? m_CameraTexture;

    /// <summary>What the preview covers, and what the picture shows.</summary>
    [Authored] public BoxCollider? m_BoundingBox;

    /// <summary>None: its object's own.</summary>
    [Authored] public BoxCollider? m_WebcamTextureCollider;

    /// <summary>The preview lies on its side; author it turned by 90 degrees.</summary>
    [Authored] public bool m_IsPortrait;

    // only their ratio counts on a desktop, whose cameras give the best size that they have
    protected int m_WebCamTextureWidth = 640;
    protected int m_WebCamTextureHeight = 480;

    protected int m_CurrentDeviceId;
    protected int m_FrontCamDeviceId = -1;

    private IReadOnlyList<Webcam> m_DevicesList = [];
    private List<int> m_RearCamDeviceIds = [];
    private bool m_HasFrontCamera;
    private bool m_IsInitialised;
    private bool m_MirrorCameraX;
    private bool m_MirrorCameraY;
    private bool m_MirrorPictureX;
    private bool m_MirrorPictureY;
    private Vector3 m_LocalEulerAngles;
    private Renderer? m_Renderer;

    // the camera before this one, and how its picture lies; none once this one has a picture
    private (WebcamFeed Feed, bool MirrorX, bool MirrorY)? m_Former;

    public enum eStates { CameraIsCapturing, CameraPaused, CameraStopped }

    /// <summary>Those that the game may use and that haven't failed. The same list until that changes.</summary>
    public static IReadOnlyList<Webcam> Devices => Permissions.GetDeviceStatus(Permissions.eMediaType.CAMERA) == Permissions.eStatusType.GRANTED ? Webcams.Usable : [];

    public WebcamFeed? WebCamTexture { get; private set; }

    public bool IsPortrait => m_IsPortrait;

    public eStates CurrentState { get; private set; } = eStates.CameraStopped;

    public override int NumCamerasOnDevice
    {
        get
        {
            DetectDevices();
            return m_DevicesList.Count;
        }
    }

    protected override void OnCreate()
    {
        m_Renderer = Get<Renderer>();
        ShowPicture();
    }

    protected override void OnUpdate()
    {
        WebCamTexture?.Update();
        if (WebCamTexture is { HasFailed: true })
            StopCameraCapture();
        ShowPicture();
        UpdateCameraAngle();
    }

    protected override void OnDestroy()
    {
        StopCameraCapture();
        WebCamTexture?.Dispose();
        m_Former?.Feed.Dispose();
        (WebCamTexture, m_Former, m_DevicesList) = (null, null, []);
    }

    public static int GetNbAvailableCameras() => Devices.Count;

    public override void StartCameraCapture(bool startWithFrontCamera, int cameraSettings)
    {
        Init(cameraSettings);
        if (CurrentState == eStates.CameraIsCapturing || NumCamerasOnDevice == 0)
            return;
        if (CurrentState == eStates.CameraPaused)
            ResumeCameraCapture();
        else
            SetCamera(startWithFrontCamera);
    }

    public override void PauseCameraCapture()
    {
        if (CurrentState != eStates.CameraIsCapturing || WebCamTexture is not { IsPlaying: true })
            return;
        CurrentState = eStates.CameraPaused;
        WebCamTexture.Stop();
    }

    public override void ResumeCameraCapture()
    {
        if (CurrentState != eStates.CameraPaused)
            return;
        CurrentState = eStates.CameraIsCapturing;
        WebCamTexture?.Play();
    }

    public override void StopCameraCapture()
    {
        if (CurrentState == eStates.CameraStopped)
            return;
        CurrentState = eStates.CameraStopped;
        WebCamTexture?.Stop();
        m_IsInitialised = false;
    }

    public override void SwitchCamera(int cameraSettings)
    {
        CamSwitchInit(cameraSettings);
        if (CurrentState == eStates.CameraStopped || NumCamerasOnDevice < 2)
            return;
        CheckInvertGameObject();
        SetWebCamTexture((m_CurrentDeviceId + 1) % Math.Min(m_DevicesList.Count, MAX_SUPPORTED_DEVICES + 1));
    }

    /// <summary>Closes the camera and opens it again. One that is stopped stays so.</summary>
    public void ResetCameraTexture()
    {
        if (CurrentState != eStates.CameraStopped && NumCamerasOnDevice > 0)
            SetWebCamTexture(m_CurrentDeviceId);
    }

    /// <summary>For whoever knows only now which camera it has become.</summary>
    public void ApplySettings(int cameraSettings)
    {
        SetMirrors(cameraSettings);
        CheckInvertGameObject();
    }

    public void ApplicationPause(bool paused)
    {
        if (!paused)
            DetectDevices();
    }

    protected virtual void OnOrientationChanged()
    {
    }

    protected virtual void GetCameraResolution(bool isFrontFacing) => (m_WebCamTextureWidth, m_WebCamTextureHeight) = (640, 480);

    protected virtual void SetWebcamTextureScale()
    {
        var scale = Transform.LocalScale;
        if (m_WebCamTextureHeight != 0)
            Transform.LocalScale = new((float)m_WebCamTextureWidth / m_WebCamTextureHeight * (scale.X < 0f ? -1f : 1f), scale.Y < 0f ? -1f : 1f, 1f);
        if (m_BoundingBox is not null && m_WebcamTextureCollider is not null)
            Transform.ScaleTo(m_WebcamTextureCollider, m_BoundingBox.Transform.Position, m_BoundingBox.Bounds.Size, covers: true);
        m_CameraTexture?.ApplyTiling();
    }

    protected virtual void CheckInvertGameObject()
    {
        var scale = Transform.LocalScale;
        var (mirrorX, mirrorY) = m_Former is { } former ? (former.MirrorX, former.MirrorY) : (m_MirrorCameraX, m_MirrorCameraY);
        Transform.LocalScale = new(float.CopySign(scale.X, mirrorX ? -1f : 1f), float.CopySign(scale.Y, mirrorY ? -1f : 1f), scale.Z);
    }

    protected virtual void SetWebCamTexture(int deviceId)
    {
        WebCamTexture?.Stop();
        m_CurrentDeviceId = deviceId;
        if (WebCamTexture?.Camera != m_DevicesList[deviceId])
        {
            GetCameraResolution(deviceId == m_FrontCamDeviceId);
            KeepPicture();
            WebCamTexture = new WebcamFeed(m_DevicesList[deviceId]);
        }
        SetWebcamTextureScale();
        if (CurrentState == eStates.CameraIsCapturing)
            WebCamTexture.Play();
        ShowPicture();
        if (m_IsPortrait)
            Transform.LocalEulerAngles = m_LocalEulerAngles = m_LocalEulerAngles with { Z = 90f };
        else
            UpdateCameraAngle();
    }

    protected virtual void UpdateCameraAngle()
    {
        if (WebCamTexture is not { IsPlaying: true } || m_LocalEulerAngles.Z == -WebcamFeed.ROTATION_ANGLE)
            return;
        Transform.LocalEulerAngles = m_LocalEulerAngles = m_LocalEulerAngles with { Z = -WebcamFeed.ROTATION_ANGLE };
        OnOrientationChanged();
    }

    protected virtual void Init(int cameraSettings)
    {
        if (m_IsInitialised)
            return;
        m_IsInitialised = true;
        m_WebcamTextureCollider ??= Get<BoxCollider>();
        CamSwitchInit(cameraSettings);
        DetectDevices();
        Transform.LocalScale = Vector3.One;
    }

    private void DetectDevices()
    {
        if (Devices == m_DevicesList && m_FrontCamDeviceId >= 0)
            return;
        m_DevicesList = Devices;
        var devices = m_DevicesList.ToList();
        m_HasFrontCamera = devices.Exists(device => device.IsFrontFacing);
        m_FrontCamDeviceId = Math.Max(0, devices.FindLastIndex(device => device.IsFrontFacing));
        m_RearCamDeviceIds = [.. Enumerable.Range(0, devices.Count).Where(id => !devices[id].IsFrontFacing)];

        // the one in use moves up when another is unplugged
        m_CurrentDeviceId = Math.Max(0, devices.FindIndex(device => device.Name == WebCamTexture?.Camera.Name));
    }

    private void SetCamera(bool prefersFront)
    {
        CurrentState = eStates.CameraIsCapturing;
        CheckInvertGameObject();
        SetWebCamTexture((prefersFront && m_HasFrontCamera) || m_RearCamDeviceIds.Count == 0 ? m_FrontCamDeviceId : m_RearCamDeviceIds[0]);
    }

    private void CamSwitchInit(int cameraSettings)
    {
        if (m_WebcamTextureCollider is null || m_BoundingBox is null)
            Dekorvo.LogWarning($"CameraTexture : {BoxFitting.MISSING_BOX}");
        SetMirrors(cameraSettings);
    }

    private void SetMirrors(int cameraSettings)
    {
        var flags = (CameraSettings)cameraSettings;
        (m_MirrorCameraX, m_MirrorCameraY) = (flags.HasFlag(CameraSettings.FlipCameraX), flags.HasFlag(CameraSettings.FlipCameraY));
        (m_MirrorPictureX, m_MirrorPictureY) = (flags.HasFlag(CameraSettings.FlipPictureX), flags.HasFlag(CameraSettings.FlipPictureY));
    }

    /// <summary>That of the camera which another is about to follow. Who sat before one that has failed or was unplugged may be long gone.</summary>
    private void KeepPicture()
    {
        if (WebCamTexture is { HasFailed: false, Texture: not null } feed && m_DevicesList.Any(device => device.Name == feed.Camera.Name))
        {
            m_Former?.Feed.Dispose();
            m_Former = (feed, m_MirrorCameraX, m_MirrorCameraY);
        }
        else
            WebCamTexture?.Dispose();
    }

    private void ShowPicture()
    {
        if (m_Former is { } former && WebCamTexture is { Texture: not null } or { HasFailed: true })
        {
            former.Feed.Dispose();
            m_Former = null;
            CheckInvertGameObject();
        }
        if (m_Renderer?.Material is not { } material)
            return;
        material.MainTexture = WebCamTexture?.Texture ?? m_Former?.Feed.Texture;
        material.Color = material.MainTexture is null ? Color.Clear : Color.White;
    }
}
