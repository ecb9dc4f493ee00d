namespace Korvo.LegalRequirements.Popup.UI;

/// <summary>On an upright screen its area becomes as much higher as that is, and as wide as its anchors.</summary>
public sealed class AspectRatioHeightScaler : InterfacePart
{
    public static bool IsEqualToScreenOrientation() => Screen.Width < Screen.Height;

    protected override void OnCreate()
    {
        if (IsEqualToScreenOrientation())
            Rectangle.SizeOffset = new(0f, Rectangle.SizeOffset.Y * Screen.Height / Screen.Width);
    }
}

/// <summary>Whenever its area changes, it takes a part of another one's height.</summary>
public sealed class RelativeHeightScaler : InterfacePart
{
    [Authored] public Rectangle? m_ContainerRect;
    [Authored] public float m_PercentOfContainer;

    /// <summary>For a scene: the part that it has now is the one that it keeps.</summary>
    public void Reset()
    {
        if (m_ContainerRect is { SizeOffset.Y: not 0f and var height })
            m_PercentOfContainer = Rectangle.SizeOffset.Y / height;
    }

    protected override void OnSizeChanged()
    {
        if (m_ContainerRect is not null)
            Rectangle.SizeOffset = Rectangle.SizeOffset with { Y = m_ContainerRect.SizeOffset.Y * m_PercentOfContainer };
    }
}

/// <summary>Whenever its area changes, it takes its parent's height.</summary>
public sealed class UIScaleToParent : InterfacePart
{
    protected override void OnSizeChanged()
    {
        if (Owner.Parent?.Get<Rectangle>() is { } parent)
            Rectangle.SizeOffset = Rectangle.SizeOffset with { Y = parent.SizeOffset.Y };
    }
}
