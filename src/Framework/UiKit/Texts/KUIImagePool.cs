/*
 * Gives each object the pool creates a name and a KUIImage, through a handler hooked to
 * ActionOnCreate, and on creation asks the base class to fill the pool.
 */
namespace KorvoStudios.KorvoUI.Utilities.Pooling;

/// <summary>Images that are ready to be used.</summary>
public sealed class KUIImagePool : GameObjectPool
{
    public const string DEFAULT_INSTANCE_NAME = "Image";

    [Authored] public bool m_PreserveAspect = true;
    [Authored] public bool m_RaycastTarget;
    [Authored] public float m_FillInterval = 0.1f;
    [Authored] public int m_FillCount;
    [Authored] public string m_InstanceName = DEFAULT_INSTANCE_NAME;

    public KUIImagePool() => ActionOnCreate += OnInstanceCreated;

    protected override void OnCreate()
    {
        ContainerName = nameof(KUIImagePool);
        TemporalFill(m_FillCount, m_FillInterval);
    }

    private void OnInstanceCreated(SceneObject instance)
    {
        // The fields are read here, so changing them later leaves images already made as they
        // were.
        instance.Name = m_InstanceName;
        instance.Add(new KUIImage { PreservesAspect = m_PreserveAspect, IsHitTarget = m_RaycastTarget });
    }
}
