using KorvoStudios.Videos.Views;
using static Framework.InterpolationAnimation;

namespace Game;

/// <summary>
/// The game's name in the opening film. One film serves all languages and all windows, so the game itself draws its name over it:
/// with the second line in the player's language, and sharp. It comes from its place on the start picture and goes back there.
/// </summary>
public sealed class OpeningTitle : ViewComponent
{
    private const double FRAMES_A_SECOND = 30;

    [Authored] public FilmPlayer? m_Film;
    [Authored] public AnimatedSprite? m_Title;

    private float m_SizeAtRest;

    protected override void OnCreate()
    {
        m_SizeAtRest = Transform.LocalScale.X;
        m_Title!.Enabled = false;
    }

    // after the film's own step: the title comes with the first picture, which covers the one below
    protected override void OnLateUpdate()
    {
        m_Title!.Enabled = m_Film!.Frame >= 0;

        // where the film is late, so is the title
        float time = (float)Math.Min(m_Film.Position, (m_Film.Frame + 1) / FRAMES_A_SECOND);

        // up while the sky opens, down again when it closes; and a breath when the kitten catches its wool
        float up = GetInterpolationRatio(0f, 0.36f, time, EaseInOutType.Quad) - GetInterpolationRatio(2.16f, 2.46f, time, EaseInOutType.Quad);
        float breath = MathF.Sin(MathF.PI * GetInterpolationRatio(1.55f, 1.85f, time, EaseInOutType.Linear));
        Transform.LocalPosition = new(0f, StartScreen.TITLE_Y + 304f * up, 0f);
        Transform.LocalEulerAngles = new(0f, 0f, -1.5f * up * MathF.Sin(7f * time));
        Transform.LocalScale = new(m_SizeAtRest * (1f - 0.125f * up + 0.05f * breath));
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        if (parameters?.GetValueOrDefault(VideoPlayerView.FlowParameterKeys.RESOURCE) != Resources.Load<VideoResource>(OpeningFilm.RESOURCE_PATH))
            Owner.Destroy();
    }
}
