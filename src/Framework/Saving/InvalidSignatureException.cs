namespace KorvoStudios.SaveManagerModule;

/// <summary>Somebody else than the game has written this save file, or another device has.</summary>
public sealed class InvalidSignatureException : Exception
{
    /// <summary>As it stands in the file; none when it has no readable one.</summary>
    public byte[]? ExpectedSignature { get; init; }

    /// <summary>As computed from what the file holds.</summary>
    public byte[]? Signature { get; init; }

    public string? SignedData { get; init; }

    public override string ToString()
        => $"Signature=\"{ToText(Signature)}\", Expected=\"{ToText(ExpectedSignature)}\", SignedData=\"{SignedData}\"";

    private static string ToText(byte[]? signature) => signature == null ? "" : Convert.ToBase64String(signature);
}
