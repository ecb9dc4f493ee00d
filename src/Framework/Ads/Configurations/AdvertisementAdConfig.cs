using System.Collections;

namespace Korvo.Advertisements.Configurations;

public static class AdvertisementAdConfig
{
    /// <summary>What comes before something is shown.</summary>
    public enum eWarningViewAction { NONE = 0, AGE_GATE = 1, MESSAGE_BOX = 2, MESSAGE_BOX_AGE_GATE = 3, AGE_GATE_MESSAGE_BOX = 4 }

    /// <summary>The names in capitals, as services have them. What no service is called is named in the log.</summary>
    internal static List<string>? ToServices(List<string>? names, Hashtable? table, string key)
    {
        names?.RemoveAll(string.IsNullOrEmpty);
        var known = AdvertisementHelper.RegisteredServices;
        foreach (string unknown in (names ?? []).Where(name => known.Count > 0 && AdvertisementHelper.GetAdServiceFromName(name.ToUpperInvariant()) == null))
            DocumentReading.Note(table!, key, path => $"\"{unknown}\" of \"{path}\" is no service. There is {string.Join(", ", known.Select(service => service.ServiceName))}.");
        return names?.ConvertAll(name => name.ToUpperInvariant());
    }

    /// <summary>Once something was shown at one of the first places, nothing is at the second ones.</summary>
    public readonly record struct ConditionalRule(
        IReadOnlyList<string> LocationsCheckedForCondition,
        IReadOnlyList<string> SkipDisplayForTheseLocations,
        IReadOnlyList<string> ServicesToCheck)
    {
        public static ConditionalRule Empty => new(["LocationName1"], ["LocationName2"], ["DefaultService1", "DefaultService2"]);

        /// <summary>What the table leaves out is taken from <see cref="Empty"/>.</summary>
        public static ConditionalRule FromHashtable(Hashtable? table)
        {
            return new(
                Read(Keys.LOCATIONS_CHECKED_FOR_CONDITION) ?? Empty.LocationsCheckedForCondition,
                Read(Keys.SKIP_DISPLAY_FOR_THESE_LOCATIONS) ?? Empty.SkipDisplayForTheseLocations,
                ToServices(Read(Keys.SERVICES_TO_CHECK), table, Keys.SERVICES_TO_CHECK) ?? Empty.ServicesToCheck);

            List<string>? Read(string key) => table?.GetTexts(key);
        }

        public static class Keys
        {
            public const string LOCATIONS_CHECKED_FOR_CONDITION = "LocationsCheckedForCondition";
            public const string SKIP_DISPLAY_FOR_THESE_LOCATIONS = "SkipDisplayForTheseLocations";
            public const string SERVICES_TO_CHECK = "ServicesToCheck";
        }
    }
}
