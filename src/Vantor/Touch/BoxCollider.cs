namespace Vantor;

/// <summary>A rectangle. Without a size of its own it takes that of the picture on its object.</summary>
public sealed class BoxCollider : Collider
{
    [Authored] private Vector3? m_Size;
    [Authored] private Vector3? m_Center;
    private Outline? m_Outline;

    /// <summary>In the object's own space, as <see cref="Center"/>.</summary>
    public Vector3 Size
    {
        get
        {
            FitToPicture();
            return m_Size!.Value;
        }
        set
        {
            m_Size = value;
            m_Outline = null;
        }
    }

    public Vector3 Center
    {
        get
        {
            FitToPicture();
            return m_Center!.Value;
        }
        set
        {
            m_Center = value;
            m_Outline = null;
        }
    }

    internal override Outline Outline => m_Outline ??= MakeOutline();

    // as it is now: later pictures don't change the box
    protected internal override void OnCreate() => FitToPicture();

    private void FitToPicture()
    {
        if (m_Size is not null)
        {
            m_Center ??= Vector3.Zero;
            return;
        }
        var picture = MeasurePicture();
        m_Size = picture.Size;
        m_Center ??= picture.Center;
    }

    private Bounds MeasurePicture()
    {
        if (Get<Renderer>() is not { } renderer)
            return new(Vector3.Zero, Vector3.One);

        // upright and unscaled for a moment: the box around a turned picture would be too large
        var (angles, scale) = (Transform.LocalEulerAngles, Transform.LocalScale);
        Transform.EulerAngles = Vector3.Zero;
        Transform.LocalScale = Vector3.One;
        var world = renderer.Bounds;
        var measure = Vector3.Max(Vector3.Abs(Transform.LossyScale), new(1e-6f));
        var picture = new Bounds(Transform.ToLocal(world.Center), world.Size / measure);
        Transform.LocalEulerAngles = angles;
        Transform.LocalScale = scale;
        return picture;
    }

    private Outline MakeOutline()
    {
        var (center, half) = (Center, Size / 2f);
        return new(
        [
            center + new Vector3(-half.X, -half.Y, 0f), center + new Vector3(half.X, -half.Y, 0f),
            center + new Vector3(half.X, half.Y, 0f), center + new Vector3(-half.X, half.Y, 0f),
        ], 4, new(center, Size));
    }
}
