namespace Game;

/// <summary>The photo screen's module: it lets the screen stand still on the photo, and tells it what the album has answered.</summary>
public sealed class CustomPhotoModule : PhotoModule
{
    [Authored] public PhotoModeView? m_PhotoModeView;

    /// <summary>Films the live picture. Its object hides the stage.</summary>
    [Authored] public Camera? m_PhotoCamera;

    public bool HasFrontCamera() => CameraTexture.Devices.Any(device => device.IsFrontFacing);

    public override void FlashMidwayCallback()
    {
        base.FlashMidwayCallback();
        StopCameraCapture();
        m_PhotoCamera?.Owner.IsActive = false;
        m_CameraTexture?.Owner.IsActive = false;
        m_PictureContainer?.Renderer.Enabled = true;
        m_PictureContainer?.Transform.LocalEulerAngles = new(0f, 180f, 90f);
    }

    public override void ChoosePhotoSucceed(string answer)
    {
        base.ChoosePhotoSucceed(answer);
        if (HasPickedPhoto)
            m_PhotoModeView?.ChoosePhotoSucceedCallback(answer);
    }

    public override void ChoosePhotoCancel()
    {
        base.ChoosePhotoCancel();
        m_PhotoModeView?.ChoosePhotoCancelCallback();
    }
}
