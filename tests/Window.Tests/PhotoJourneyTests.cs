namespace Window;

public abstract class PhotoJourney(Dictionary<string, string>? environment) : Journey(environment)
{
    protected void GoToPhotoFun(Func<bool> hasCome)
    {
        GoToMainMenu();
        PressUntil(244, 886, hasCome, "the photo screen never came");
    }

    protected void OpenRecaptureMenu() => PressUntil(612, 961, () => Purple(80, 892) > 0.9, "the way to another photo never came");
}

public sealed class BareMachinePhotoTests() : PhotoJourney(null)
{
    [Fact]
    public void Without_a_camera_she_decorates_a_picture_from_the_album_and_then_another()
    {
        GoToPhotoFun(() => IsCameraAsleep);
        PressUntil(384, 902, () => IsAlbumOpen, "the album never came");
        PressUntil(168, 300, () => HasTray, "the picture never came");

        PressUntil(536, 892, () => Yellow(118, 810) > 0.3, "the hats never came");
        PressUntil(417, 945, () => HasHat, "she got no hat");
        PressUntil(54, 948, () => HasTray && Yellow(118, 810) < 0.1, "the tray never came back");
        PressUntil(710, 55, () => m_Game.SavedPictures.Length == 1, "no picture was saved");
        m_Game.WaitFor(() => !HasTray, "nobody says so");
        PressUntil(384, 700, () => HasTray, "the message never went");

        OpenRecaptureMenu();
        PressUntil(594, 936, () => IsAlbumOpen, "the album never came again");
        PressUntil(372, 300, () => HasTray && Purple(80, 892) < 0.5 && !HasHat, "the other picture never came");
        EndInGoodOrder();
    }

    // backgrounds are pale, and things have a dark outline
    private bool HasHat => Enumerable.Range(0, 10).Any(row => Share(134, 560 + 20 * row, (red, green, blue) => red < 110 && green < 80) > 0.02);
}

public sealed class SilentDiskPhotoTests() : PhotoJourney(new() { ["LD_PRELOAD"] = StandIn.Build("silent-disk.c", AppContext.BaseDirectory) })
{
    [Fact]
    public void A_disk_that_no_longer_answers_hides_no_photo_of_another()
    {
        string pictures = Path.Combine(m_Game.DataFolder, "Pictures"), disk = Directory.CreateDirectory(Path.Combine(pictures, "silent")).FullName;
        foreach (string folder in new[] { pictures, disk })
            File.Copy(Path.Combine(AppContext.BaseDirectory, "webcam.jpg"), Path.Combine(folder, "photo.jpg"));
        File.CreateSymbolicLink(Path.Combine(pictures, "silent-link"), disk);

        GoToPhotoFun(() => IsCameraAsleep);
        PressUntil(384, 902, () => IsAlbumOpen, "the album never came");
        m_Game.WaitFor(() => Red(130, 300) > 0.9, "her photo never came");
        EndInGoodOrder();
    }
}

/// <summary>Without a loudspeaker: the game looks for one every two seconds, also while it looks for cameras.</summary>
public sealed class SlowDevicesPhotoTests() : PhotoJourney(new()
{
    ["LD_PRELOAD"] = StandIn.Build("slow-devices.c", AppContext.BaseDirectory),
    ["LISTING"] = s_Listing,
    ["SDL_CAMERA_DRIVER"] = "v4l2",
    ["SDL_AUDIO_DRIVER"] = "alsa",
    ["ALSA_CONFIG_PATH"] = "/dev/null",
})
{
    private static readonly string s_Listing = Path.GetTempFileName();

    [Fact]
    public void A_machine_that_lists_its_devices_slowly_has_neither_sound_nor_a_camera_but_a_game()
    {
        GoToPhotoFun(() => IsCameraAsleep);
        m_Game.WaitFor(() => !File.Exists(s_Listing), "the search for cameras never ends");
        EndInGoodOrder();
    }
}

/// <summary>Through the real camera driver, to which a preloaded library plays two webcams.</summary>
public sealed class WebcamPhotoTests : PhotoJourney
{
    private readonly string m_Infrared;
    private readonly string m_Camera;

    public WebcamPhotoTests() : this(Directory.CreateTempSubdirectory("webcam-").FullName)
    {
    }

    private WebcamPhotoTests(string folder) : base(PlugIn(folder)) => (m_Infrared, m_Camera) = (Path.Combine(folder, "video0"), Path.Combine(folder, "video1"));

    // it sees red at its left and blue at its right
    private bool ShowsMirror => Share(100, 450, (red, _, blue) => blue > 200 && red < 60) > 0.9 && Share(450, 450, (red, _, blue) => red > 200 && blue < 60) > 0.9;

    // green at its right, and no mirror
    private bool ShowsInfrared => Share(450, 450, (red, green, blue) => green > 200 && red < 60 && blue < 60) > 0.9;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(Path.GetDirectoryName(m_Camera)!, recursive: true);
    }

    [Fact]
    public void She_takes_her_photo_and_sees_herself_through_each_camera_until_its_plug_is_pulled()
    {
        GoToPhotoFun(() => ShowsMirror);
        Assert.True(m_Game.Holds(m_Camera));
        PressUntil(384, 900, () => HasTray && ShowsMirror, "no photo was taken");
        m_Game.WaitFor(() => !m_Game.Holds(m_Camera), "its light stays on");

        OpenRecaptureMenu();
        PressUntil(384, 936, () => !HasTray && ShowsMirror, "the live picture never came back");
        PressUntil(616, 910, () => ShowsInfrared, "the other camera's picture never came");
        File.Delete(m_Infrared);
        m_Game.WaitFor(() => ShowsMirror && !m_Game.Holds(m_Infrared), "the first camera never took over again");
        File.Delete(m_Camera);
        m_Game.WaitFor(() => IsCameraAsleep && !m_Game.Holds(m_Camera), "the camera never went to sleep");
        EndInGoodOrder();
    }

    [Fact]
    public void Cameras_that_a_video_call_has_held_are_hers_when_it_is_over()
    {
        Begin("busy0", "busy1");
        GoToPhotoFun(() => IsCameraAsleep && m_Game.Log.Split("The camera cannot be opened").Length > 2);
        End("busy0");
        ComeAgain(() => ShowsInfrared);
        End("busy1");
        ComeAgain(() => ShowsMirror);

        Begin("busy1");
        ComeAgain(() => ShowsInfrared);
        GoToAnotherWindow();
        m_Game.WaitFor(() => !m_Game.Holds(m_Infrared), "its light stays on");
        End("busy1");

        // its light goes off a little before it is closed
        Thread.Sleep(1000);
        ComeBack();
        m_Game.WaitFor(() => ShowsMirror, "only those who leave photo mode get it back");
        EndInGoodOrder();
    }

    [Theory]
    [InlineData("hidden1")]
    [InlineData("slow1")]
    public void A_camera_that_is_slow_to_find_to_open_and_to_close_keeps_neither_her_nor_the_end_waiting(string mood)
    {
        Begin(mood);
        GoToPhotoFun(() => IsCameraAsleep && m_Game.Holds(m_Camera));
        ComeAgain(() => IsCameraAsleep);
        End(mood);
        m_Game.WaitFor(() => ShowsMirror, "the live picture never came");
        Begin("slow0", "slow1");
        PressUntil(616, 910, () => m_Game.Holds(m_Infrared), "the other camera is never opened");
        EndInGoodOrder();
    }

    [Fact]
    public void A_camera_without_pictures_that_never_closes_hangs_alone()
    {
        Begin("silent1");
        GoToPhotoFun(() => m_Game.Holds(m_Camera));
        Begin("slow1");
        m_Game.WaitFor(() => ShowsInfrared, "the other camera never took over");
        ComeAgain(() => ShowsInfrared);
        EndInGoodOrder();
    }

    private void ComeAgain(Func<bool> hasCome)
    {
        PressUntil(58, 58, () => IsInMainMenu, "the way home is shut");
        PressUntil(244, 886, hasCome, "the photo screen never came again");
    }

    private void Begin(params string[] moods) => Array.ForEach(moods, mood => File.WriteAllText(Path.Combine(Path.GetDirectoryName(m_Camera)!, mood), ""));

    private void End(string mood) => File.Delete(Path.Combine(Path.GetDirectoryName(m_Camera)!, mood));

    private static Dictionary<string, string> PlugIn(string folder)
    {
        // 640 × 480 in YUYV, four bytes for two pixels; the other in Motion JPEG
        byte[] green = [145, 54, 145, 34], blue = [41, 240, 41, 110];
        File.WriteAllBytes(Path.Combine(folder, "video0"), [.. Enumerable.Range(0, 320 * 480).SelectMany(pair => pair % 320 < 160 ? blue : green)]);
        File.Copy(Path.Combine(AppContext.BaseDirectory, "webcam.jpg"), Path.Combine(folder, "video1"));
        return new() { ["LD_PRELOAD"] = StandIn.Build("fake-camera.c", folder), ["FAKE_CAMERA"] = folder, ["SDL_CAMERA_DRIVER"] = "v4l2" };
    }
}
