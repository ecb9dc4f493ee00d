namespace Framework;

/// <summary>Pins a hub button by a corner or an edge, so that this stays where it is when the button is scaled for the screen.</summary>
public sealed class KorvoNetworkHubButtonUIAnchorScale : ScaleByDeviceScreenSize
{
    public const float HALF = 0.5f;

    [Authored] public eScreenPosition m_ScreenPosition = eScreenPosition.BOTTOM_LEFT;
    [Authored] public Transform? m_KorvoNetworkHubButtonContainer;

    /// <summary>A square of one unit: its scale is the button's size.</summary>
    [Authored] public Transform? m_KorvoNetworkHubButtonTransform;

    public enum eScreenPosition { TOP_LEFT = 0, TOP_RIGHT = 1, BOTTOM_RIGHT = 2, BOTTOM_LEFT = 3, RIGHT_EDGE = 4, LEFT_EDGE = 5, TOP_EDGE = 6, BOTTOM_EDGE = 7 }

    public override void UpdateScale()
    {
        SetAnchorPoint();
        if (m_ScreenSizeData.Length > 0)
            base.UpdateScale();
    }

    private void SetAnchorPoint()
    {
        if (m_KorvoNetworkHubButtonContainer is not { } container || m_KorvoNetworkHubButtonTransform is not { } button)
        {
            Dekorvo.LogError("KorvoNetworkHubButton button and/or the container have not been set. Check the prefab and make sure they're set in the Editor.");
            return;
        }
        var (right, up) = m_ScreenPosition switch
        {
            eScreenPosition.TOP_LEFT => (1, -1),
            eScreenPosition.TOP_RIGHT => (-1, -1),
            eScreenPosition.BOTTOM_RIGHT => (-1, 1),
            eScreenPosition.BOTTOM_LEFT => (1, 1),
            eScreenPosition.RIGHT_EDGE => (-1, 0),
            eScreenPosition.LEFT_EDGE => (1, 0),
            eScreenPosition.TOP_EDGE => (0, -1),
            eScreenPosition.BOTTOM_EDGE => (0, 1),
            _ => (0, 0),
        };

        // the button's depth is read without the container's share in it
        container.LocalPosition = Vector3.Zero;
        container.LocalPosition = new(right * button.LocalScale.X * HALF, up * button.LocalScale.Y * HALF, button.Position.Z);
    }
}
