namespace Game;

/// <summary>Rings when a finger touches its object: higher up on the screen it sounds higher.</summary>
internal sealed class Chime : Component
{
    private const int FREQUENCY = 44100;

    private readonly List<ColliderHit> m_Hits = [];
    private SoundSource? m_Source;

    protected override void OnCreate()
    {
        // a bell: two tones that fade, the higher one sooner
        var samples = new float[FREQUENCY];
        for (int i = 0; i < samples.Length; i++)
        {
            float time = (float)i / FREQUENCY;
            samples[i] = 0.4f * MathF.Sin(MathF.Tau * 660f * time) * MathF.Exp(-5f * time) + 0.2f * MathF.Sin(MathF.Tau * 1821f * time) * MathF.Exp(-9f * time);
        }
        m_Source = Owner.Add(new SoundSource { Clip = new SoundClip("Chime", samples, 1, FREQUENCY) });
    }

    protected override void OnUpdate()
    {
        foreach (var touch in Touches.All)
        {
            if (touch.Phase != TouchPhase.Began)
                continue;
            Colliders.FindHits(SceneObject.FindFirst<Camera>()!, touch.Position, m_Hits);
            if (!m_Hits.Exists(h => h.Collider.Owner == Owner))
                continue;
            m_Source!.Pitch = 0.5f + touch.Position.Y / Screen.Height;
            m_Source.Play();
        }
    }
}
