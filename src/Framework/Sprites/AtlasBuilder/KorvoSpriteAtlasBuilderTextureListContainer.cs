/*
 * Wraps a list of pictures and sorts it by name the way people count. SortByName hands
 * CompareTextureName to the list, which deals with missing names and leaves the rest to
 * NaturalSort. That one pads the numbers in both names to a common width, so that a plain text
 * comparison puts them in order of value.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using TextureInfo = Framework.KorvoSpriteAtlasBuilderTextureInfo;

namespace Framework;

/// <summary>The pictures of an atlas, or of one group in it.</summary>
public sealed partial class KorvoSpriteAtlasBuilderTextureListContainer
{
    private readonly List<TextureInfo> m_TextureInfos = [];

    public int Count => m_TextureInfos.Count;

    /// <summary>
    /// Cuts a name into runs of digits and runs of anything else, with no character left out:
    /// "frame10" gives "frame" and "10".
    /// </summary>
    [GeneratedRegex(@"\d+|\D+")]
    private static partial Regex m_Regex { get; }

    public TextureInfo this[int index]
    {
        get => m_TextureInfos[index];
        set => m_TextureInfos[index] = value;
    }

    /// <summary>As people sort: "frame2" before "frame10".</summary>
    public static int NaturalSort(string a, string b)
    {
        // The longest run of either name, letters included, sets the width, so no number is wider
        // than the format. For "frame2" and "frame10" it is 5, from "frame", and they compare as
        // "frame00002" and "frame00010". DefaultIfEmpty gives 0 for two empty names, where Max
        // would throw. Digits too large for an int stay as they are.
        int width = m_Regex.Matches(a).Concat(m_Regex.Matches(b)).Select(token => token.Length).DefaultIfEmpty().Max();
        string format = new('0', width);
        return string.Compare(GetNaturalString(a, format), GetNaturalString(b, format), StringComparison.CurrentCulture);
    }

    /// <summary>The name with each of its numbers in that format.</summary>
    public static string GetNaturalString(string name, string format)
        => m_Regex.Replace(name, token => int.TryParse(token.Value, CultureInfo.InvariantCulture, out int number) ? number.ToString(format, CultureInfo.InvariantCulture) : token.Value);

    /// <summary>Missing and nameless ones come first.</summary>
    public static int CompareTextureName(TextureInfo? a, TextureInfo? b)
        => (a?.Name, b?.Name) is ({ Length: > 0 } first, { Length: > 0 } second)
            ? NaturalSort(first, second)
            : string.IsNullOrEmpty(b?.Name).CompareTo(string.IsNullOrEmpty(a?.Name));

    /// <summary>
    /// Compares the whole path exactly, case included.
    /// </summary>
    public bool Contains(string path) => m_TextureInfos.Exists(info => info.TexturePath == path);

    public void Add(string path) => AddTextureInfo(new(path));

    public void AddTextureInfo(TextureInfo info) => m_TextureInfos.Add(info);

    public void Clear() => m_TextureInfos.Clear();

    public void RemoveRange(int index, int count) => m_TextureInfos.RemoveRange(index, count);

    public void RemoveAt(int index) => m_TextureInfos.RemoveAt(index);

    public int FindIndex(Predicate<TextureInfo> isMeant) => m_TextureInfos.FindIndex(isMeant);

    /// <summary>Only the first that is meant.</summary>
    public void Remove(Predicate<TextureInfo> isMeant)
    {
        // FindIndex gives -1 when nothing matches, and the list then stays as it is.
        if (FindIndex(isMeant) is >= 0 and var index)
            RemoveAt(index);
    }

    /// <summary>
    /// List.Sort is not stable: names that compare as equal, such as "a1" and "a01", may change
    /// places.
    /// </summary>
    public void SortByName() => m_TextureInfos.Sort(CompareTextureName);

    public void SetOverlapForAll(bool overlaps) => m_TextureInfos.ForEach(info => info.OverlapVertices = overlaps);
}
