/*
 * Reads the stream bit by bit up to the picture that assigns code groups to blocks, and gets their
 * number from the highest one named there. CountCodeGroups passes over the transforms, whose small
 * pictures ReadPicture decodes with codes from ReadCode and keeps nothing of. All reads go through
 * Bits and share its buffer, so even a value that nobody uses must be read, and in this order.
 */
namespace Vantor;

/// <summary>
/// Reads a lossless WebP stream (RFC 9649, section 3) as far as the number of its groups of prefix codes. The decoder builds tables for
/// each, and a small file may ask for 65,536 of them: no header tells that.
/// </summary>
internal sealed class LosslessWebp(Stream stream)
{
    private const int PREDICTOR = 0, COLOUR = 1, PALETTE = 3, KINDS_OF_TRANSFORM = 4;
    private const int LITERALS = 256, LENGTHS = 24, DISTANCES = 40;
    private const int LONGEST_CODE = 15;

    private static readonly int[] s_LengthOrder = [17, 18, 0, 1, 2, 3, 4, 5, 16, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15];

    /// <summary>
    /// Bits taken from the stream but not yet handed out, the next one lowest; fewer than 8 remain
    /// between calls.
    /// </summary>
    private int m_Bits;
    private int m_BitCount;

    public int CountCodeGroups(int width, int height)
    {
        // A 1 comes before each transform and a 0 ends the list; after four transforms the bound
        // still lets that 0 be read.
        for (int transform = 0; transform <= KINDS_OF_TRANSFORM && Bits(1) == 1; transform++)
        {
            int kind = Bits(2);
            if (kind is PREDICTOR or COLOUR)
                ReadBlocks(width, height);
            else if (kind == PALETTE)
            {
                // few colours: several pixels share one
                int colours = Bits(8) + 1;
                ReadPicture(colours);
                // What follows is stored in the narrower width: with 16 colours, 101 pixels become
                // 51.
                width = Shrink(width, colours switch { <= 2 => 3, <= 4 => 2, <= 16 => 1, _ => 0 });
            }
        }
        ReadCacheSize();
        // Groups are numbered from 0, hence one more than the highest.
        return Bits(1) == 1 ? ReadBlocks(width, height) + 1 : 1;
    }

    /// <summary>
    /// Rounds up, so that a partial block counts: 10 pixels in blocks of 4 make 3.
    /// </summary>
    private static int Shrink(int side, int bits) => (side + (1 << bits) - 1) >> bits;

    private int ReadCacheSize() => Bits(1) == 1 ? 1 << Bits(4) : 0;

    private int ReadBlocks(int width, int height)
    {
        int bits = Bits(3) + 2;
        return ReadPicture(Shrink(width, bits) * Shrink(height, bits));
    }

    /// <summary>The highest number that red and green make in any of its pixels. Copied and cached ones bring no new number.</summary>
    private int ReadPicture(int pixels)
    {
        // Symbols from 280 on point into the cache; they stand for one pixel and have no further
        // bits.
        var green = ReadCode(LITERALS + LENGTHS + ReadCacheSize());
        var (red, blue, alpha, distance) = (ReadCode(LITERALS), ReadCode(LITERALS), ReadCode(LITERALS), ReadCode(DISTANCES));
        int highest = 0;
        for (; pixels > 0; pixels--)
        {
            int symbol = Symbol(green);
            if (symbol < LITERALS)
            {
                highest = Math.Max(highest, Symbol(red) << 8 | symbol);
                Symbol(blue);
                Symbol(alpha);
            }
            else if (symbol < LITERALS + LENGTHS)
            {
                // The loop itself takes off one more: a copy of 5 pixels subtracts 4 here.
                pixels -= Number(symbol - LITERALS) - 1;
                Number(Symbol(distance));
            }
        }
        return highest;
    }

    /// <summary>
    /// Prefixes below 4 give 1 to 4; higher ones add bits. Prefix 7 gives 1 + (3 &lt;&lt; 2) and
    /// two bits, so 13 to 16.
    /// </summary>
    private int Number(int prefix) => 1 + (prefix < 4 ? prefix : ((2 + prefix % 2) << (prefix / 2 - 1)) + Bits(prefix / 2 - 1));

    private Code ReadCode(int symbols)
    {
        var lengths = new int[symbols];
        if (Bits(1) == 1)
        {
            bool hasTwo = Bits(1) == 1;
            Mark(Bits(Bits(1) == 1 ? 8 : 1));
            if (hasTwo)
                Mark(Bits(8));
            return new(lengths);
        }

        var lengthsOfLengths = new int[s_LengthOrder.Length];
        // At most 4 + 15 = 19 lengths, just the size of the table; those left out stay 0, which
        // means unused.
        foreach (int length in s_LengthOrder.AsSpan(0, 4 + Bits(4)))
            lengthsOfLengths[length] = Bits(3);
        var code = new Code(lengthsOfLengths);
        // Limits the symbols read, not the lengths filled in: a run counts once.
        int left = Bits(1) == 1 ? 2 + Bits(2 + 2 * Bits(3)) : symbols;
        for (int symbol = 0, last = 8; symbol < symbols && left > 0; left--)
        {
            var (length, times) = Symbol(code) switch { 16 => (last, 3 + Bits(2)), 17 => (0, 3 + Bits(3)), 18 => (0, 11 + Bits(7)), var plain => (plain, 1) };
            // A run beyond the last symbol throws here, which rejects the file.
            lengths.AsSpan(symbol, times).Fill(length);
            (symbol, last) = (symbol + times, length > 0 ? length : last);
        }
        return new(lengths);

        void Mark(int symbol)
        {
            if (symbol < symbols)
                lengths[symbol] = 1;
        }
    }

    private int Symbol(Code code)
    {
        // A lone symbol takes no bits, whatever length it was given.
        if (code.Symbols is [var only])
            return only;
        // Compares the bits with the codes of one length at a time. With lengths 1, 2, 2 for A, B,
        // C, the bits 1 0 pass over A, leave rank 0 among the codes of two bits, and give B.
        for (int length = 1, rank = 0, shorter = 0; length <= LONGEST_CODE; length++)
        {
            rank = rank << 1 | Bits(1);
            if (rank < code.Counts[length])
                return code.Symbols[shorter + rank];
            rank -= code.Counts[length];
            shorter += code.Counts[length];
        }
        throw new InvalidDataException("A prefix code has a hole.");
    }

    /// <summary>
    /// Callers ask for 18 bits at most, for the highest distance prefix; with up to 7 left over,
    /// they fit into an int.
    /// </summary>
    private int Bits(int count)
    {
        for (; m_BitCount < count; m_BitCount += 8)
            m_Bits |= PhotoFile.TakeByte(stream) << m_BitCount;
        int value = m_Bits & ((1 << count) - 1);
        (m_Bits, m_BitCount) = (m_Bits >> count, m_BitCount - count);
        return value;
    }

    /// <summary>
    /// The sort is stable, so symbols of equal length stay in ascending order, on which the ranks
    /// in Symbol depend.
    /// </summary>
    private sealed class Code(int[] lengths)
    {
        /// <summary>In the order of their codes.</summary>
        public int[] Symbols { get; } = [.. Enumerable.Range(0, lengths.Length).Where(symbol => lengths[symbol] > 0).OrderBy(symbol => lengths[symbol])];

        /// <summary>Of the codes of each length.</summary>
        public int[] Counts { get; } = [.. Enumerable.Range(0, LONGEST_CODE + 1).Select(length => lengths.AsSpan().Count(length))];
    }
}
