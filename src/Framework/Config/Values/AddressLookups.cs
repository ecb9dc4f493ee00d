using System.Collections;

namespace Framework;

/// <summary>Lookups for addresses of pages. What no browser could open is named in the log.</summary>
internal static class AddressLookups
{
    /// <summary>The object under the key, for a <see cref="UrlMap"/>. None when there is none, or something else.</summary>
    public static Hashtable? FindAddresses(this Hashtable table, string key)
    {
        if (table[key] is not (null or Hashtable))
            DocumentReading.Note(table, key, path => $"\"{path}\" must be an object of addresses, such as {{\"{UrlMap.DEFAULT_KEY}\": \"https://…\"}}. What stands there is left out.");
        if (table[key] is not Hashtable addresses)
            return null;
        foreach (string name in addresses.TextsByName().Keys)
        {
            addresses.CheckAddress(name);
            if (name != UrlMap.DEFAULT_KEY && name.Equals(UrlMap.DEFAULT_KEY, StringComparison.OrdinalIgnoreCase))
                DocumentReading.Note(addresses, name, path => $"\"{path}\" must be written \"{UrlMap.DEFAULT_KEY}\": nobody gets that address.");
        }
        return addresses;
    }

    public static void CheckAddress(this Hashtable table, string key)
    {
        if (table[key] is string { Length: > 0 } address && Browser.ReadPageAddress(address) == null)
            DocumentReading.Note(table, key, path => $"\"{path}\" must be a web address: it begins with https:// or http://.");
    }
}
