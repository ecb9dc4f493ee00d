using System.Collections;
using System.Text;

namespace KorvoStudios.Core.Compatibility;

/// <summary>A web request as older code makes one: it is sent when it is made, and a routine that yields it goes on when it is done.</summary>
public sealed partial class WWW : IEnumerator, IDisposable
{
    private WebRequest? m_VantorWebRequest;

    public WWW(string url) => CustomInitWWW(url, null, null);

    public WWW(string url, WebForm form) => CustomInitWWW(url, form.Body, FlattenedHeadersFrom(form.Headers));

    /// <param name="postData">None makes it a GET.</param>
    public WWW(string url, byte[]? postData, Dictionary<string, string>? headers = null) => CustomInitWWW(url, postData, FlattenedHeadersFrom(headers));

    /// <summary>Nothing is cached, so hash and checksum mean nothing.</summary>
    public WWW(string url, UInt128 hash, uint crc) : this(url)
    {
    }

    public static Encoding DefaultEncoding => Encoding.ASCII;

    /// <summary>Has no effect.</summary>
    public ThreadPriority threadPriority { get; set; }

    public bool isDone => !IsVantorWebRequestActive();

    /// <summary>None until it is done, and once it has been released.</summary>
    public byte[]? bytes => isDone ? m_VantorWebRequest?.Body : null;

    public int size => bytes?.Length ?? 0;

    public string text => isDone ? GetTextEncoder().GetString(bytes ?? []) : throw new InvalidOperationException("WWW is not ready downloading yet");

    public string data => text;

    /// <summary>None while nothing has gone wrong; empty once it has been released.</summary>
    public string? error => m_VantorWebRequest == null ? "" : m_VantorWebRequest.Error;

    public string url => m_VantorWebRequest?.Address ?? "";

    public float progress => m_VantorWebRequest?.DownloadProgress ?? 0f;

    public float uploadProgress => m_VantorWebRequest?.UploadProgress ?? 0f;

    public long bytesDownloaded => m_VantorWebRequest?.ReceivedBytes ?? 0;

    public Dictionary<string, string> responseHeaders
        => isDone ? ParseHTTPHeaderString(responseHeadersString) : throw new InvalidOperationException("WWW is not finished downloading yet");

    /// <summary>One header a line.</summary>
    public string responseHeadersString => string.Join('\n', m_VantorWebRequest?.ResponseHeaders.Select(header => $"{header.Key}: {header.Value}") ?? []);

    public Texture? texture => GetTexture(markNonReadable: false);

    public Texture? textureNonReadable => GetTexture(markNonReadable: true);

    public AssetBundle? assetBundle => bytes is { } body ? AssetBundle.LoadFromMemory(body) : null;

    public SoundClip audioClip => GetAudioClip();

    public SoundClip? oggVorbis => null;

    object? IEnumerator.Current => null;

    public static WWW LoadFromCacheOrDownload(string url, int version, uint crc = 0) => LoadFromCacheOrDownload(url, (UInt128)(uint)version, crc);

    public static WWW LoadFromCacheOrDownload(string url, UInt128 hash, uint crc = 0) => new(url, hash, crc);

    /// <summary>Always none: the request has only just begun.</summary>
    public static Texture? GetTextureFromURL(string url) => new WWW(url).texture;

    public static string? GetURL(string url) => null;

    public static void LoadVantorWeb()
    {
    }

    public static bool enforceWebSecurityRestrictions() => false;

    public static string? EscapeURL(string? s) => EscapeURL(s, Encoding.UTF8);

    public static string? EscapeURL(string? s, Encoding? e) => s is null or "" ? s : e == null ? null : WWWTranscoder.URLEncode(s, e);

    public static string? UnEscapeURL(string? s, Encoding? e = null) => s == null || s.IndexOfAny(['%', '+']) < 0 ? s : WWWTranscoder.URLDecode(s, e);

    public static WebRequest CreateRawPostRequest(string uri, byte[] data) => new("POST", uri, data);

    /// <summary>A new texture each time; an empty one of 2 × 2 when the answer is no picture.</summary>
    /// <param name="markNonReadable">Changes nothing: a texture keeps no pixels to read until somebody asks for them.</param>
    public Texture? GetTexture(bool markNonReadable) => bytes is { } body ? Texture.FromUntrusted(body) ?? new Texture(2, 2) : null;

    public void LoadImageIntoTexture(Texture? tex)
    {
        if (tex.Exists() && bytes is { } body)
            tex.Load(body);
    }

    public SoundClip GetAudioClip(bool threeD = true, bool stream = false) => throw new NotImplementedException("Sounds are not loaded this way.");

    public SoundClip GetAudioClipCompressed(bool threeD = true) => GetAudioClip(threeD);

    public void Dispose() => DestroyWWW(cancel: true);

    public void DestroyWWW(bool cancel) => CustomDestroyWWW(cancel);

    public void CustomDestroyWWW(bool cancel)
    {
        if (cancel)
            m_VantorWebRequest?.Abort();
        m_VantorWebRequest = null;
    }

    bool IEnumerator.MoveNext() => !isDone;

    void IEnumerator.Reset()
    {
    }

    private void CustomInitWWW(string url, byte[]? postData, string[]? iHeaders)
    {
        m_VantorWebRequest = postData == null ? WebRequest.Get(url) : CreateRawPostRequest(url, postData);
        foreach (var (key, value) in ExpandHeaders(iHeaders).Where(header => !IsForbiddenHeader(header.Key)))
            m_VantorWebRequest.Headers[key] = value;

        // it may be a bundle
        m_VantorWebRequest.MostBytes = WebRequest.MOST_ARCHIVE_BYTES;
        m_VantorWebRequest.Send();
    }

    private bool IsVantorWebRequestActive() => m_VantorWebRequest is { IsDone: false };

    public static class DownloadProgress
    {
        public const float NONE = -1f;
        public const float MAX = 1f;
    }

    public static class ResponseCodes
    {
        public const long NONE = -1;
        public const long CACHED = 0;
        public const long HTTP_OK = 200;
    }
}
