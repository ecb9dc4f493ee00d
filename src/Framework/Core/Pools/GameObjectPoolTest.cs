/*
 * Drives a GameObjectPool on its own object through simple parameterless methods. Creation adds
 * the pool, hooks into its events, applies the settings and starts the slow fill; m_Instances then
 * records what was taken, so that it can be given back.
 */
namespace KorvoStudios.Patterns.Pooling.Tests;

/// <summary>A bench for trying a pool by hand: what is taken appears somewhere in some size.</summary>
public sealed class GameObjectPoolTest : Component
{
    private const float SPREAD = 1000f;
    private const int HANDFUL = 5;

    [Authored] public Template? m_Prefab;
    [Authored] public string m_PoolName = "TestPool";
    [Authored] public int m_TemporalFillCount = 50;
    [Authored] public float m_TemporalFillInterval = 0.5f;

    private readonly List<SceneObject> m_Instances = [];
    private GameObjectPool? m_GameObjectPool;

    private GameObjectPool Pool => m_GameObjectPool ?? throw new InvalidOperationException($"'{Name}' has no pool before it was active once.");

    protected override void OnCreate()
    {
        m_GameObjectPool = Owner.Add<GameObjectPool>();
        // Runs after the pool's own handler, which has already detached the copy, so the local
        // position set there is a world position.
        Pool.ActionOnGet += Scatter;
        Pool.ActionOnRelease += Tidy;
        ApplySettings();
        // Comes after the settings because the pool reads its template whenever it makes a copy.
        // With the default values, 50 copies at 0.5 seconds take about 25 seconds.
        TemporalFill();
    }

    /// <summary>After name or template have been changed.</summary>
    public void ApplySettings() => (Pool.ContainerName, Pool.Prefab) = (m_PoolName, m_Prefab);

    public void Clear() => Pool.Clear();

    public void FillFive() => Pool.Fill(HANDFUL);

    public void GetOne() => m_Instances.Add(Pool.Get());

    public void GetFive() => m_Instances.AddRange(Pool.Get(HANDFUL));

    public void ReleaseLast()
    {
        if (m_Instances is not [.., var last])
            return;
        m_Instances.Remove(last);
        Pool.Release(last);
    }

    public void ReleaseAll()
    {
        // The pool is a stack: A, B, C go back as C, B, A, so A lies on top and is the next one
        // taken.
        Pool.Release(Enumerable.Reverse(m_Instances));
        m_Instances.Clear();
    }

    public void TemporalFill() => Pool.TemporalFill(m_TemporalFillCount, m_TemporalFillInterval);

    private static void Scatter(SceneObject instance)
    {
        instance.Transform.LocalPosition = SPREAD * new Vector3(Dice.Range(0f, 1f), Dice.Range(0f, 1f), Dice.Range(0f, 1f));
        instance.Transform.LocalScale = new(Dice.Range(0.5f, 2f));
    }

    /// <summary>
    /// Undoes Scatter, since a copy keeps its local values while it waits in the pool.
    /// </summary>
    private static void Tidy(SceneObject instance)
        => (instance.Transform.LocalPosition, instance.Transform.LocalRotation, instance.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
}
