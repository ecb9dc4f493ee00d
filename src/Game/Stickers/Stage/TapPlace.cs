namespace Game;

/// <summary>
/// Where a tapped sticker lands: beside those that are there, from the middle of the picture outwards. A child who sees none come taps again.
/// </summary>
public sealed class TapPlace : Component
{
    /// <summary>Between the middles of two stickers, as long as the picture has it.</summary>
    private const float ENOUGH = 150f;
    private const int STEPS = 8;

    /// <summary>How far it goes from its parent.</summary>
    [Authored] public Vector2 m_Reach;

    private Vector2[] m_Places = [];

    protected override void OnCreate()
    {
        var steps = Enumerable.Range(-STEPS, 2 * STEPS + 1).Select(step => (float)step / STEPS).ToList();
        m_Places = [.. steps.SelectMany(x => steps.Select(y => m_Reach * new Vector2(x, y))).OrderBy(place => place.Length())];
    }

    public void MoveBeside(IReadOnlyList<Sticker> stickers)
    {
        var middle = Transform.Parent!.Position;
        var taken = stickers.Select(sticker => sticker.Transform.Position - middle).Select(place => new Vector2(place.X, place.Y)).ToList();
        var free = m_Places.MaxBy(place => taken.Select(other => Vector2.Distance(place, other)).Append(ENOUGH).Min());
        Transform.LocalPosition = new(free, 0f);
    }
}
