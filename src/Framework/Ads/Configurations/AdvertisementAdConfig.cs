using System.Collections;

namespace Korvo.Advertisements.Configurations;

public static class AdvertisementAdConfig
{
    /// <summary>What comes before something is shown.</summary>
    public enum eWarningViewAction { NONE = 0, AGE_GATE = 1, MESSAGE_BOX = 2, MESSAGE_BOX_AGE_GATE = 3, AGE_GATE_MESSAGE_BOX = 4 }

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
                Read(Keys.SERVICES_TO_CHECK)?.ConvertAll(name => name.ToUpperInvariant()) ?? Empty.ServicesToCheck);

            List<string>? Read(string key) => table?.GetValue<ArrayList>(key)?.ToList<string>();
        }

        public static class Keys
        {
            public const string LOCATIONS_CHECKED_FOR_CONDITION = "LocationsCheckedForCondition";
            public const string SKIP_DISPLAY_FOR_THESE_LOCATIONS = "SkipDisplayForTheseLocations";
            public const string SERVICES_TO_CHECK = "ServicesToCheck";
        }
    }
}
