using System.Buffers.Binary;
using System.Diagnostics;

namespace Bench;

/// <summary>What damaged and forged films take, against the opening film. Each is played in real time, by a process of its own.</summary>
internal static class BadFilmsBench
{
    public const string PLAY = "play-film";

    private const int MOST_SECONDS = 10;

    // a fault must not take the machine with it
    private const long MOST_BYTES = 2L << 30;

    public static void Report()
    {
        byte[] sample = File.ReadAllBytes(Path.Combine(new EngineOptions().FindContent(), "KorvoSplashScreen.mkv"));
        int comments = sample.AsSpan().IndexOf("\u0003vorbis"u8) + 7, books = sample.AsSpan().IndexOf("\u0005vorbis"u8) + 7;
        int length = sample.AsSpan().IndexOf((byte[])[0x44, 0x89, 0x88]) + 3;
        const int LARGEST = FilmFile.LONGEST_SIDE, SHOWN = FilmFile.LONGEST_SHOWN_SIDE;
        byte[] grey = GreyJpeg(SHOWN), padded = [.. grey[..2], .. Enumerable.Repeat(Marker(0xE1, new byte[65_000]), 500).SelectMany(bytes => bytes), .. grey[2..]];

        long usual = Measure("the opening film, the most memory", sample, 0);
        Measure("more with a bit flipped in its sound's comments", Changed(comments, [(byte)(sample[comments] ^ 0x10)]), usual);
        Measure("more with a codebook of 200 million values", Changed(books, [.. Convert.FromHexString("00424356803e0000011f00c0"), .. new byte[11]]), usual);
        Measure("more with a codebook without end", Changed(books + 9, [1, .. new byte[FirstSoundHeadersEnd(sample) - books - 10]]), usual);
        Measure("more with a claim to last for years", Changed(length, [0x42, 0x50]), usual);
        Measure("more with the largest pictures, to be converted", Film("V_MJPEG"u8.ToArray(), LARGEST, [.. Enumerable.Repeat(GreyJpeg(LARGEST), 6)], 0), usual);
        Measure("more with pictures of 32 MB, and 990,000 blocks", Film("V_MJPEG"u8.ToArray(), SHOWN, [.. Enumerable.Repeat(padded, 5)], 990_000), usual);
        Measure("more with a codec's name of 190 MB", Film([.. Enumerable.Repeat((byte)'V', 190 << 20)], SHOWN, [grey], 0), usual);
        Measure("more with a PNG whose comments unpack to 3.7 GB", Film("V_MJPEG"u8.ToArray(), 64, [BadServers.Commented()], 0), usual);

        byte[] Changed(int at, byte[] bytes) => [.. sample[..at], .. bytes, .. sample[(at + bytes.Length)..]];
    }

    /// <summary>Prints the most bytes that the process has held, and how it went.</summary>
    public static void Play(string file)
    {
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Error });
        var home = new SceneObject("Film");
        var player = home.Add(new FilmPlayer { Source = FilmSource.Url, Url = file, TargetCamera = home.Add<Camera>() });
        string outcome = "GOES ON";
        player.LoopPointReached += () => outcome = "plays";
        player.ErrorReceived += _ => outcome = "an error";
        player.Play();
        var (thread, most, watch) = (player.DecoderThread!, 0L, Stopwatch.StartNew());
        while (player.IsPlaying && watch.Elapsed.TotalSeconds < MOST_SECONDS && most < MOST_BYTES)
        {
            engine.Step();
            Thread.Sleep(10);
            most = Math.Max(most, Environment.WorkingSet);
        }
        home.DestroyNow();
        if (!thread.Join(TimeSpan.FromSeconds(2)))
            outcome += ", ITS THREAD STAYS";

        // not every system tells the peak
        most = Math.Max(most, Process.GetCurrentProcess().PeakWorkingSet64);
        Console.WriteLine($"{most} {outcome}");
    }

    private static long Measure(string name, byte[] film, long usual)
    {
        string file = Path.GetTempFileName();
        File.WriteAllBytes(file, film);
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [PLAY, file]) { RedirectStandardOutput = true })!;
        string[] answer = process.StandardOutput.ReadToEnd().Trim().Split(' ', 2);
        File.Delete(file);
        long most = long.Parse(answer[0]);
        Console.WriteLine($"{name,-52}{(most - usual) >> 20,7} MB   {answer[1]}");
        return most;
    }

    private static int FirstSoundHeadersEnd(byte[] film)
    {
        var headers = new FilmFile(new MemoryStream(film)).Sounds[0].CodecData;
        return (int)headers.Position + headers.Size;
    }

    /// <summary>Matroska: a picture every tenth of a second, then empty ones that lie behind the end.</summary>
    private static byte[] Film(byte[] codec, int side, byte[][] pictures, int emptyCount)
    {
        int milliseconds = 100 * pictures.Length;
        byte[] video = Element("E0", Element("B0", Short(side)), Element("BA", Short(side)));
        byte[] duration = new byte[4];
        BinaryPrimitives.WriteSingleBigEndian(duration, milliseconds);
        return
        [
            .. Element("1A45DFA3"),
            .. Element("18538067",
                Element("1549A966", Element("4489", duration)),
                Element("1654AE6B", Element("AE", Element("D7", [1]), Element("83", [1]), Element("86", codec), video)),
                Element("1F43B675", [.. pictures.Select((picture, i) => Block(100 * i, picture)), .. Enumerable.Repeat(Block(milliseconds + 1, []), emptyCount)])),
        ];

        static byte[] Block(int time, byte[] content) => Element("A3", [0x81, .. Short(time), 0x80], content);
    }

    private static byte[] Element(string id, params byte[][] parts)
    {
        var element = new MemoryStream();
        var size = new byte[8];
        BinaryPrimitives.WriteInt64BigEndian(size, 1L << 56 | parts.Sum(part => (long)part.Length));
        foreach (byte[] part in parts.Prepend(size).Prepend(Convert.FromHexString(id)))
            element.Write(part);
        return element.ToArray();
    }

    /// <summary>The dearest kind to decode: progressive, so that it is held whole, with four inks at full size. Each block is one bit.</summary>
    private static byte[] GreyJpeg(int side) =>
    [
        0xFF, 0xD8,
        .. Marker(0xDB, [0, .. Enumerable.Repeat((byte)1, 64)]),
        .. Marker(0xC2, [8, .. Short(side), .. Short(side), 4, 1, 0x11, 0, 2, 0x11, 0, 3, 0x11, 0, 4, 0x11, 0]),
        .. Marker(0xC4, [0, 1, .. new byte[16]]),
        .. Marker(0xDA, [4, 1, 0, 2, 0, 3, 0, 4, 0, 0, 0, 0]),
        .. new byte[side / 8 * (side / 8) * 4 / 8],
        0xFF, 0xD9,
    ];

    private static byte[] Marker(byte kind, byte[] content) => [0xFF, kind, .. Short(content.Length + 2), .. content];

    private static byte[] Short(int value) => [(byte)(value >> 8), (byte)value];
}
