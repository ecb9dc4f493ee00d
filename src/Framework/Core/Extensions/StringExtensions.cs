using System.Text;

namespace Korvo.Core.Extensions
{
    public static class StringExtensions
    {
        /// <summary>A capital at the start and after each delimiter, small letters elsewhere; null for the empty text.</summary>
        public static string? ToTitleCaseInvariant(this string self, char delimiter)
        {
            ArgumentNullException.ThrowIfNull(self);
            if (self == "")
                return null;

            var builder = new StringBuilder(self.ToLowerInvariant());
            for (int i = 0; i < builder.Length; i++)
            {
                if (i == 0 || (builder[i - 1] == delimiter && builder[i] != delimiter))
                    builder[i] = char.ToUpperInvariant(builder[i]);
            }
            return builder.ToString();
        }

        /// <summary>Zero when the text names no member.</summary>
        public static bool TryParse<TEnum>(this string self, bool ignoreCase, out TEnum result) where TEnum : struct, Enum
        {
            ArgumentNullException.ThrowIfNull(self);
            return Enum.TryParse(self, ignoreCase, out result);
        }
    }
}

namespace KorvoStudios.Extensions
{
    public static class StringExtensions
    {
        public static bool Contains(this string s, string substring, StringComparison comparison)
        {
            if (substring == null)
                throw new ArgumentNullException(nameof(substring), "substring cannot be null.");
            if (!Enum.IsDefined(comparison))
                throw new ArgumentException("comparison is not a member of StringComparison", nameof(comparison));
            return s.Contains(substring, comparison);
        }

        public static bool StartsWithAnyOf(this string s, IReadOnlyList<string> prefixes, StringComparison comparison)
            => prefixes.Any(prefix => s.StartsWith(prefix, comparison));

        public static bool EndsWithAnyOf(this string s, IReadOnlyList<string> suffixes, StringComparison comparison)
            => suffixes.Any(suffix => s.EndsWith(suffix, comparison));

        public static bool ContainsAnyOf(this string s, IReadOnlyList<string> substrings, StringComparison comparison)
            => substrings.Any(substring => Contains(s, substring, comparison));
    }
}
