namespace Game;

/// <summary>Hides or moves its object on a device with no camera, or with only one.</summary>
public sealed class CameraDetection : Component, IMessageHandler
{
    [Authored] public bool disableIfNoCamera = true;
    [Authored] public bool disableIfOnlyOneCamera;
    [Authored] public bool setNewPositionIfNoCamera;

    /// <summary>Under a parent that isn't at the world's middle height, the object keeps its own height.</summary>
    [Authored] public Vector3 newPositionIfNoCamera;

    /// <summary>Those that the game can offer.</summary>
    internal static int Cameras => GameConstants.CAMERA_FEATURE_ENABLED ? PhotoModule.GetNumberOfInactiveCamerasOnDevice() : 0;

    protected override void OnStart()
    {
        GameMessaging.Instance.AddHandler(this, GameMessageIds.Msg_PhotoFunCaptureMenuActivated);
        ApplyCameraDetectionProperties();
    }

    public void HandleMessage(int msg, object? param) => ApplyCameraDetectionProperties();

    private void ApplyCameraDetectionProperties()
    {
        if (disableIfNoCamera && Cameras == 0)
            Owner.IsActive = false;
        else if (setNewPositionIfNoCamera && Cameras == 0)
        {
            if (Transform.Parent is { Position.Y: not 0f })
                newPositionIfNoCamera.Y = Transform.LocalPosition.Y;
            Transform.LocalPosition = newPositionIfNoCamera;
        }
        else if (disableIfOnlyOneCamera && Cameras < 2)
            Owner.IsActive = false;
    }
}

/// <summary>Hides its object, a button that switches between cameras, unless there are two to switch between.</summary>
public sealed class SwitchButtonActivation : Component
{
    protected override void OnStart()
    {
        if (CameraDetection.Cameras < 2)
            Owner.SetActiveRecursivelyPre4(false);
    }
}
