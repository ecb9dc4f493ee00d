/*
 * Equips each object the pool creates with a name and a KUIText in the pool's font data, colour
 * and hit setting, through a handler hooked to ActionOnCreate.
 */
namespace KorvoStudios.KorvoUI;

/// <summary>Texts that are ready to be used, all of one look.</summary>
public sealed class KUITextPool : GameObjectPool
{
    public const string DEFAULT_INSTANCE_NAME = "Text";

    [Authored] public Color m_Color = Color.White;
    [Authored] public bool m_RaycastTarget;
    [Authored] public float m_FillInterval = 0.1f;
    [Authored] public int m_FillCount;
    [Authored] public string m_InstanceName = DEFAULT_INSTANCE_NAME;

    /// <summary>
    /// KUITextContent.SetFontData replaces this; texts made earlier keep the old value, so
    /// KUITextContent also sets the font data on each text it takes.
    /// </summary>
    [Authored] public FontData FontData { get; set; } = new();

    public KUITextPool() => ActionOnCreate += OnInstanceCreated;

    protected override void OnCreate()
    {
        ContainerName = nameof(KUITextPool);
        TemporalFill(m_FillCount, m_FillInterval);
    }

    private void OnInstanceCreated(SceneObject instance)
    {
        instance.Name = m_InstanceName;
        instance.Add(new KUIText { FontData = FontData, IsHitTarget = m_RaycastTarget, Color = m_Color });
    }
}
