/*
 * Times the photo screen in one running game: first the live webcam picture, then thirty photos in
 * a row, then an album of 10,001 files. The bench is itself the webcam device, and each camera it
 * opens hands out the same prepared picture. The parts run one after the other, each from the
 * screen that the one before has left.
 */
using SkiaSharp;

namespace Bench;

/// <summary>The photo screen with a webcam of the largest size that it opens, and with the largest photos and folders.</summary>
internal sealed class PhotoBench : PlayedGame, IWebcams
{
    private const int WIDTH = 1920;
    private const int HEIGHT = 1080;

    private readonly uint[] m_Picture = [.. Enumerable.Range(0, WIDTH * HEIGHT).Select(i => (uint)i)];

    private PhotoBench()
    {
        // The device has to be in place before the photo screen opens, so that the screen finds
        // this webcam and not a real one.
        Webcams.Device = this;
        Run(seconds: 1);
        FlowManager.Instance.TriggerAction("GO_TO_PHOTO_FUN");
        Run(seconds: 3);
    }

    public IReadOnlyList<Webcam> All { get; } = [new("Bench", IsFrontFacing: true)];

    private static PhotoModeView View => SceneObject.FindFirst<PhotoModeView>()!;

    public static void Report()
    {
        using var bench = new PhotoBench();
        var feed = SceneObject.FindFirst<CameraTexture>()!.WebCamTexture!;
        Table.Measure("a webcam's picture, until it can be drawn", 200, _ => feed.Update());
        Table.Measure("the live picture, a frame in memory", 100, _ => bench.Step());
        bench.TakePhotos();
        bench.PickAmongMany();
    }

    public IOpenWebcam Open(Webcam camera) => new Opened(m_Picture);

    private static long Megabytes()
    {
        // The first collection finds objects with finalizers, which may hold native memory; once
        // those have run, the second can take the objects themselves. Only then does the working
        // set, shifted from bytes to megabytes, show what is really kept.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        return Environment.WorkingSet >> 20;
    }

    private static byte[] MakeJpeg(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var paint = new SKPaint { Shader = SKShader.CreateSweepGradient(new(width / 2f, height / 2f), [SKColors.Red, SKColors.Lime, SKColors.Blue]) };
        surface.Canvas.DrawPaint(paint);
        using var pixels = surface.PeekPixels();
        return pixels.Encode(SKEncodedImageFormat.Jpeg, 90)!.ToArray();
    }

    private void TakePhotos()
    {
        var longest = new List<double>();
        long first = 0;
        for (int photo = 0; photo < 30; photo++)
        {
            View.m_TakePictureButton!.NotifyObservers(ButtonComponent.ButtonState.ButtonFire);
            // Each photo contributes one number, the slowest of the 30 frames after the press, so
            // the flash counts wherever in them it falls.
            longest.Add(Enumerable.Range(0, 30).Max(_ => Table.MillisecondsOf(Step)));
            GameMessaging.Instance.SendMessage(GameMessageIds.Msg_RecaptureModeCamera);
            while (FlowManager.Instance.IsBusy)
                Step();
            // The figure after photo 0 already includes what the screen loads once, so growth up
            // to the last photo comes from the photos.
            first = photo == 0 ? Megabytes() : first;
        }
        Table.Report("taking a photo, the frame under the white flash", longest, null);
        Console.WriteLine($"memory after one photo {first} MB, after thirty {Megabytes()} MB");
    }

    private void PickAmongMany()
    {
        string folder = Directory.CreateDirectory(Folders.Pictures).FullName;
        byte[] small = MakeJpeg(640, 480);
        for (int i = 0; i < 10_000; i++)
            File.WriteAllBytes(Path.Combine(folder, $"{i}.jpg"), small);
        File.WriteAllBytes(Path.Combine(folder, "large.jpg"), MakeJpeg(8000, 6000));
        // A date one minute ahead makes this the newest of all the pictures; the tap at a fixed
        // point further down relies on finding it there.
        File.SetLastWriteTimeUtc(Path.Combine(folder, "large.jpg"), DateTime.UtcNow.AddMinutes(1));

        View.RequestPermission();
        Table.Report("opening the album on 10,000 photos, a frame", FramesUntil(() => SceneObject.FindFirst<AlbumTile>()?.m_Image!.Sprite is not null), null);
        var list = SceneObject.FindFirst<AlbumGrid>()!.m_View!;
        Table.Measure("scrolling through it, a frame", 300, frame =>
        {
            // The position sinks by a thousandth per frame: frame 250 gives 0.75. After 1,000
            // frames it would start again at 1.
            list.VerticalPosition = 1f - frame % 1000 / 1000f;
            Step();
        });

        list.VerticalPosition = 1f;
        Run(seconds: 1);
        Touches.Press(0, 170f, 720f);
        Touches.Release(0, 170f, 720f);
        var container = SceneObject.FindFirst<PictureContainer>()!.Renderer;
        int shown = 0;
        // The counter rises only in frames where the container is enabled, so timing goes on until
        // the 121st of them and includes the frames after the picture appears.
        Table.Report("picking a JPEG of 48 megapixels, a frame", FramesUntil(() => container.Enabled && ++shown > 120), null);
    }

    private List<double> FramesUntil(Func<bool> isOver)
    {
        var frames = new List<double>();
        do
            frames.Add(Table.MillisecondsOf(Step));
        while (!isOver());
        return frames;
    }

    private sealed class Opened(uint[] picture) : IOpenWebcam
    {
        public WebcamState State => WebcamState.Running;

        public void Read(FrameReader reader) => reader(picture, WIDTH, HEIGHT, WIDTH);

        /// <summary>
        /// Nothing to release: the array belongs to the bench and serves the next opening too.
        /// </summary>
        public void Dispose()
        {
        }
    }
}
