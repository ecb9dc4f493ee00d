namespace KorvoStudios.KorvoUI.Utilities;

/// <summary>Scales its object when the screen stands upright, or when it lies.</summary>
public sealed class OrientationSpecificScaler : Component
{
    [Authored] public eOrientation m_Orientation;
    [Authored] public Vector3 m_Scale = Vector3.One;

    public enum eOrientation
    {
        LANDSCAPE,
        PORTRAIT,
    }

    /// <summary>A square screen is neither.</summary>
    public static bool IsEqualToScreenOrientation(eOrientation orientation)
        => orientation == eOrientation.PORTRAIT ? Screen.Width < Screen.Height : Screen.Width > Screen.Height;

    protected override void OnCreate()
    {
        if (IsEqualToScreenOrientation(m_Orientation))
            Transform.LocalScale *= m_Scale;
    }
}
