namespace Game;

/// <summary>Shows what a camera of the device sees. This one is for games that are built without cameras: it has none, and does nothing.</summary>
public class CameraTextureBase : Component
{
    public const string LOG_FORMAT = "{0}: Missing define 'REQUIRES_CAMERA'";

    public virtual int NumCamerasOnDevice => 0;

    /// <summary>Silent in this game, which is built with cameras.</summary>
    public static void LogMissingDefine(string message)
    {
    }

    /// <param name="cameraSettings">Bits of <see cref="PhotoModule.CameraSettings"/>.</param>
    public virtual void StartCameraCapture(bool startWithFrontCamera, int cameraSettings) { }

    public virtual void PauseCameraCapture() { }

    public virtual void ResumeCameraCapture() { }

    public virtual void StopCameraCapture() { }

    /// <inheritdoc cref="StartCameraCapture"/>
    public virtual void SwitchCamera(int cameraSettings) { }

    /// <summary>The texture is the caller's. None without a picture.</summary>
    public virtual Texture? TakePicture() => null;
}
