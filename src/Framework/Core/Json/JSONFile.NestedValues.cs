using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace KorvoStudios.JsonUtilities;

public sealed partial class JSONFile
{
    /// <summary>
    /// Replaces what stands under a path such as "a.b[2].c" and keeps its kind. A list on the way passes the rest of the
    /// path to each of its tables. A path that leads nowhere makes nothing new.
    /// </summary>
    public static void SetNestedValue(string? keyPath, Hashtable dictionary, object value)
    {
        if (!string.IsNullOrEmpty(keyPath))
            SetNestedValue(keyPath.Split('.'), dictionary, value);
    }

    /// <summary>The same for a path that is split already.</summary>
    public static void SetNestedValue(ReadOnlySpan<string> path, Hashtable table, object value)
    {
        if (path.IsEmpty)
            return;
        string component = path[0];
        var suffix = ListSuffix().Match(component);
        var list = suffix.Success && !table.ContainsKey(component) ? table[component.Remove(suffix.Index, suffix.Length)] as ArrayList : null;
        int index = list is not null && int.TryParse(suffix.Groups[1].ValueSpan, out int place) && place < list.Count ? place : -1;
        object? target = index >= 0 ? list![index] : table[component];

        if (path.Length > 1)
        {
            if (target is Hashtable inner)
                SetNestedValue(path[1..], inner, value);
            else if (target is ArrayList elements)
                foreach (var element in elements.OfType<Hashtable>())
                    SetNestedValue(path[1..], element, value);
        }
        else if (target is not null && TryConvert(value, target, out object? converted))
        {
            if (index >= 0)
                list![index] = converted;
            else
                table[component] = converted;
        }
    }

    private static bool TryConvert(object value, object target, out object? converted)
    {
        converted = null;
        if (target is ArrayList)
        {
            // a text such as "ArrayList[3]" stands for a list that wasn't written out
            if (value is not string text || ListEntry().IsMatch(text))
                return false;
            converted = new ArrayList(text.Split(','));
            return true;
        }
        if (target is not (string or ValueType))
        {
            LogWarningFormat("Type \"{0}\" is unsupported. Supported types: ArrayList, String, ValueType.", target.GetType());
            return false;
        }
        try
        {
            converted = Convert.ChangeType(value, target.GetType(), CultureInfo.CurrentCulture);
            return true;
        }
        catch (Exception e) when (e is InvalidCastException or FormatException or OverflowException)
        {
            LogWarningFormat("Unable to convert \"{0}\" to \"{1}\". {2}", value, target.GetType(), e.Message);
            return false;
        }
    }

    [GeneratedRegex(@"ArrayList[\[](\d+)[\]]")]
    private static partial Regex ListEntry();

    [GeneratedRegex(@"[\[](\d+)[\]]")]
    private static partial Regex ListSuffix();
}
