using System.Buffers.Binary;

namespace KorvoStudios.Utilities.Timing;

/// <summary>A question to a time server, or its answer (RFC 4330). Timestamps are milliseconds since 1900.</summary>
public readonly struct NtpDatagram
{
    public const int LENGTH = 48;

    public NtpDatagram(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        if (bytes.Length != LENGTH)
            throw new ArgumentException($"A datagram has {LENGTH} bytes, not {bytes.Length}.", nameof(bytes));
        Bytes = bytes;
    }

    public NtpDatagram(eMode mode, eVersion version, eLeapIndicator leapIndicator)
    {
        Bytes = new byte[LENGTH];
        (LeapIndicator, Mode, Version) = (leapIndicator, mode, version);
    }

    public enum eMode { RESERVED, SYMMETRIC_ACTIVE, SYMMETRIC_PASSIVE, CLIENT, SERVER, BROADCAST, NTP_CONTROL_MESSAGE, RESERVED_FOR_PRIVATE_USE }

    public enum eVersion { UNSPECIFIED, V1, V2, V3, V4 }

    public enum eLeapIndicator { NO_WARNING, PLUS_ONE_SECOND, MINUS_ONE_SECOND, RESERVED }

    public byte[] Bytes { get; }

    public eLeapIndicator LeapIndicator
    {
        get => (eLeapIndicator)(Bytes[0] >> 6);
        set => SetBits(0b11_000_000, (int)value << 6);
    }

    public eVersion Version
    {
        get => (eVersion)((Bytes[0] >> 3) & 0b111);
        set => SetBits(0b00_111_000, (int)value << 3);
    }

    public eMode Mode
    {
        get => (eMode)(Bytes[0] & 0b111);
        set => SetBits(0b00_000_111, (int)value);
    }

    public byte Stratum
    {
        get => Bytes[1];
        set => Bytes[1] = value;
    }

    public byte Poll
    {
        get => Bytes[2];
        set => Bytes[2] = value;
    }

    public byte Precision
    {
        get => Bytes[3];
        set => Bytes[3] = value;
    }

    public uint RootDelay => ReadWord(Bytes, 4);
    public uint RootDispersion => ReadWord(Bytes, 8);
    public uint ReferenceID => ReadWord(Bytes, 12);
    public ulong ReferenceTimestamp => ToTimestamp(Bytes, 16);
    public ulong OriginTimestamp => ToTimestamp(Bytes, 24);
    public ulong ReceiveTimestamp => ToTimestamp(Bytes, 32);
    public ulong TransmitTimestamp => ToTimestamp(Bytes, 40);

    /// <summary>A server that doesn't know the time answers with one all the same, and says so only here.</summary>
    internal bool TellsTheTime => Mode == eMode.SERVER && Stratum is >= 1 and <= 15 && LeapIndicator != eLeapIndicator.RESERVED && TransmitTimestamp != 0;

    public static ulong ToTimestamp(byte[] data, int offset)
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(offset, data.Length - 8);
        return ReadWord(data, offset) * 1000UL + ((ReadWord(data, offset + 4) * 1000UL) >> 32);
    }

    private static uint ReadWord(byte[] data, int offset) => BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(offset));

    private void SetBits(int mask, int bits) => Bytes[0] = (byte)((Bytes[0] & ~mask) | (bits & mask));
}
