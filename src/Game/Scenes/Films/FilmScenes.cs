using KorvoStudios.Videos.Output.Audio;
using KorvoStudios.Videos.Output.Video;
using KorvoStudios.Videos.UI;
using KorvoStudios.Videos.Views;

namespace Game;

/// <summary>A film over the whole screen. Its controls stay hidden until they are asked for.</summary>
public sealed class VideoPlayerScene : ISceneLayout
{
    public void Build()
    {
        var view = new VideoPlayerView();
        var screen = ScreenParts.MakeScreen(view);
        screen.AddBlocker();
        view.m_Ground = screen.AddCover("Ground", Color.Clear);

        // an empty texture: nothing is seen before the first frame
        var picture = screen.AddGroup("Picture");
        picture.Transform.LocalScale = new(Screen.Width, Screen.Height, 1f);
        var quad = picture.Add(new MeshRenderer { Mesh = Mesh.Quad(1f, 1f), SharedMaterial = new() { MainTexture = new(1, 1) } });
        var film = picture.Add<FilmPlayer>();
        var title = screen.AddStartTitle();
        title.Owner.Add(new OpeningTitle { m_Film = film, m_Title = title });
        view.m_Player = picture.Add(new KorvoVideoPlayer
        {
            m_Player = film,
            m_VideoTarget = picture.Add(new MeshRendererVideoTarget { m_Renderer = quad }),
            m_AudioTarget = picture.Add<AudioManagerTarget>(),
        });
        view.m_Controls = AddControls(screen.AddKitCanvas().Canvas.Owner);
        screen.ShowOnInterface();
    }

    private static VideoPlayerControls AddControls(SceneObject canvas)
    {
        var everywhere = canvas.AddHitArea("Everywhere", Rectangle.Fill()).Owner;
        var slider = canvas.AddSlider("Position", Rectangle.At(50f, -440f, 600f, 90f));
        var controls = canvas.Add(new VideoPlayerControls
        {
            m_FullscreenButton = everywhere.Add(new VideoPlayerButton { m_Button = everywhere.Add(MakeButton()) }),
            m_SkipButton = AddButton(canvas, "Skip", 312f, 440f),
            m_PauseButton = AddButton(canvas, "Pause", -312f, -440f),
            m_VideoSlider = slider.Owner.Add(new VideoPlayerSlider { m_Slider = slider, m_GraphicFader = AddFader(slider.Owner, slider.m_Background!, slider.m_Fill!, slider.m_Handle!) }),
        });

        // only what is seen of the slider takes touches, so that a hidden one takes none
        slider.Get<KUIImage>()!.IsHitTarget = false;
        slider.Navigation = new() { Mode = NavigationMode.None };
        (controls.SkipButtonIdleSprite, controls.SkipButtonPressedSprite) = Faces("skip");
        (controls.PauseButtonIdleSprite, controls.PauseButtonPressedSprite) = Faces("pause");
        (controls.PlayButtonIdleSprite, controls.PlayButtonPressedSprite) = Faces("play");
        return controls;
    }

    private static VideoPlayerButton AddButton(SceneObject canvas, string name, float x, float y)
    {
        var home = canvas.AddArea(name, Rectangle.At(x, y, 112f, 112f));
        var fader = AddFader(home, home.Add(new KUIImage { PreservesAspect = true }));
        return home.Add(new VideoPlayerButton { m_Button = home.Add(MakeButton()), m_GraphicFader = fader });
    }

    // the arrow keys would reach a button that is hidden
    private static KUIButton MakeButton() => new() { Navigation = new() { Mode = NavigationMode.None } };

    private static GraphicFader AddFader(SceneObject home, params Graphic[] graphics)
    {
        var fader = home.Add(new GraphicFader { m_TargetGraphics = graphics, m_IsVisibleOnAwake = false });
        fader.SetAlpha(0f);
        return fader;
    }

    private static (Sprite Up, Sprite Down) Faces(string button) => (InterfaceArt.Find($"Film/{button}-up"), InterfaceArt.Find($"Film/{button}-down"));
}

/// <summary>Lies under the device's own movie player, and keeps touches from the screen below.</summary>
public sealed class NativeMoviePlayerScene : ISceneLayout
{
    public void Build()
    {
        var view = new NativeMoviePlayerView();
        var screen = ScreenParts.MakeScreen(view);
        screen.AddBlocker();
        var controls = screen.AddGroup("EditorControls", z: -0.1f);
        view.m_EditorControls = controls.Transform;

        var skip = controls.AddGroup("SkipButton", z: -0.3f);
        var size = InterfaceArt.Find(NativeMoviePlayerSkipButton.IDLE_TEXTURE).Size;
        skip.Add(new MeshRenderer { Mesh = Mesh.Quad(size.X, size.Y) });
        skip.Add(new BoxCollider { Size = new(size, 0f) });
        var skipButton = skip.Add(new NativeMoviePlayerSkipButton { m_TextureFolder = InterfaceArt.FOLDER, m_TouchPriority = TouchHandler.HIGHEST_PRIORITY });
        controls.AddGroup("SkipArea", z: -0.1f).Add(new NativeMoviePlayerSkipComponent
        {
            m_Button = skipButton, m_SubjectsList = [skipButton], m_TouchPriority = TouchHandler.HIGHEST_PRIORITY, UseSkipButton = true,
            m_PortraitButtonAnchor = controls.AddGroup("Portrait", 300f, 428f).Transform,
            m_LandscapeButtonAnchor = controls.AddGroup("Landscape", 428f, 300f).Transform,
        });

        var action = controls.AddGroup("Action", -300f, 428f, -0.3f)
            .AddButton("ActionButton", "Buttons/accept", 0f, 0f, size.X, new UIButton { m_TouchPriority = TouchHandler.HIGHEST_PRIORITY });
        controls.AddGroup("ActionArea").Add(new NativeMoviePlayerActionComponent
        {
            m_Button = action, m_SubjectsList = [action], m_TouchPriority = TouchHandler.HIGHEST_PRIORITY, IsButtonAlwaysVisible = true,
        });
        screen.ShowOnInterface();
    }
}
