using System.Text;

namespace KorvoStudios.Extensions;

/// <summary>Enumeration members are written PACK_ONE, the files that belong to them PackOne.</summary>
public static class EnumExtensions
{
    public static string EnumToAssetName(this string text)
        => string.Concat(text.ToLowerInvariant().Split('_', StringSplitOptions.RemoveEmptyEntries)
            .Select(part => char.ToUpperInvariant(part[0]) + part[1..]));

    public static string AssetNameToEnum(this string text)
    {
        var builder = new StringBuilder();
        for (int i = 0; i < text.Length; i++)
        {
            // a capital or a digit after a letter begins a new word
            bool beginsWord = i > 0 && char.IsLetter(text[i - 1]) && (char.IsUpper(text[i]) || !char.IsLetter(text[i]));
            if (beginsWord)
                builder.Append('_');
            builder.Append(char.ToUpperInvariant(text[i]));
        }
        return builder.ToString();
    }
}
