using System.Collections;

namespace Game;

/// <summary>Lets a sparkle circle around what has just been put on. A new one takes the place of one still running.</summary>
public sealed class SparkleManager : Component
{
    public const string PARTICLE_SYSTEM_PREFAB_PATH = "Prefabs/MirelleLanvey/SparkleParticleSystem";

    private const float m_MaxRotation = 720f;

    private static readonly EngineInstance<SparkleManager> s_Instance = new();

    [Authored] public float radius = 0.1f;

    /// <summary>Seconds for all its turns.</summary>
    [Authored] public float sparkleTime = 0.5f;

    private Vector3 m_Center;
    private float m_CrtAngle;
    private float m_AnglePerSecond;
    private ParticleSystem? m_particleSystem;

    public static SparkleManager Instance => s_Instance.Current ?? new SceneObject("SparkleManager").Add<SparkleManager>();

    protected override void OnCreate()
    {
        if (!s_Instance.TryClaim(this))
            Dekorvo.LogError("Only one instance of SparkleManager can exist");
    }

    protected override void OnDestroy()
    {
        StopAllRoutines();
        if (m_particleSystem.Exists())
            m_particleSystem.Stop();
        m_particleSystem = null;
        s_Instance.Release(this);
    }

    public void Sparkle(Vector3 center)
    {
        if (Prepare(center) is { } particles)
            StartRoutine(SparkleRoutine(particles));
    }

    private ParticleSystem? Prepare(Vector3 center)
    {
        if (m_particleSystem.Exists())
        {
            StopAllRoutines();
            m_particleSystem.Stop();
        }
        else if (Resources.Load<Template>(PARTICLE_SYSTEM_PREFAB_PATH) is { } template)
            m_particleSystem = template.Instantiate<ParticleSystem>();
        else
            return null;

        m_Center = center;
        m_AnglePerSecond = m_MaxRotation / sparkleTime;
        m_CrtAngle = 0f;
        m_particleSystem.Transform.Position = center + new Vector3(radius, 0f, 0f);
        return m_particleSystem;
    }

    private IEnumerator SparkleRoutine(ParticleSystem particles)
    {
        particles.Play();
        while (particles.IsAlive)
        {
            if (m_CrtAngle > m_MaxRotation)
            {
                particles.Stop();
                yield return null;
            }
            float turn = Time.Delta * m_AnglePerSecond;
            m_CrtAngle += turn;
            particles.Transform.RotateAround(m_Center, -turn);
            yield return null;
        }
        particles.Owner.Destroy();
        m_particleSystem = null;
    }
}
