namespace Vantor;

/// <summary>
/// The area of an interface object. Its lower left and its upper right corner each keep their distance from an
/// anchor, a part of the parent's area: anchors in one point leave the size as it is, anchors apart stretch it with
/// the parent. The object's own position is the pivot: whoever moves the object moves the area.
/// </summary>
[OnePerObject]
public sealed class Rectangle : Component
{
    [Authored] private Vector2 m_AnchorMin = new(0.5f);
    [Authored] private Vector2 m_AnchorMax = new(0.5f);
    [Authored] private Vector2 m_Pivot = new(0.5f);
    [Authored] private Vector2 m_OffsetMin = new(-50f);
    [Authored] private Vector2 m_OffsetMax = new(50f);

    // where the object was put last: it stands elsewhere when somebody has moved it
    [Authored] private Vector2 m_Place;

    [Authored] private Rect m_Parent;
    [Authored] private Vector2 m_Size;

    /// <summary>An area of a fixed size, its middle so far from the middle of the parent.</summary>
    public static Rectangle At(float x, float y, float width, float height) => new() { Position = new(x, y), Size = new(width, height) };

    /// <summary>As large as the parent, but for these margins.</summary>
    public static Rectangle Fill(float left = 0f, float bottom = 0f, float right = 0f, float top = 0f)
        => new() { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new(left, bottom), OffsetMax = new(-right, -top) };

    /// <summary>0 to 1 across the parent.</summary>
    public Vector2 AnchorMin
    {
        get => m_AnchorMin;
        set => Change(ref m_AnchorMin, value);
    }

    /// <inheritdoc cref="AnchorMin"/>
    public Vector2 AnchorMax
    {
        get => m_AnchorMax;
        set => Change(ref m_AnchorMax, value);
    }

    /// <summary>The point of the area that lies on the object's position, 0 to 1 across. A new one moves the area, not the object.</summary>
    public Vector2 Pivot
    {
        get => m_Pivot;
        set
        {
            var (position, size) = (Position, m_OffsetMax - m_OffsetMin);
            m_Pivot = value;
            SetOffsets(position - size * value, position + size * (Vector2.One - value));
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get
        {
            Refresh();
            return m_OffsetMin;
        }
        set
        {
            Refresh();
            SetOffsets(value, m_OffsetMax);
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get
        {
            Refresh();
            return m_OffsetMax;
        }
        set
        {
            Refresh();
            SetOffsets(m_OffsetMin, value);
        }
    }

    /// <summary>The pivot, seen from the anchors.</summary>
    public Vector2 Position
    {
        get
        {
            Refresh();
            return m_OffsetMin + (m_OffsetMax - m_OffsetMin) * m_Pivot;
        }
        set
        {
            var way = value - Position;
            SetOffsets(m_OffsetMin + way, m_OffsetMax + way);
        }
    }

    /// <summary>Setting it keeps the anchors and the pivot's place.</summary>
    public Vector2 Size
    {
        get => Refresh().Size;
        set
        {
            var growth = value - Refresh().Size;
            SetOffsets(m_OffsetMin - growth * m_Pivot, m_OffsetMax + growth * (Vector2.One - m_Pivot));
        }
    }

    /// <summary>How much larger it is than the span of its anchors. Setting it keeps the pivot's place.</summary>
    public Vector2 SizeOffset
    {
        get => OffsetMax - OffsetMin;
        set => Size += value - SizeOffset;
    }

    public float Width
    {
        get => Size.X;
        set => Size = Size with { X = value };
    }

    public float Height
    {
        get => Size.Y;
        set => Size = Size with { Y = value };
    }

    /// <summary>In the object's own units, around its pivot.</summary>
    public Rect Area => Refresh();

    /// <param name="corners">Room for four: lower left, upper left, upper right, lower right.</param>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var area = Refresh();
        corners[0] = Transform.ToWorld(new(area.Left, area.Bottom, 0f));
        corners[1] = Transform.ToWorld(new(area.Left, area.Top, 0f));
        corners[2] = Transform.ToWorld(new(area.Right, area.Top, 0f));
        corners[3] = Transform.ToWorld(new(area.Right, area.Bottom, 0f));
    }

    private protected override void OnAdded()
    {
        // a place that the object was given before counts too
        var place = Transform.LocalPosition;
        m_OffsetMin += new Vector2(place.X, place.Y);
        m_OffsetMax += new Vector2(place.X, place.Y);
        Put(ParentArea);
    }

    /// <summary>Catches up with a parent that has changed and with an object that was moved.</summary>
    internal Rect Refresh(in Rect parent)
    {
        var local = Transform.LocalPosition;
        var place = new Vector2(local.X, local.Y);
        if (place != m_Place)
        {
            var way = place - PivotIn(parent);
            m_OffsetMin += way;
            m_OffsetMax += way;

            // what has only moved keeps its size to the last digit
            var size = m_Parent == parent ? m_Size : SizeIn(parent);
            (m_Place, m_Parent) = (place, parent);
            Resize(size);
        }
        else if (m_Parent != parent)
            Put(parent);
        return AreaOf(m_Size);
    }

    /// <summary>Sets one direction for a layout group: the anchors go to the parent's left or upper edge.</summary>
    internal void SetAlong(LayoutAxis axis, float start, float size)
    {
        var parent = ParentArea;
        Refresh(parent);
        if (axis == LayoutAxis.Horizontal)
        {
            m_AnchorMin.X = m_AnchorMax.X = 0f;
            m_OffsetMin.X = start;
            m_OffsetMax.X = start + size;
        }
        else
        {
            m_AnchorMin.Y = m_AnchorMax.Y = 1f;
            m_OffsetMin.Y = -start - size;
            m_OffsetMax.Y = -start;
        }
        Put(parent);
    }

    private Rect ParentArea => Transform.Parent?.Owner.Get<Rectangle>()?.Refresh() ?? default;

    private Rect Refresh() => IsAttached ? Refresh(ParentArea) : AreaOf(m_OffsetMax - m_OffsetMin);

    private void Change(ref Vector2 field, Vector2 value)
    {
        Refresh();
        field = value;
        if (IsAttached)
            Put(ParentArea);
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        (m_OffsetMin, m_OffsetMax) = (min, max);
        if (IsAttached)
            Put(ParentArea);
    }

    private void Put(in Rect parent)
    {
        m_Parent = parent;
        m_Place = PivotIn(parent);
        Transform.LocalPosition = new(m_Place, Transform.LocalPosition.Z);
        Resize(SizeIn(parent));
    }

    private void Resize(Vector2 size)
    {
        if (m_Size == size)
            return;
        m_Size = size;
        InterfaceLayout.Mark();
        var area = AreaOf(size);
        foreach (var child in Transform.Children)
            child.Owner.Get<Rectangle>()?.Refresh(area);
        var components = Owner.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is InterfacePart { IsCreated: true } part)
                Engine.Guard(part, static p => ((InterfacePart)p).OnSizeChanged());
        }
    }

    private Vector2 SizeIn(in Rect parent) => parent.Size * (m_AnchorMax - m_AnchorMin) + m_OffsetMax - m_OffsetMin;

    private Vector2 PivotIn(in Rect parent) => parent.Position + parent.Size * m_AnchorMin + m_OffsetMin + SizeIn(parent) * m_Pivot;

    private Rect AreaOf(Vector2 size) => new(-m_Pivot.X * size.X, -m_Pivot.Y * size.Y, size.X, size.Y);
}
