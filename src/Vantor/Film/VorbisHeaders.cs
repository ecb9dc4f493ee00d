namespace Vantor;

/// <summary>
/// The three packets with which a Vorbis track begins. The decoder believes every size in them, and nothing stops it once it has begun:
/// so it gets no comments at all, and codebooks only when they have been walked through here.
/// </summary>
internal static class VorbisHeaders
{
    /// <summary>The packet's kind and the word "vorbis".</summary>
    private const int SIGN_BYTES = 7;
    private const int BLOCK_SIZES_AT = 28;
    private const int BOOK_SIGN = 0x564342;

    // the usual encoder's largest book has 6,561 entries, and all its books together have under 70,000 values
    private const int MOST_ENTRIES = 8192;
    private const int MOST_VALUES = 200_000;

    private static readonly byte[] s_NoComments = [3, .. "vorbis"u8, 0, 0, 0, 0, 0, 0, 0, 0, 1];

    /// <param name="data">Their number less one, the sizes of all but the last as sums that go on while a byte is 255, then the packets.</param>
    public static byte[][] Unpack(ReadOnlySpan<byte> data)
    {
        var reader = new BitReader(data);
        reader.Read(8);
        int firstSize = ReadSize(ref reader), commentsSize = ReadSize(ref reader);
        data = data[reader.BytesRead..];
        Require(firstSize > BLOCK_SIZES_AT && (long)firstSize + commentsSize + SIGN_BYTES < data.Length);
        var books = data[(firstSize + commentsSize)..];

        // powers of two, of the short block and the long one
        int shorter = data[BLOCK_SIZES_AT] & 15, longer = data[BLOCK_SIZES_AT] >> 4;
        Require(shorter >= 6 && shorter <= longer && longer <= 13);
        CheckBooks(new(books[SIGN_BYTES..]));
        return [data[..firstSize].ToArray(), s_NoComments, books.ToArray()];
    }

    private static int ReadSize(ref BitReader reader)
    {
        int size = 0, part;
        do
            size = checked(size + (part = reader.Read(8)));
        while (part == byte.MaxValue);
        return size;
    }

    private static void CheckBooks(BitReader reader)
    {
        int values = 0;
        for (int left = reader.Read(8) + 1; left > 0; left--)
        {
            Require(reader.Read(24) == BOOK_SIGN);
            int dimensions = reader.Read(16), entries = reader.Read(24);
            Require(dimensions > 0 && entries is > 0 and <= MOST_ENTRIES && (values += dimensions * entries) <= MOST_VALUES);
            SkipLengths(ref reader, entries);

            int table = reader.Read(4);
            Require(table <= 2);
            if (table == 0)
                continue;

            // the least value and the step; then the width of a number, and whether they add up
            reader.Skip(64);
            int width = reader.Read(4) + 1;
            reader.Skip(1 + width * (table == 1 ? WholeRoot(entries, dimensions) : entries * dimensions));
        }
    }

    // either how many entries have each length from the first one upwards, or the length of each entry, which may be unused
    private static void SkipLengths(ref BitReader reader, int entries)
    {
        if (reader.Read(1) == 1)
        {
            for (int length = reader.Read(5) + 1; entries > 0; length++)
            {
                entries -= reader.Read(BitOperations.Log2((uint)entries) + 1);
                Require(length <= 32 && entries >= 0);
            }
            return;
        }
        bool isSparse = reader.Read(1) == 1;
        for (int i = 0; i < entries; i++)
        {
            if (!isSparse || reader.Read(1) == 1)
                reader.Skip(5);
        }
    }

    private static int WholeRoot(int number, int degree)
    {
        int root = 1;
        while (Math.Pow(root + 1, degree) <= number)
            root++;
        return root;
    }

    private static void Require(bool isSound)
    {
        if (!isSound)
            throw new InvalidDataException("The headers of its sound are damaged.");
    }

    /// <summary>The lowest bit of each byte comes first.</summary>
    private ref struct BitReader(ReadOnlySpan<byte> bytes)
    {
        private readonly ReadOnlySpan<byte> m_Bytes = bytes;
        private int m_Next;

        public readonly int BytesRead => m_Next / 8;

        public void Skip(int count) => Require((m_Next += count) <= 8L * m_Bytes.Length);

        public int Read(int count)
        {
            int first = m_Next, value = 0;
            Skip(count);
            for (int at = first; at < m_Next; at++)
                value |= (m_Bytes[at / 8] >> at % 8 & 1) << at - first;
            return value;
        }
    }
}
