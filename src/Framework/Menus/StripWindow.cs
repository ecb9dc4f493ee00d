namespace Framework;

/// <summary>Cuts off the things of a horizontal menu at its clipping points, wherever the menu slides.</summary>
public sealed class StripWindow : Component
{
    /// <summary>What the pictures in the menu are drawn with.</summary>
    public const string MATERIAL_PATH = "Materials/StripWindow";

    [Authored] public Transform? m_Begin;
    [Authored] public Transform? m_End;

    private Material? m_Material;

    public static void Register()
        => Resources.Add(MATERIAL_PATH, static () => new Material(Shader.Find(Shaders.CLIP_WIDTH)));

    protected override void OnLateUpdate()
    {
        m_Material ??= Resources.Load<Material>(MATERIAL_PATH);
        m_Material?.SetFloat("_PositionLeft", m_Begin?.Position.X ?? float.MinValue);
        m_Material?.SetFloat("_PositionRight", m_End?.Position.X ?? float.MaxValue);
    }
}
