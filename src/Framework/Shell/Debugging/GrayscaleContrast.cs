/*
 * Sends a camera's picture through a contrast material, and switches a camera made from a prefab
 * on and off. The effect holds its material from OnEnable to OnDisable; without a shader there is
 * none, and OnPicture does nothing. The static class keeps no flag: the camera's existence is the
 * state that Toggle reads.
 */
namespace KorvoStudios.Cameras.DebugTools.GrayscaleContrast;

/// <summary>Leaves of its camera's picture only light and dark, stronger than they are.</summary>
public sealed class GrayscaleContrastEffect : AfterEffect
{
    public const string VALUE_CONTRAST_SHADER = "Korvo Studios/Value Contrast";

    /// <summary>None: the one of the name above.</summary>
    [Authored] public Shader? m_Shader;

    private Material? m_Material;

    protected override void OnEnable()
    {
        if ((m_Shader ?? Shader.Find(VALUE_CONTRAST_SHADER)) is { } shader)
            m_Material = new Material(shader);
        else
            Dekorvo.LogError("Could not create value-contrast material.");
    }

    protected override void OnPicture(in CameraPicture picture)
    {
        if (m_Material is not null)
            picture.PassThrough(m_Material);
    }

    protected override void OnDisable()
    {
        // OnPicture tests only for null, so the field must be cleared along with the material's
        // end.
        m_Material?.Destroy();
        m_Material = null;
    }
}

/// <summary>For artists: whether the screen can be read without its colours.</summary>
public static class GrayscaleContrastRendering
{
    public const string CAMERA_PATH = "Prefabs/GrayscaleContrastCamera";

    private static readonly EngineLocal<SceneObject?> m_ValueContrastCamera = new();

    public static void Toggle()
    {
        // Deactivate leaves the destroyed object in the field, so Exists has to be asked here; a
        // null test would still see a camera.
        if (m_ValueContrastCamera.Value.Exists())
            Deactivate();
        else
            Activate();
    }

    public static void Activate()
    {
        if (m_ValueContrastCamera.Value.Exists())
            return;
        m_ValueContrastCamera.Value = Resources.Load<Template>(CAMERA_PATH)?.Instantiate();
        m_ValueContrastCamera.Value?.KeepAcrossScenes();
    }

    public static void Deactivate() => m_ValueContrastCamera.Value?.Destroy();
}
