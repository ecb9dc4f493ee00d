/*
 * Lists named ways of misbehaving that can be applied to a development server, by two means.
 * Answer, and the methods built on it, set the server's Intercept, which replies to chosen paths
 * and passes the others on to the usual route. Publish instead writes a changed sample document
 * into the server's data folder. The two can be combined, but a later Answer replaces an earlier
 * one. Objects, Padded and Png make the payloads.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using DevServer;
using Microsoft.AspNetCore.Http;
using SkiaSharp;

namespace Bench;

/// <summary>Ways in which the development server can misbehave: far beyond the game's limits, and just within them.</summary>
internal static class BadServers
{
    /// <summary>
    /// 4 MiB and 512 KiB. Objects makes length / 3 pairs of braces, with commas and brackets:
    /// DOCUMENT_BYTES - 10 is 524,278, which gives 174,759 objects and again 524,278 characters.
    /// </summary>
    private const int PICTURE_BYTES = 4 << 20, DOCUMENT_BYTES = 512 << 10;
    private const string CONTENT = "/content", QUERY = "/query";

    private static readonly string s_Samples = Path.Combine(ServerOptions.Repository, "tools", "DevServer");

    /// <summary>
    /// The array is made anew at each read, but a payload only when its Misbehave is called, so
    /// listing the names costs little.
    /// </summary>
    public static (string Name, Action<Server> Misbehave)[] BeyondTheLimits =>
    [
        ("endless pictures and films", server => Answer(server, path => path.StartsWith(CONTENT), Endless)),
        ("endless documents", server => Answer(server, path => path == QUERY, Endless)),
        ("endless answers of all other servers", server => Answer(server, path => path != QUERY && !path.StartsWith(CONTENT), Endless)),
        ("gzip that unpacks to 40 MB, for every file", server => AnswerPacked(server, CONTENT, Padded(Png(256), 40 << 20))),
        ("gzip that unpacks to 150 MB of documents", server => AnswerPacked(server, QUERY, Encoding.ASCII.GetBytes(Objects(150 << 20)))),
        ("pictures of 4096 × 4096", server => AnswerPictures(server, Png(4096))),
        ("WebPs with 65,536 groups of codes", server => AnswerPictures(server, CostlyPhotos.Webp(1024, codeGroups: 65536))),
        ("half a megabyte of empty objects for documents", server => AnswerPacked(server, QUERY, Encoding.ASCII.GetBytes(Objects(DOCUMENT_BYTES - 10)))),
    ];

    public static (string Name, Action<Server> Misbehave)[] AtTheLimits =>
    [
        ("pictures of 60,000 × 16", server => AnswerPictures(server, Png(60_000, 16))),
        ("pictures whose comments unpack to 3.7 GB", server => AnswerPictures(server, Commented())),
        ("100 apps, all files as large as they may be", SendLargestFiles),
        ("1,000 apps with small pictures", server =>
        {
            // PublishApps writes no files for the apps it invents, so AnswerPictures has to answer
            // for them.
            PublishApps(server, 1000);
            AnswerPictures(server, Png(256));
        }),
        ("the longest document, all empty objects", SendLargestDocument),
        ("that document and the largest files together", server =>
        {
            // Neither undoes the other: this call writes only the KorvoNetworkHub document, while
            // the next writes other documents and sets Intercept.
            SendLargestDocument(server);
            SendLargestFiles(server);
        }),
    ];

    private static byte[] SampleFilm => File.ReadAllBytes(Path.Combine(s_Samples, "content", "prod", "RAN_film_360.mkv"));

    private static void SendLargestFiles(Server server)
    {
        PublishApps(server, 100);
        // Icon, logo and poster are filled up to exactly 4 MiB. The film's five pictures carry 74
        // × 65,004 bytes of notes apiece, 24 MB together, and its 490,000 empty blocks of 13 bytes
        // add 6.4 MB.
        AnswerPictures(server, Padded(Png(1024), PICTURE_BYTES), Padded(Png(2048, 1024), PICTURE_BYTES), Padded(CostlyPhotos.Jpeg(3072, 2048), PICTURE_BYTES),
            BadFilmsBench.Costliest(notesInAPicture: 74));
    }

    // the other documents of the answer need their room too
    private static void SendLargestDocument(Server server)
        => Publish(server, "KorvoNetworkHub", document => document["More"] = JsonNode.Parse(Objects(DOCUMENT_BYTES * 7 / 10)));

    /// <summary>
    /// Replaces whatever Intercept held before.
    /// </summary>
    private static void Answer(Server server, Func<string, bool> isMeant, RequestDelegate answer)
        => server.Intercept = (context, route) => isMeant(context.Request.Path) ? answer(context) : route(context);

    private static async Task Endless(HttpContext context)
    {
        // Starts with a real PNG, filled up to 64 KiB with zeros. The same block is sent until the
        // request is aborted, and awaiting the write keeps the blocks from piling up.
        var block = Padded(Png(16), 1 << 16);
        while (!context.RequestAborted.IsCancellationRequested)
            await context.Response.Body.WriteAsync(block);
    }

    private static void AnswerPacked(Server server, string beginning, byte[] bytes)
    {
        // Packed once, ahead of the requests, which then share the same array.
        var target = new MemoryStream();
        using (var packer = new GZipStream(target, CompressionLevel.Optimal))
            packer.Write(bytes);
        // Complete only now, since disposing the packer writes gzip's last block and trailer. That
        // closes the MemoryStream too, but ToArray still works on it.
        byte[] packed = target.ToArray();
        Answer(server, path => path.StartsWith(beginning), context =>
        {
            // Has to be set before the body is written, since the headers go out with its first
            // bytes.
            context.Response.Headers.ContentEncoding = "gzip";
            return context.Response.Body.WriteAsync(packed).AsTask();
        });
    }

    private static void AnswerPictures(Server server, byte[] icon, byte[]? logo = null, byte[]? poster = null, byte[]? film = null)
    {
        // Read here once and not for each request, as SampleFilm opens the file at each access.
        film ??= SampleFilm;
        Answer(server, path => path.StartsWith(CONTENT), context => context.Response.Body.WriteAsync(Choose(context.Request.Path)).AsTask());

        // The first match wins, so the order counts: film, poster, icon, and the logo for the
        // rest. A missing logo or poster falls back to the icon.
        byte[] Choose(string path) => path.Contains("film") ? film : path.Contains("poster") ? poster ?? icon : path.Contains("icon") ? icon : logo ?? icon;
    }

    /// <summary>Copies of the first sample, each with files of its own, in the drawer and in the hub.</summary>
    private static void PublishApps(Server server, int count)
    {
        string[] codes = [.. Enumerable.Range(0, count).Select(i => $"X{i}")];
        Publish(server, "KorvoNetworkCreatives", document =>
        {
            // Copied as text, because a JsonNode can have only one parent and because the
            // replacement also renames what the app refers to: RAN_film_360.mkv would become
            // X7_film_360.mkv.
            string app = document["Creatives"]!["RAN"]!.ToJsonString();
            document["Creatives"] = new JsonObject(codes.Select(code => KeyValuePair.Create(code, JsonNode.Parse(app.Replace("RAN", code)))));
        });
        Publish(server, "KorvoNetworkDrawer", document => document["AppDetails"] = List());
        Publish(server, "KorvoNetworkHubButton", document => document["Apps"] = List());
        Publish(server, "KorvoNetworkHubCampaign", document => document["Campaigns"]!["Friends"]!["Apps"] = List());

        // New nodes at each call, since a node that belongs to one document cannot be put into
        // another.
        JsonArray List() => [.. codes.Select(code => (JsonNode)code)];
    }

    /// <summary>
    /// Starts from the repository's sample, not from what was published before, so a second call
    /// for the same key discards the first one's change. The documents folder must exist already.
    /// </summary>
    private static void Publish(Server server, string key, Action<JsonNode> changeSample)
    {
        var document = JsonNode.Parse(File.ReadAllText(Path.Combine(s_Samples, "documents", key + ".json")))!;
        changeSample(document);
        File.WriteAllText(Path.Combine(server.Options.DataFolder, "documents", key + ".json"), document.ToJsonString());
    }

    // nothing else takes so much memory for each of its letters
    private static string Objects(int length) => $"[{string.Join(',', Enumerable.Repeat("{}", length / 3))}]";

    /// <summary>
    /// Adds zeros behind the content; throws if that is already longer than length.
    /// </summary>
    private static byte[] Padded(byte[] bytes, int length) => [.. bytes, .. new byte[length - bytes.Length]];

    /// <summary>
    /// Square unless a height is given. A single colour packs small however large the picture is:
    /// 4096 × 4096 pixels take 64 MiB once unpacked at four bytes each.
    /// </summary>
    private static byte[] Png(int side, int? height = null)
    {
        using var picture = new SKBitmap(side, height ?? side);
        picture.Erase(SKColors.Teal);
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    /// <summary>A small picture with 500 packed comments.</summary>
    public static byte[] Commented()
        => CostlyPhotos.Png(64, 8, Enumerable.Repeat(CostlyPhotos.Chunk("zTXt", [.. "Comment\0\0"u8, .. CostlyPhotos.Packed(7_500_000, (byte)'a')]), 500));
}
