using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Framework;

/// <summary>The servers that an operator has named. What is empty is never asked: no connection, no name lookup, no waiting.</summary>
public sealed record Servers
{
    /// <summary>Looked for beside the program.</summary>
    public const string FILE_NAME = "servers.json";

    public static readonly Servers None = new();

    // a misspelt member would silently switch a service off
    private static readonly JsonSerializerOptions s_Strict = new()
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
    };

    /// <summary>The root address of the data server.</summary>
    public string Configurations { get; init; } = "";

    /// <summary>Proves the data server's documents: an RSA key as XML text.</summary>
    public string PublicKey { get; init; } = DataServerClient.PUBLIC_KEY;

    /// <summary>The address of the accounts service, up to "/live/login".</summary>
    public string Accounts { get; init; } = "";

    /// <summary>The time server: "host" or "host:port".</summary>
    public string Time { get; init; } = "";

    /// <summary>Where the pictures and films of the maker's other apps lie.</summary>
    public string Content { get; init; } = "";

    /// <summary>The maker's network service.</summary>
    public string Api { get; init; } = "";

    /// <summary>Where the store's product pages lie.</summary>
    public string Store { get; init; } = "";

    /// <summary>Servers that all run on this machine can be reached without any network.</summary>
    public void AnnounceLoopback()
    {
        var hosts = Addresses().Select(named => new Uri(named.Address)).Append(ParseHost(Time)).OfType<Uri>().ToList();
        if (hosts.Count > 0 && hosts.All(host => host.IsLoopback))
            Network.Kind = NetworkKind.Local;
    }

    /// <summary>For the operator, who sees the game go on with what it has: once in a run, and not for want of a network.</summary>
    /// <param name="fault">Names the server, without the player's ids.</param>
    /// <param name="reason">Follows a colon. The same fault for another reason is not told again.</param>
    internal static void Warn(string tag, string fault, string? reason = null)
    {
        if (Network.Kind != NetworkKind.None)
            Dekorvo.LogWarningOnce(tag, fault, reason is null ? "." : $": {reason.TrimEnd('.')}.");
    }

    /// <exception cref="InvalidDataException">Its message is one sentence for the operator.</exception>
    public static Servers Read(string path)
    {
        string? fault;
        try
        {
            var servers = JsonSerializer.Deserialize<Servers>(File.ReadAllText(path), s_Strict) ?? throw new JsonException();
            fault = servers.FindFault();
            if (fault is null)
                return servers;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            fault = "it cannot be read";
        }
        catch (JsonException e)
        {
            string members = string.Join(", ", typeof(Servers).GetProperties().Select(member => member.Name));
            fault = $"it must be a JSON object of texts named {members} (see line {e.LineNumber + 1 ?? 1})";
        }
        throw new InvalidDataException($"The servers file {path} is wrong: {fault}.");
    }

    /// <summary>"host" or "host:port", taken apart; the port is -1 where none is given. None for any other text.</summary>
    public static Uri? ParseHost(string text)
        => text.Length > 0 && text.IndexOfAny(['/', '?', '#', '@']) < 0 && Uri.TryCreate("udp://" + text, UriKind.Absolute, out var host) && host.Port != 0
            ? host
            : null;

    private IEnumerable<(string Name, string Address)> Addresses()
    {
        (string, string Address)[] all =
        [
            (nameof(Configurations), Configurations), (nameof(Accounts), Accounts),
            (nameof(Content), Content), (nameof(Api), Api), (nameof(Store), Store),
        ];
        return all.Where(named => named.Address.Length > 0);
    }

    private string? FindFault()
    {
        foreach (var (name, address) in Addresses())
        {
            if (!WebRequest.IsAllowed(address) || new Uri(address) is not { Query: "", Fragment: "" })
                return $"\"{name}\" must be an https address, or an http address of this machine, without a query";
        }
        if (Time.Length > 0 && ParseHost(Time) is null)
            return $"\"{nameof(Time)}\" must be a host, or a host, a colon and a port";
        try
        {
            using var key = RSA.Create();
            key.FromXmlString(PublicKey);
            return null;
        }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            return $"\"{nameof(PublicKey)}\" must be an RSA key as XML text";
        }
    }
}
