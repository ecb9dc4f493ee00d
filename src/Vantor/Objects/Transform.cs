namespace Vantor;

/// <summary>
/// Place, turn and size of a scene object, and its place in the tree. Angles are degrees from 0 to 360,
/// positive z turns counter-clockwise; x and y stay exactly what was written.
/// </summary>
public sealed class Transform
{
    private readonly List<Transform> m_Children = [];
    private Vector3 m_Position;
    private Vector3 m_Angles;
    private Vector3 m_Scale = Vector3.One;
    private Quaternion m_Rotation = Quaternion.Identity;
    private Matrix4x4 m_LocalToWorld = Matrix4x4.Identity;
    private Matrix4x4 m_WorldToLocal = Matrix4x4.Identity;
    private bool m_IsStale = true;
    private bool m_IsInverseStale = true;
    private int m_Version;

    internal Transform(SceneObject owner, Transform? parent)
    {
        Owner = owner;
        Parent = parent;
    }

    public SceneObject Owner { get; }

    public Transform? Parent { get; private set; }

    public int ChildCount => m_Children.Count;

    /// <summary>May be walked while children come and go.</summary>
    public ChildList Children => new(m_Children);

    public Vector3 LocalPosition
    {
        get => m_Position;
        set
        {
            if (m_Position == value)
                return;
            m_Position = value;
            MarkStale();
        }
    }

    public Vector3 LocalScale
    {
        get => m_Scale;
        set
        {
            if (m_Scale == value)
                return;
            m_Scale = value;
            MarkStale();
        }
    }

    public Vector3 LocalEulerAngles
    {
        get => m_Angles;
        set
        {
            var angles = new Vector3(Turn(value.X), Turn(value.Y), Turn(value.Z));
            if (m_Angles == angles)
                return;
            m_Angles = angles;
            m_Rotation = Angles.ToRotation(angles);
            MarkStale();
        }
    }

    public Quaternion LocalRotation
    {
        get => m_Rotation;
        set
        {
            m_Rotation = Quaternion.Normalize(value);
            m_Angles = Angles.FromRotation(m_Rotation);
            MarkStale();
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? m_Rotation : Parent.Rotation * m_Rotation;
        set => LocalRotation = Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => Parent == null ? m_Angles : IsFlat ? new(0f, 0f, Turn(SumOfTurns())) : Angles.FromRotation(Rotation);
        set
        {
            if (Parent == null)
                LocalEulerAngles = value;
            else if (value is { X: 0f, Y: 0f } && Parent.IsFlat)
                LocalEulerAngles = value with { Z = value.Z - Parent.SumOfTurns() };
            else
                Rotation = Angles.ToRotation(value);
        }
    }

    /// <summary>The scales down to this object multiplied; exact while nothing above is both turned and uneven.</summary>
    public Vector3 LossyScale => Parent == null ? m_Scale : Parent.LossyScale * m_Scale;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return ref m_LocalToWorld;
        }
    }

    /// <summary>Grows whenever the world placement has changed since the last look.</summary>
    public int Version
    {
        get
        {
            Refresh();
            return m_Version;
        }
    }

    /// <summary>Place among the children of the same parent, or among the scene's outermost objects.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            Siblings.Remove(this);
            JoinSiblings(value);
        }
    }

    private List<Transform> Siblings => Parent != null ? Parent.m_Children : Owner.Scene.Roots;

    private bool IsFlat => m_Angles.X == 0f && m_Angles.Y == 0f && (Parent == null || Parent.IsFlat);

    public Transform GetChild(int index) => m_Children[index];

    public bool IsChildOf(Transform other) => this == other || (Parent != null && Parent.IsChildOf(other));

    /// <summary>Moves the object below another one, as its last child, or to the outermost level.</summary>
    /// <param name="keepWorld">True: it stays where it is seen. False: its local values stay.</param>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent)
            return;
        if (parent != null && parent.IsChildOf(this))
            throw new InvalidOperationException($"'{Owner.Name}' can't stand below itself: '{parent.Owner.Name}' is part of it.");

        var (position, angles, scale) = (Position, EulerAngles, LossyScale);
        Owner.MoveTo(parent);
        if (keepWorld)
        {
            Position = position;
            EulerAngles = angles;
            LocalScale = parent == null ? scale : Divide(scale, parent.LossyScale);
        }
        Owner.RefreshActivity();
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 ToLocal(Vector3 world)
    {
        Refresh();
        if (m_IsInverseStale)
        {
            m_IsInverseStale = false;
            // a thing scaled to nothing has no way back: its own middle then stands for every point
            if (!Matrix4x4.Invert(m_LocalToWorld, out m_WorldToLocal))
                m_WorldToLocal = Matrix4x4.CreateScale(0f);
        }
        return Vector3.Transform(world, m_WorldToLocal);
    }

    /// <summary>Moves by a step along the world's axes.</summary>
    public void Move(Vector3 step) => Position += step;

    /// <summary>Turns around a point of the world, about the z axis.</summary>
    public void RotateAround(Vector3 point, float degrees)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
        Position = point + Vector3.Transform(Position - point, turn);
        EulerAngles = EulerAngles with { Z = EulerAngles.Z + degrees };
    }

    /// <summary>Changes the tree only: no placement, no activity.</summary>
    internal void Link(Transform? parent)
    {
        Siblings.Remove(this);
        Parent = parent;
        MarkStale();
    }

    internal void JoinSiblings(int place = int.MaxValue)
    {
        // what is taken apart stays out, whoever moves it: a scene that held it could never be emptied
        if (!Owner.IsDemolished)
            Siblings.Insert(Math.Clamp(place, 0, Siblings.Count), this);
    }

    internal void RefreshChildren() => SceneObject.RefreshActivity(m_Children);

    private void MarkStale()
    {
        if (m_IsStale)
            return;
        m_IsStale = true;
        foreach (var child in m_Children)
            child.MarkStale();
    }

    private void Refresh()
    {
        if (!m_IsStale)
            return;
        var local = m_Angles is { X: 0f, Y: 0f } ? FlatMatrix() : Matrix4x4.CreateScale(m_Scale) * Matrix4x4.CreateFromQuaternion(m_Rotation);
        local.Translation = m_Position;
        m_LocalToWorld = Parent == null ? local : local * Parent.LocalToWorld;
        m_IsStale = false;
        m_IsInverseStale = true;
        m_Version++;
    }

    private Matrix4x4 FlatMatrix()
    {
        if (m_Angles.Z == 0f)
            return Matrix4x4.CreateScale(m_Scale);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(m_Angles.Z));
        return new Matrix4x4(
            m_Scale.X * cos, m_Scale.X * sin, 0f, 0f,
            -m_Scale.Y * sin, m_Scale.Y * cos, 0f, 0f,
            0f, 0f, m_Scale.Z, 0f,
            0f, 0f, 0f, 1f);
    }

    private float SumOfTurns() => Parent == null ? m_Angles.Z : Parent.SumOfTurns() + m_Angles.Z;

    private static float Turn(float degrees)
    {
        float turn = degrees % 360f;
        return turn < 0f ? turn + 360f : turn;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b)
        => new(b.X == 0f ? a.X : a.X / b.X, b.Y == 0f ? a.Y : a.Y / b.Y, b.Z == 0f ? a.Z : a.Z / b.Z);

    /// <summary>The children as they stand at each step of a walk.</summary>
    public readonly struct ChildList(List<Transform> children)
    {
        public Enumerator GetEnumerator() => new(children);

        public struct Enumerator(List<Transform> children)
        {
            private int m_Index = -1;

            public readonly Transform Current => children[m_Index];

            public bool MoveNext() => ++m_Index < children.Count;
        }
    }
}
