/*
 * Runs a full-screen movie over the game and turns touches into skipping, pausing, seeking and
 * messages to the receiver. Open builds one scene object with a camera, the player and this
 * renderer. Each frame OnUpdate counts the time, passes Escape to Skip and the touches to Follow,
 * which finds the part under the finger and calls Tap when it is lifted there. The settings are
 * read anew each time, so changes during play take effect, except for the AtStart ones. Skips,
 * errors and the film's end meet in End, which answers and destroys the object.
 */
using SkiaSharp;
using static Vantor.DesktopMoviePlayer;

namespace Vantor;

/// <summary>
/// What the desktop's movie player shows over the game: the film on black, a button that skips it at the upper right, the action button
/// at the upper left, and below a pause button with a bar to seek by. A tap beside them shows and hides those that aren't always there.
/// </summary>
internal sealed class MovieScreen(DesktopMoviePlayer settings, FilmPlayer player, string receiverName) : Renderer
{
    private const int LAYER = 30;
    private const float DEPTH = -10_000f;
    private const float RADIUS = 48f;
    private const float BAR_LEFT = -220f, BAR_RIGHT = 330f, BAR_HEIGHT = 14f;

    /// <summary>
    /// Measured from the middle of the screen with y upwards, as Follow measures touches.
    /// </summary>
    private static readonly Vector2 s_Skip = new(316f, 444f), s_Action = new(-316f, 444f), s_Pause = new(-316f, -444f);
    private static readonly Color s_Ground = Color.Black.WithAlpha(0.55f);

    private static readonly SKPath s_Disc = SKPath.ParseSvgPathData("M-48 0 A48 48 0 1 0 48 0 A48 48 0 1 0 -48 0 Z");
    private static readonly SKPath s_SkipSign = SKPath.ParseSvgPathData("M-20 -20 L10 0 L-20 20 Z M12 -20 H20 V20 H12 Z");
    private static readonly SKPath s_ActionSign = SKPath.ParseSvgPathData("M0 -26 L8 -9 L26 -7 L12 6 L16 24 L0 15 L-16 24 L-12 6 L-26 -7 L-8 -9 Z");
    private static readonly SKPath s_PauseSign = SKPath.ParseSvgPathData("M-17 -20 H-5 V20 H-17 Z M5 -20 H17 V20 H5 Z");
    private static readonly SKPath s_PlaySign = SKPath.ParseSvgPathData("M-13 -22 L23 0 L-13 22 Z");

    private readonly SceneObject? m_Receiver = SceneObject.Find(receiverName);
    private bool m_IsSkipShown = settings[Variable.SkipAtStart];
    private bool m_IsActionShown = settings[Variable.ActionAtStart];
    private bool m_AreControlsShown = settings[Variable.ControlsAtStart];
    /// <summary>
    /// Real time since the screen opened, going on while the film is paused; the skip delay is held
    /// against it.
    /// </summary>
    private float m_Seconds;
    private int? m_Finger;
    private Part m_Pressed;

    private enum Part { Picture, Skip, Action, Pause, Bar }

    public FilmPlayer Player => player;

    public override Bounds Bounds => new(Transform.Position, new(Screen.Width, Screen.Height, 0f));

    private bool CanSkip => settings[Variable.SkipEnabled] && m_Seconds >= settings.SkipDelaySeconds;
    private bool ShowsSkip => CanSkip && settings[Variable.UseSkipButton] && (m_IsSkipShown || settings[Variable.SkipAlways]);
    private bool ShowsAction => settings[Variable.ActionEnabled] && (m_IsActionShown || settings[Variable.ActionAlways]);
    private bool ShowsControls => settings[Variable.ControlsEnabled] && (m_AreControlsShown || settings[Variable.ControlsAlways]);

    public static MovieScreen Open(DesktopMoviePlayer settings, FilmPlayer player, string receiverName)
    {
        // nearer than any camera of the game, so that none of them sees it
        var home = new SceneObject("MovieScreen") { Layer = LAYER, Transform = { Position = new(0f, 0f, DEPTH) } };
        home.KeepAcrossScenes();
        player.TargetCamera = home.Add(new Camera { Order = float.MaxValue, LayerMask = 1 << LAYER });
        player.SkipsOnDrop = true;
        home.Add(player).Play();
        return home.Add(new MovieScreen(settings, player, receiverName));
    }

    protected internal override void OnCreate()
    {
        player.LoopPointReached += () => End("OnMovieCompleted");
        player.ErrorReceived += error =>
        {
            // With SkipOnException set, an error ends the movie even before the skip delay is
            // over, since it doesn't go through Skip. Otherwise it is only logged and the screen
            // stays.
            Log.Error("Film", error);
            if (settings[Variable.SkipOnException])
                End("OnMovieSkipped");
        };
    }

    protected internal override void OnUpdate()
    {
        if (!m_Receiver.Exists() || !m_Receiver.IsActiveInHierarchy)
        {
            Owner.DestroyNow();
            return;
        }
        m_Seconds += Time.UnscaledDelta;
        player.Aspect = settings.Aspect;
        if (Keys.WentUp(Key.Escape))
            Skip();
        foreach (var touch in Touches.All)
            Follow(touch);
    }

    internal override void Draw(in DrawContext context)
    {
        if (ShowsSkip)
            DrawButton(context, Part.Skip, s_Skip, s_SkipSign);
        if (ShowsAction)
            DrawButton(context, Part.Action, s_Action, s_ActionSign);
        if (!ShowsControls)
            return;
        DrawButton(context, Part.Pause, s_Pause, player.IsPaused ? s_PlaySign : s_PauseSign);
        var bar = new Rect(BAR_LEFT, s_Pause.Y - BAR_HEIGHT / 2f, BAR_RIGHT - BAR_LEFT, BAR_HEIGHT);
        context.Fill(Rect.FromEdges(bar.Left - 4f, bar.Bottom - 4f, bar.Right + 4f, bar.Top + 4f), Matrix4x4.Identity, s_Ground);
        // Position 30 of 120 seconds fills 137.5 of the bar's 550; a length of 0 leaves it empty
        // instead of dividing by it.
        context.Fill(bar with { Width = player.Seconds > 0 ? bar.Width * (float)(player.Position / player.Seconds) : 0f }, Matrix4x4.Identity, Color.White);
    }

    private void DrawButton(in DrawContext context, Part part, Vector2 place, SKPath sign)
    {
        var matrix = Matrix4x4.CreateScale(m_Finger is not null && m_Pressed == part ? 0.9f : 1f) * Matrix4x4.CreateTranslation(place.X, place.Y, 0f);
        context.Fill(s_Disc, matrix, s_Ground);
        context.Fill(sign, matrix, Color.White);
    }

    private void Follow(Touch touch)
    {
        var point = touch.Position - new Vector2(Screen.Width, Screen.Height) / 2f;
        // One finger counts at a time; another takes over only once the first is lifted or is no
        // longer among the touches.
        if (touch.Phase == TouchPhase.Began && (m_Finger is null || !Touches.TryGet(m_Finger.Value, out _)))
            (m_Finger, m_Pressed) = (touch.FingerId, PartAt(point));
        if (touch.FingerId != m_Finger)
            return;
        // The pressed part stays the bar even when the finger slides off it. At x 55 it asks for
        // (55 + 220) / 550, half the film; going back is allowed at any time.
        if (m_Pressed == Part.Bar && touch.Phase is TouchPhase.Began or TouchPhase.Moved)
        {
            // the bar is no way around a skip that isn't allowed
            double wanted = player.Seconds * Math.Clamp((point.X - BAR_LEFT) / (BAR_RIGHT - BAR_LEFT), 0f, 1f);
            if (CanSkip || wanted < player.Position)
                player.Position = wanted;
        }
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            m_Finger = null;
        // A tap needs the finger to be lifted over the part it pressed; sliding away or a canceled
        // touch calls it off.
        if (touch.Phase == TouchPhase.Ended && PartAt(point) == m_Pressed)
            Tap(m_Pressed);
    }

    /// <summary>
    /// Only shown parts are found. The controls own the whole strip below y -396, left of x -268
    /// for pause and the rest for the bar, so they are easier to hit than drawn.
    /// </summary>
    private Part PartAt(Vector2 point)
        => ShowsSkip && Vector2.Distance(point, s_Skip) < RADIUS ? Part.Skip
            : ShowsAction && Vector2.Distance(point, s_Action) < RADIUS ? Part.Action
            : !ShowsControls || point.Y > s_Pause.Y + RADIUS ? Part.Picture
            : point.X < s_Pause.X + RADIUS ? Part.Pause : Part.Bar;

    private void Tap(Part part)
    {
        switch (part)
        {
            case Part.Skip:
            // The condition belongs to the picture alone. With the skip button in use and nothing
            // shown, the first tap only brings the button up and the second skips.
            case Part.Picture when CanSkip && settings[Variable.SkipsOnAnyTap] && (ShowsSkip || !settings[Variable.UseSkipButton]):
                Skip();
                break;
            case Part.Action when this.Exists():
                PluginMessages.Send(receiverName, "OnActionFired", "");
                break;
            case Part.Pause when player.IsPaused:
                player.Play();
                break;
            case Part.Pause:
                player.Pause();
                break;
            case Part.Picture:
                // Parts that are always there don't count, or a tap could never bring up the
                // others.
                bool isAnyShown = (ShowsSkip && !settings[Variable.SkipAlways]) || (ShowsAction && !settings[Variable.ActionAlways]) || (ShowsControls && !settings[Variable.ControlsAlways]);
                // This may be set before the skip delay is over; the button then appears by itself
                // once it is.
                m_IsSkipShown = m_IsActionShown = m_AreControlsShown = !isAnyShown;
                break;
        }
    }

    private void Skip()
    {
        if (CanSkip)
            End("OnMovieSkipped");
    }

    private void End(string answer)
    {
        // After Escape has ended the movie, OnUpdate still follows the touches, so this may be
        // reached twice.
        if (!this.Exists())
            return;
        PluginMessages.Send(receiverName, answer, "");
        Owner.Destroy();
    }
}
