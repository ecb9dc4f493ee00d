using System.Globalization;

namespace KorvoStudios.Extensions;

/// <summary>How a stored value names a member of an enumeration.</summary>
internal static class EnumLookup
{
    /// <summary>
    /// A text is a member's name. A number counts the members in ascending order, whatever their own values are.
    /// </summary>
    public static bool TryFind(Type type, object value, out object? member)
    {
        if (value is string name)
            return Enum.TryParse(type, name, out member);

        int position = Convert.ToInt32(value, CultureInfo.CurrentCulture);
        var members = Enum.GetValues(type);
        if (position < 0 || position >= members.Length)
            throw new IndexOutOfRangeException($"{type.Name} has {members.Length} members, none at position {position}.");
        member = members.GetValue(position);
        return true;
    }
}
