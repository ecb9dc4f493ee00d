namespace Game;

/// <summary>Turns its object evenly.</summary>
internal sealed class Turning : Component
{
    private const float DEGREES_PER_SECOND = 40f;

    protected override void OnUpdate() => Transform.LocalEulerAngles += new Vector3(0, 0, DEGREES_PER_SECOND * Time.Delta);
}

/// <summary>Lets a light run over its object again and again.</summary>
internal sealed class Shining : Component
{
    private const float SECONDS = 2f;

    protected override void OnUpdate() => Get<Renderer>()!.Material.SetFloat("_ShineLocation", Time.Now % SECONDS / SECONDS * 1.4f - 0.2f);
}
