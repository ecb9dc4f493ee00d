namespace Vantor;

/// <summary>
/// Small pictures that fly off in all directions and fade. They stay in the world where they were let go, so a
/// moving object leaves a trail.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    private struct Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public float Turn;
        public float Age;
        public int Shape;
    }

    // how much smaller it is at its end
    private const float LAST_SCALE = 0.2f;

    private readonly List<Particle> m_Particles = [];
    private readonly Random m_Chance = new(17); // not the game's dice: what is seen must not change what happens
    private float m_Due;
    private int m_Shape;

    /// <summary>One of them for each particle, in turn.</summary>
    [Authored] public IReadOnlyList<Sprite> Sprites { get; set; } = [];

    /// <summary>Let go at once by <see cref="Play"/>.</summary>
    [Authored] public int Burst { get; set; }

    /// <summary>Let go each second after that.</summary>
    [Authored] public float Rate { get; set; }

    /// <summary>Seconds from a particle's appearance to its end.</summary>
    [Authored] public float Lifetime { get; set; } = 0.6f;

    /// <summary>Units a second; each particle takes between half of it and all of it.</summary>
    [Authored] public float Speed { get; set; } = 100f;

    /// <summary>Degrees a second.</summary>
    [Authored] public float Spin { get; set; }

    public bool IsEmitting { get; private set; }

    /// <summary>Emits, or shows particles still.</summary>
    public bool IsAlive => IsEmitting || m_Particles.Count > 0;

    public override Bounds Bounds
    {
        get
        {
            var center = Transform.Position;
            if (m_Particles.Count == 0)
                return new(center, default);
            var (min, max) = (m_Particles[0].Position, m_Particles[0].Position);
            foreach (var particle in m_Particles)
                (min, max) = (Vector2.Min(min, particle.Position), Vector2.Max(max, particle.Position));
            var margin = Vector2.Zero;
            for (int i = 0; i < Sprites.Count; i++)
                margin = Vector2.Max(margin, Sprites[i].Size / 2f);
            return Bounds.FromMinMax(new(min - margin, center.Z), new(max + margin, center.Z));
        }
    }

    protected internal override void OnUpdate()
    {
        float seconds = Time.Delta;
        for (int i = m_Particles.Count - 1; i >= 0; i--)
        {
            var particle = m_Particles[i];
            particle.Age += seconds;
            if (particle.Age >= Lifetime)
            {
                m_Particles[i] = m_Particles[^1];
                m_Particles.RemoveAt(m_Particles.Count - 1);
                continue;
            }
            particle.Position += particle.Velocity * seconds;
            particle.Turn += Spin * seconds;
            m_Particles[i] = particle;
        }
        if (!IsEmitting)
            return;

        m_Due += Rate * seconds;
        for (; m_Due >= 1f; m_Due--)
            Emit();
    }

    public void Play()
    {
        IsEmitting = Rate > 0f;
        m_Due = 0f;
        for (int i = 0; i < Burst; i++)
            Emit();
    }

    /// <summary>Lets no more go; those in the air fly on.</summary>
    public void Stop() => IsEmitting = false;

    internal override void Draw(in DrawContext context)
    {
        foreach (var particle in m_Particles)
        {
            if (particle.Shape >= Sprites.Count || !Sprites[particle.Shape].Exists())
                continue;
            var sprite = Sprites[particle.Shape];
            float age = particle.Age / Lifetime;
            var place = Matrix4x4.CreateScale(float.Lerp(1f, LAST_SCALE, age))
                * Matrix4x4.CreateRotationZ(float.DegreesToRadians(particle.Turn)) * Matrix4x4.CreateTranslation(new(particle.Position, 0f));
            context.DrawSprite(sprite, sprite.Size, place, Color.White.WithAlpha(1f - age), SharedMaterial);
        }
    }

    private void Emit()
    {
        var position = Transform.Position;
        float speed = Speed * (0.5f + m_Chance.NextSingle() / 2f);
        var (sin, cos) = MathF.SinCos(m_Chance.NextSingle() * MathF.Tau);
        m_Particles.Add(new()
        {
            Position = new(position.X, position.Y),
            Velocity = new(cos * speed, sin * speed),
            Turn = Spin == 0f ? 0f : m_Chance.NextSingle() * 360f,
            Shape = Sprites.Count > 0 ? m_Shape++ % Sprites.Count : 0,
        });
    }
}
