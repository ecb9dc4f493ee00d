using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Framework;

/// <summary>
/// RC2 as RFC 2268 describes it, in CBC mode with PKCS#7 padding. .NET's own needs a part of the system's OpenSSL that
/// many machines lack.
/// </summary>
internal sealed class RC2Cipher
{
    private const int BLOCK = 8;

    private static readonly byte[] s_Table = Convert.FromHexString("""
        d978f9c419ddb5ed28e9fd794aa0d89d
        c67e37832b76538e624c6488448bfba2
        179a59f587b34f1361456d8d09817d32
        bd8f40eb86b77b0bf09521225c6b4e82
        54d66593ce60b21c7356c014a78cf1dc
        1275ca1f3bbee4d1423dd430a33cb626
        6fbf0eda4669075727f21d9bbc944303
        f811c7f690ef3ee706c3d52fc8661ed7
        08e8eade8052eef784aa72ac354d6a2a
        961ad2715a1549744b9fd05e0418a4ec
        c2e0416e0f51cbcc2491af50a1f47039
        997c3a8523b8b47afc02365b25559731
        2d5dfa98e38a92ae05df2910676cbac9
        d300e6cfe19ea82c6316013f58e289a9
        0d38341bab33ffb0bb480c5fb9b1cd2e
        c5f3db47e5a59c770aa62068fe7fc1ad
        """.ReplaceLineEndings(""));

    private readonly ushort[] m_Key = new ushort[64];
    private readonly byte[] m_Vector;

    /// <param name="key">1 to 128 bytes.</param>
    /// <param name="vector">Its first eight bytes count.</param>
    /// <param name="effectiveBits">0: all of the key's.</param>
    public RC2Cipher(ReadOnlySpan<byte> key, ReadOnlySpan<byte> vector, int effectiveBits = 0)
    {
        if (key.Length is 0 or > 128 || vector.Length < BLOCK)
            throw new ArgumentException($"RC2 takes a key of 1 to 128 bytes and a vector of {BLOCK}: these have {key.Length} and {vector.Length}.");
        m_Vector = vector[..BLOCK].ToArray();
        Expand(key, effectiveBits == 0 ? key.Length * 8 : effectiveBits);
    }

    public byte[] Encrypt(ReadOnlySpan<byte> plain)
    {
        int padding = BLOCK - plain.Length % BLOCK;
        byte[] result = new byte[plain.Length + padding];
        plain.CopyTo(result);
        result.AsSpan(plain.Length).Fill((byte)padding);

        ReadOnlySpan<byte> previous = m_Vector;
        for (int at = 0; at < result.Length; at += BLOCK)
        {
            var block = result.AsSpan(at, BLOCK);
            Mix(block, previous);
            EncryptBlock(block);
            previous = block;
        }
        return result;
    }

    public byte[] Decrypt(ReadOnlySpan<byte> cipher)
    {
        if (cipher.Length == 0 || cipher.Length % BLOCK != 0)
            throw new CryptographicException($"An enciphered text has full blocks of {BLOCK} bytes, not {cipher.Length} bytes.");
        byte[] result = cipher.ToArray();
        for (int at = 0; at < result.Length; at += BLOCK)
        {
            var block = result.AsSpan(at, BLOCK);
            DecryptBlock(block);
            Mix(block, at == 0 ? m_Vector : cipher.Slice(at - BLOCK, BLOCK));
        }
        int padding = result[^1];
        if (padding is 0 or > BLOCK || result.AsSpan(result.Length - padding).ContainsAnyExcept((byte)padding))
            throw new CryptographicException("The text was enciphered with another key, or is damaged.");
        return result[..^padding];
    }

    internal void EncryptBlock(Span<byte> block)
    {
        Span<ushort> r = stackalloc ushort[4];
        Read(block, r);
        for (int round = 0, j = 0; round < 16; round++)
        {
            r[0] = RotateLeft(r[0] + m_Key[j++] + (r[3] & r[2]) + (~r[3] & r[1]), 1);
            r[1] = RotateLeft(r[1] + m_Key[j++] + (r[0] & r[3]) + (~r[0] & r[2]), 2);
            r[2] = RotateLeft(r[2] + m_Key[j++] + (r[1] & r[0]) + (~r[1] & r[3]), 3);
            r[3] = RotateLeft(r[3] + m_Key[j++] + (r[2] & r[1]) + (~r[2] & r[0]), 5);
            if (round is 4 or 10)
                for (int i = 0; i < 4; i++)
                    r[i] += m_Key[r[(i + 3) % 4] & 63];
        }
        Write(r, block);
    }

    internal void DecryptBlock(Span<byte> block)
    {
        Span<ushort> r = stackalloc ushort[4];
        Read(block, r);
        for (int round = 15, j = 63; round >= 0; round--)
        {
            if (round is 4 or 10)
                for (int i = 3; i >= 0; i--)
                    r[i] -= m_Key[r[(i + 3) % 4] & 63];
            r[3] = (ushort)(RotateLeft(r[3], 11) - m_Key[j--] - (r[2] & r[1]) - (~r[2] & r[0]));
            r[2] = (ushort)(RotateLeft(r[2], 13) - m_Key[j--] - (r[1] & r[0]) - (~r[1] & r[3]));
            r[1] = (ushort)(RotateLeft(r[1], 14) - m_Key[j--] - (r[0] & r[3]) - (~r[0] & r[2]));
            r[0] = (ushort)(RotateLeft(r[0], 15) - m_Key[j--] - (r[3] & r[2]) - (~r[3] & r[1]));
        }
        Write(r, block);
    }

    private void Expand(ReadOnlySpan<byte> key, int effectiveBits)
    {
        Span<byte> bytes = stackalloc byte[128];
        key.CopyTo(bytes);
        for (int i = key.Length; i < 128; i++)
            bytes[i] = s_Table[(byte)(bytes[i - 1] + bytes[i - key.Length])];

        int effectiveBytes = (effectiveBits + 7) / 8;
        bytes[128 - effectiveBytes] = s_Table[bytes[128 - effectiveBytes] & (0xFF >> (8 * effectiveBytes - effectiveBits))];
        for (int i = 127 - effectiveBytes; i >= 0; i--)
            bytes[i] = s_Table[bytes[i + 1] ^ bytes[i + effectiveBytes]];
        Read(bytes, m_Key);
    }

    private static void Read(ReadOnlySpan<byte> bytes, Span<ushort> words)
    {
        for (int i = 0; i < words.Length; i++)
            words[i] = BinaryPrimitives.ReadUInt16LittleEndian(bytes[(2 * i)..]);
    }

    private static void Write(ReadOnlySpan<ushort> words, Span<byte> bytes)
    {
        for (int i = 0; i < words.Length; i++)
            BinaryPrimitives.WriteUInt16LittleEndian(bytes[(2 * i)..], words[i]);
    }

    private static void Mix(Span<byte> block, ReadOnlySpan<byte> previous)
    {
        for (int i = 0; i < BLOCK; i++)
            block[i] ^= previous[i];
    }

    private static ushort RotateLeft(int value, int bits) => (ushort)((ushort)value << bits | (ushort)value >> (16 - bits));
}
