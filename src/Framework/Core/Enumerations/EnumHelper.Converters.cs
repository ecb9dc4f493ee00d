using System.Globalization;

namespace Framework;

public static partial class EnumHelper<T>
{
    private abstract class EnumConverter(string[] names)
    {
        public abstract string ToStringInternal(int value);

        protected abstract int ValueAt(int position);

        public virtual int ParseInternal(string value, bool ignoreCase, bool parseNumber)
        {
            ArgumentNullException.ThrowIfNull(value);
            if (value == "")
                throw new ArgumentException("Value is empty", nameof(value));
            if (parseNumber && IsNumber(value))
                return int.Parse(value, CultureInfo.CurrentCulture);
            int position = Find(value, ignoreCase);
            return position >= 0 ? ValueAt(position) : throw new ArgumentException("Enum value wasn't found", nameof(value));
        }

        public virtual bool TryParseInternal(string? value, bool ignoreCase, bool parseNumber, out int result)
        {
            result = 0;
            if (string.IsNullOrEmpty(value))
                return false;
            if (parseNumber && IsNumber(value))
                return int.TryParse(value, CultureInfo.CurrentCulture, out result);
            int position = Find(value, ignoreCase);
            result = position >= 0 ? ValueAt(position) : 0;
            return position >= 0;
        }

        private static bool IsNumber(string text) => text[0] is (>= '0' and <= '9') or '-' or '+';

        private int Find(string name, bool ignoreCase)
            => Array.FindIndex(names, n => n.Equals(name, ignoreCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal));
    }

    /// <summary>For members numbered 0, 1, 2 without a gap: a value is its own place.</summary>
    private sealed class ArrayEnumConverter(string[] names) : EnumConverter(names)
    {
        private readonly string[] m_Names = names;

        public override string ToStringInternal(int value)
            => value >= 0 && value < m_Names.Length ? m_Names[value] : value.ToString(CultureInfo.InvariantCulture);

        protected override int ValueAt(int position) => position;
    }

    private class DictionaryEnumConverter : EnumConverter
    {
        private readonly int[] m_Values;
        private readonly Dictionary<int, string> m_Dic = [];

        public DictionaryEnumConverter(string[] names, int[] values) : base(names)
        {
            m_Values = values;
            for (int i = 0; i < names.Length; i++)
                m_Dic.TryAdd(values[i], names[i]);
        }

        protected bool TryGetName(int value, out string? name) => m_Dic.TryGetValue(value, out name);

        public override string ToStringInternal(int value)
            => TryGetName(value, out string? name) ? name! : value.ToString(CultureInfo.InvariantCulture);

        protected override int ValueAt(int position) => m_Values[position];
    }

    private sealed class FlagsEnumConverter(string[] names, int[] values) : DictionaryEnumConverter(names, values)
    {
        private readonly int[] m_Values = values;

        /// <summary>A value without a name is written as the names of its bits.</summary>
        public override string ToStringInternal(int value)
        {
            if (TryGetName(value, out string? name))
                return name!;

            var found = new List<string>();
            int rest = value;
            for (int i = m_Values.Length - 1; i >= 0 && rest != 0; i--)
            {
                if (m_Values[i] == 0 || (rest & m_Values[i]) != m_Values[i])
                    continue;
                found.Insert(0, base.ToStringInternal(m_Values[i]));
                rest &= ~m_Values[i];
            }
            return rest == 0 && found.Count > 0 ? string.Join(", ", found) : value.ToString(CultureInfo.InvariantCulture);
        }

        public override int ParseInternal(string value, bool ignoreCase, bool parseNumber)
        {
            ArgumentNullException.ThrowIfNull(value);
            string[] parts = Split(value);
            return parts.Length == 1
                ? base.ParseInternal(value, ignoreCase, parseNumber)
                : parts.Aggregate(0, (sum, part) => sum | base.ParseInternal(part.Trim(), ignoreCase, parseNumber));
        }

        public override bool TryParseInternal(string? value, bool ignoreCase, bool parseNumber, out int result)
        {
            result = 0;
            if (value is null)
                return false;
            string[] parts = Split(value);
            if (parts.Length == 1)
                return base.TryParseInternal(value, ignoreCase, parseNumber, out result);

            int sum = 0;
            foreach (string part in parts)
            {
                if (!base.TryParseInternal(part.Trim(), ignoreCase, parseNumber, out int flag))
                    return false;
                sum |= flag;
            }
            result = sum;
            return true;
        }

        private static string[] Split(string text) => text.Split(',', StringSplitOptions.RemoveEmptyEntries);
    }
}
