namespace Game;

/// <summary>The photo screen's live picture.</summary>
public sealed class CustomCameraTexture : CameraTexture
{
    public bool IsUsingFrontFacingCamera => WebCamTexture is not { Camera.IsFrontFacing: false };

    /// <summary>The screen shows a photo mirrored. In portrait the settings of both cameras allow for that; in landscape only the front one's do.</summary>
    public override Texture? TakePicture()
    {
        var picture = base.TakePicture();
        if (picture is null || IsUsingFrontFacingCamera || IsPortrait)
            return picture;
        var colors = picture.GetPixels();
        InvertTextureHorizontally(colors, picture.Width);
        picture.SetPixels(colors);
        return picture;
    }

    protected override void GetCameraResolution(bool isFrontFacing)
        => (m_WebCamTextureWidth, m_WebCamTextureHeight) = HardwareManager.Instance.HardwareDeviceType == DeviceType.iPhone4 ? (320, 240) : (640, 480);
}
