/*
 * Builds damaged, oversized or forged Matroska films in memory, writes them to temporary files and
 * has PeakMemory compare them with the opening film. Some are the sample with bytes overwritten at
 * offsets searched for in it; others are put together from nothing by Film, Element, Marker and
 * Short. Play is the work handed to PeakMemory: it steps an engine until the film ends or fails,
 * then checks that the decoder's thread goes too. Costliest also serves BadServers.
 */
using System.Buffers.Binary;
using System.Diagnostics;

namespace Bench;

/// <summary>What damaged and forged films take, against the opening film. Each is played in real time, by a process of its own.</summary>
internal static class BadFilmsBench
{
    private const int MOST_SECONDS = 30;

    public static void Report()
    {
        string opening = Path.Combine(new EngineOptions().FindContent(), "KorvoSplashScreen.mkv");
        byte[] sample = File.ReadAllBytes(opening);
        // Both offsets lie just behind a packet's seven-byte signature, a type byte and "vorbis".
        // IndexOf gives -1 when nothing matches, so the sample must hold Vorbis sound.
        int comments = sample.AsSpan().IndexOf("\u0003vorbis"u8) + 7, books = sample.AsSpan().IndexOf("\u0005vorbis"u8) + 7;
        // 0x4489 is Matroska's duration and 0x88 says that eight bytes follow, so a double begins
        // here.
        int length = sample.AsSpan().IndexOf((byte[])[0x44, 0x89, 0x88]) + 3;
        const int LARGEST = FilmFile.LONGEST_SIDE, SHOWN = FilmFile.LONGEST_SHOWN_SIDE;

        var memory = new PeakMemory("a film", Play, opening);
        Compare("a bit flipped in its sound's comments", Changed(comments, [(byte)(sample[comments] ^ 0x10)]));
        Compare("a codebook of 200 million values", Changed(books, [.. Convert.FromHexString("00424356803e0000011f00c0"), .. new byte[11]]));
        // One byte, then zeros up to the end of the sound's headers: 1 + (end - books - 10) bytes
        // from books + 9 on stop exactly at end, so what lies behind stays whole.
        Compare("a codebook without end", Changed(books + 9, [1, .. new byte[FirstSoundHeadersEnd(sample) - books - 10]]));
        // These become the double's top two bytes: the exponent 0x425 makes it at least 2^38,
        // which in milliseconds is nearly nine years.
        Compare("a claim to last for years", Changed(length, [0x42, 0x50]));
        Compare("the largest pictures, to be converted", Film("V_MJPEG"u8.ToArray(), LARGEST, [.. Enumerable.Repeat(GreyJpeg(LARGEST), 6)], 0));
        Compare("pictures of 32 MB, and 490,000 blocks", Costliest(notesInAPicture: 500));
        Compare("a codec's name of 190 MB", Film([.. Enumerable.Repeat((byte)'V', 190 << 20)], SHOWN, [GreyJpeg(SHOWN)], 0));
        Compare("a PNG whose comments unpack to 3.7 GB", Film("V_MJPEG"u8.ToArray(), 64, [BadServers.Commented()], 0));

        // Overwrites in place and keeps the length, so that sizes and offsets elsewhere in the
        // film still hold.
        byte[] Changed(int at, byte[] bytes) => [.. sample[..at], .. bytes, .. sample[(at + bytes.Length)..]];

        void Compare(string name, byte[] film)
        {
            string file = Path.GetTempFileName();
            File.WriteAllBytes(file, film);
            memory.Compare(name, file);
            File.Delete(file);
        }
    }

    /// <summary>One that plays: five of the dearest pictures, padded with notes of 65 KB, and nearly as many blocks as a film may have.</summary>
    public static byte[] Costliest(int notesInAPicture)
    {
        byte[] grey = GreyJpeg(FilmFile.LONGEST_SHOWN_SIDE);
        // The notes go between the JPEG's two opening bytes and the rest. A note takes 65,004
        // bytes with its marker and length, so 500 of them add 32.5 MB to a picture.
        byte[] padded = [.. grey[..2], .. Enumerable.Repeat(Marker(0xE1, new byte[65_000]), notesInAPicture).SelectMany(bytes => bytes), .. grey[2..]];
        return Film("V_MJPEG"u8.ToArray(), FilmFile.LONGEST_SHOWN_SIDE, [.. Enumerable.Repeat(padded, 5)], 490_000);
    }

    private static void Play(string file)
    {
        using var engine = new Engine(new EngineOptions { ConsoleLevel = LogLevel.Error });
        var home = new SceneObject("Film");
        var player = home.Add(new FilmPlayer { Source = FilmSource.Url, Url = file, TargetCamera = home.Add<Camera>() });
        bool hasEnded = false;
        player.LoopPointReached += () => hasEnded = true;
        // A film that is refused counts as ended too; only one that does neither within
        // MOST_SECONDS is an error.
        player.ErrorReceived += _ => hasEnded = true;
        player.Play();
        // The thread is taken now because the player is destroyed before the thread is joined.
        var (thread, watch) = (player.DecoderThread!, Stopwatch.StartNew());
        while (!hasEnded && watch.Elapsed.TotalSeconds < MOST_SECONDS)
        {
            engine.Step();
            Thread.Sleep(10);
        }
        home.DestroyNow();
        // Join is tried only if the film has ended, so hasEnded tells which of the two checks
        // failed.
        if (!hasEnded || !thread.Join(TimeSpan.FromSeconds(2)))
            throw new InvalidOperationException(hasEnded ? "The film's thread stays." : "The film neither ends nor fails.");
    }

    /// <summary>
    /// Index just behind the first sound track's codec data; positions in the stream equal indexes
    /// in the array.
    /// </summary>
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

        // Track 1 as a one-byte number, a 16-bit time and the flag of a key frame. Five pictures
        // stand at 0 to 400 ms and the empty blocks at 501, past the duration of 500.
        static byte[] Block(int time, byte[] content) => Element("A3", [0x81, .. Short(time), 0x80], content);
    }

    private static byte[] Element(string id, params byte[][] parts)
    {
        var element = new MemoryStream();
        var size = new byte[8];
        // Matroska's eight-byte form of a size, whose first byte is 0x01: three bytes of content
        // give 01 00 00 00 00 00 00 03. The sum must stay below 2^56.
        BinaryPrimitives.WriteInt64BigEndian(size, 1L << 56 | parts.Sum(part => (long)part.Length));
        // The id is prepended last and so comes first: id, size, parts.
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

    /// <summary>
    /// The length counts its own two bytes, so the content may have at most 65,533.
    /// </summary>
    private static byte[] Marker(byte kind, byte[] content) => [0xFF, kind, .. Short(content.Length + 2), .. content];

    /// <summary>
    /// Big-endian, 1000 giving 03 E8; bits above the sixteenth are dropped without an error.
    /// </summary>
    private static byte[] Short(int value) => [(byte)(value >> 8), (byte)value];
}
