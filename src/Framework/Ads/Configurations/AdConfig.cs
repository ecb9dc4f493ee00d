/*
 * Describes what a service can show at a place, and under which conditions. FromHashtable starts
 * from Empty and overwrites it with what a loosely typed configuration table holds; ToList and
 * ToHashtable turn an entry into keys and values, and all three take their key names from Keys.
 * CheckRequiredKeys compares the entry's conditions with the saved values. An entry is a struct,
 * so a change to a copy doesn't reach the entry it came from, but copies share one RequiredKeys
 * table. Type and currency are kept as text; AdExtensions turns the type into its enum value.
 */
using System.Collections;
using System.Globalization;

namespace Korvo.Advertisements;

/// <summary>One thing that a service can show at one place.</summary>
public static class AdConfig
{
    /// <summary>
    /// Configuration refers to these by name, so renaming a member makes entries with the old text
    /// count as None.
    /// </summary>
    public enum AdType { None = 0, Interstitial = 1, Video = 2, Banner = 3, Reward = 4, HubButton = 5 }

    public enum eCurrencyType { None = 0, Coins = 1, Time = 2 }

    /// <summary>
    /// The empty parameter list makes new() run the initializers below. default(AdEntry) skips them
    /// and leaves the texts null and CloseButtonTimer at 0 instead of 5.
    /// </summary>
    public record struct AdEntry()
    {
        /// <summary>
        /// Each read makes a new entry with its own RequiredKeys table, so filling one doesn't
        /// change another.
        /// </summary>
        public static AdEntry Empty => new();

        /// <summary>Only for requests with this prefix; empty: for all.</summary>
        public string LocationPrefix { get; set; } = "";
        public string Location { get; set; } = "Default";

        /// <summary>By which the service knows it.</summary>
        public string Id { get; set; } = "";

        /// <summary>The name of an <see cref="AdType"/>.</summary>
        public string Type { get; set; } = nameof(AdType.Video);
        public int Orientation { get; set; }
        public int CloseButtonTimer { get; set; } = 5;

        /// <summary>The lowest comes first.</summary>
        public int Priority { get; set; }
        public bool UseAgeGate { get; set; }
        public bool ShowRewardGate { get; set; } = true;
        public bool ShowExitGate { get; set; } = true;
        public bool ShowCloseButton { get; set; } = true;
        public bool CloseAutomatically { get; set; } = true;
        public bool UseBumperPage { get; set; }
        public int ConfigLocation { get; set; } = 1;
        public bool CanSmallClick { get; set; } = true;

        /// <summary>Shown even to players who have switched all this off.</summary>
        public bool IsWhiteListed { get; set; }

        /// <summary>Every how many attempts; -1: always, 0: never.</summary>
        public int PaidFrequency { get; set; }
        public int SecondsBetweenInterstitials { get; set; }
        /// <summary>
        /// Off unless the table switches it on, so an entry made from a null table is disabled.
        /// </summary>
        public bool Enabled { get; set; }

        /// <summary>How the player came here, for telemetry.</summary>
        public string EntryPoint { get; set; } = "Default";

        /// <summary>Saved values that must stand so.</summary>
        public Hashtable? RequiredKeys { get; set; } = [];
        public int CurrencyValue { get; set; }

        /// <summary>The name of an <see cref="eCurrencyType"/>.</summary>
        public string CurrencyType { get; set; } = nameof(eCurrencyType.None);
        public int MaxAdsPerDay { get; set; }

        /// <summary>What the table leaves out is taken from <see cref="Empty"/>. Numbers may be texts; switches must be true or false.</summary>
        public static AdEntry FromHashtable(Hashtable? table)
        {
            var entry = Empty;
            if (table == null)
                return entry;
            entry.LocationPrefix = Text(Keys.LOCATION_PREFIX, entry.LocationPrefix);
            entry.Location = Text(Keys.LOCATION, entry.Location);
            entry.Id = Text(Keys.ID, entry.Id);
            entry.Type = Text(Keys.TYPE, entry.Type);
            entry.Orientation = Number(Keys.ORIENTATION, entry.Orientation);
            entry.CloseButtonTimer = Number(Keys.CLOSE_BUTTON_TIMER, entry.CloseButtonTimer);
            // An empty text counts as left out here, because Convert.ToInt32 would throw on it: ""
            // keeps 0, "3" gives 3.
            entry.Priority = table[Keys.PRIORITY] is "" or null ? entry.Priority : Number(Keys.PRIORITY, entry.Priority);
            entry.ShowRewardGate = Switch(Keys.SHOW_REWARD_GATE, entry.ShowRewardGate);
            entry.ShowCloseButton = Switch(Keys.SHOW_CLOSE_BUTTON, entry.ShowCloseButton);
            entry.CloseAutomatically = Switch(Keys.CLOSE_AUTOMATICALLY, entry.CloseAutomatically);
            entry.UseBumperPage = Switch(Keys.USE_BUMPER_PAGE, entry.UseBumperPage);
            entry.ConfigLocation = Number(Keys.CONFIG_LOCATION, entry.ConfigLocation);
            entry.CanSmallClick = Switch(Keys.CAN_SMALL_CLICK, entry.CanSmallClick);
            entry.IsWhiteListed = Switch(Keys.IS_WHITE_LISTED, entry.IsWhiteListed);
            entry.PaidFrequency = Number(Keys.PAID_FREQUENCY, entry.PaidFrequency);
            entry.SecondsBetweenInterstitials = Number(Keys.SECONDS_BETWEEN_INTERSTITIALS, entry.SecondsBetweenInterstitials);
            entry.Enabled = Switch(Keys.ENABLED, entry.Enabled);
            // A key that is present replaces the default even when null is found, so readers of
            // RequiredKeys have to expect null.
            entry.RequiredKeys = table.ContainsKey(Keys.REQUIRED_KEYS) ? table.Find<Hashtable>(Keys.REQUIRED_KEYS) : entry.RequiredKeys;
            entry.CurrencyValue = Number(Keys.CURRENCY_VALUE, entry.CurrencyValue);
            entry.CurrencyType = Text(Keys.CURRENCY_TYPE, entry.CurrencyType);
            entry.MaxAdsPerDay = Number(Keys.MAX_ADS_PER_DAY, entry.MaxAdsPerDay);
            return entry;

            // A key that is present with a null value gives an empty text, not the default: a null
            // Type ends up as None, not as Video.
            string Text(string key, string missing) => table.ContainsKey(key) ? table.Find<string>(key) ?? "" : missing;
            // The invariant culture keeps the result independent of the player's language.
            // Fractions are rounded, halves to the even number: 2.5 gives 2 and 3.5 gives 4, while
            // the text "2.5" throws.
            int Number(string key, int missing) => table.ContainsKey(key) ? table.Get(key, value => Convert.ToInt32(value, CultureInfo.InvariantCulture)) : missing;
            // This unboxes and doesn't convert, so the text "true" or the number 1 makes the cast
            // throw.
            bool Switch(string key, bool missing) => table.ContainsKey(key) ? table.Get(key, value => (bool)value!) : missing;
        }

        /// <summary>Every required key is saved, and with its value. A number may stand as a text.</summary>
        public readonly bool CheckRequiredKeys()
        {
            var store = SaveManager.Instance;
            // No required keys, or a null table, means that nothing stands in the way. A key that
            // isn't a string can't be looked up and fails the check.
            return (RequiredKeys ?? []).Cast<DictionaryEntry>().All(pair => pair.Key is string key && store.ContainsKey(key) && Holds(key, pair.Value));

            bool Holds(string key, object? value)
            {
                string text = value.ToInvariantText();
                // The tests run from the strictest to the loosest, and one match is enough. Each
                // default is chosen so that a value the store can't supply doesn't pass: !isOn
                // always differs from isOn, and the lowest int and float are unlikely
                // requirements. A required "5" matches a saved 5 through the int test; "2.5" fails
                // to parse there and goes on to the float test. An empty required text matches
                // nothing.
                return (value is string { Length: > 0 } && text == store.Load(key, ""))
                    || (value is bool isOn && isOn == store.Load(key, !isOn))
                    || (int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out int whole) && whole == store.Load(key, int.MinValue))
                    || (float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out float part) && part == store.Load(key, float.MinValue));
            }
        }

        /// <summary>
        /// The result holds the same RequiredKeys object as the entry, not a copy. A Hashtable
        /// keeps no order; use ToList where that matters.
        /// </summary>
        public readonly Hashtable ToHashtable()
        {
            var table = new Hashtable();
            foreach (var (key, value) in ToList())
                table[key] = value;
            return table;
        }

        /// <summary>The order in which people like to read it.</summary>
        public readonly List<KeyValuePair<string, object?>> ToList() =>
        [
            new(Keys.ENABLED, Enabled),
            new(Keys.LOCATION_PREFIX, LocationPrefix),
            new(Keys.LOCATION, Location),
            new(Keys.ID, Id),
            new(Keys.ORIENTATION, Orientation),
            new(Keys.CLOSE_BUTTON_TIMER, CloseButtonTimer),
            new(Keys.TYPE, Type),
            new(Keys.IS_WHITE_LISTED, IsWhiteListed),
            new(Keys.PAID_FREQUENCY, PaidFrequency),
            new(Keys.SECONDS_BETWEEN_INTERSTITIALS, SecondsBetweenInterstitials),
            new(Keys.SHOW_CLOSE_BUTTON, ShowCloseButton),
            new(Keys.CLOSE_AUTOMATICALLY, CloseAutomatically),
            new(Keys.USE_BUMPER_PAGE, UseBumperPage),
            new(Keys.CONFIG_LOCATION, ConfigLocation),
            new(Keys.CAN_SMALL_CLICK, CanSmallClick),
            new(Keys.PRIORITY, Priority),
            new(Keys.REQUIRED_KEYS, RequiredKeys),
            new(Keys.ENTRY_POINT, EntryPoint),
            new(Keys.CURRENCY_VALUE, CurrencyValue),
            new(Keys.CURRENCY_TYPE, CurrencyType),
            new(Keys.MAX_ADS_PER_DAY, MaxAdsPerDay),
            new(Keys.SHOW_REWARD_GATE, ShowRewardGate),
        ];
    }

    /// <summary>
    /// These texts are the configuration's format. After a change, a table with the old name is
    /// read without an error, but the property silently keeps its default.
    /// </summary>
    public static class Keys
    {
        public const string LOCATION_PREFIX = "LocationPrefix";
        public const string LOCATION = "Location";
        public const string ID = "Id";
        public const string TYPE = "Type";
        public const string ORIENTATION = "Orientation";
        public const string CLOSE_BUTTON_TIMER = "CloseButtonTimer";
        public const string PRIORITY = "Priority";
        public const string SHOW_REWARD_GATE = "ShowRewardGate";
        public const string SHOW_CLOSE_BUTTON = "ShowCloseButton";
        public const string CLOSE_AUTOMATICALLY = "CloseAutomatically";
        public const string USE_BUMPER_PAGE = "UseBumperPage";
        public const string CONFIG_LOCATION = "ConfigLocation";
        public const string CAN_SMALL_CLICK = "CanSmallClick";
        public const string IS_WHITE_LISTED = "IsWhiteListed";
        public const string PAID_FREQUENCY = "PaidFrequency";
        public const string SECONDS_BETWEEN_INTERSTITIALS = "SecondsBetweenInterstitials";
        public const string ENABLED = "Enabled";
        public const string ENTRY_POINT = "EntryPoint";
        public const string REQUIRED_KEYS = "RequiredKeys";
        public const string CURRENCY_VALUE = "CurrencyValue";
        public const string CURRENCY_TYPE = "CurrencyType";
        public const string MAX_ADS_PER_DAY = "MaxAdsPerDay";
    }
}

/// <summary>
/// Helpers for reading entries and loose values. AdType compares with the enum's names, case
/// included: "Video" gives Video, while "video" and "2" give None. ConvertTo only unwraps and never
/// converts, so a boxed int asked for as a long throws, and so does null for any T.
/// </summary>
public static class AdExtensions
{
    /// <summary>None for a name that no type has.</summary>
    public static AdConfig.AdType AdType(this AdConfig.AdEntry entry)
        => Enum.IsDefined(typeof(AdConfig.AdType), entry.Type) ? Enum.Parse<AdConfig.AdType>(entry.Type) : AdConfig.AdType.None;

    /// <summary>
    /// Cuts towards zero, so 1.7 gives 1 and -1.7 gives -1.
    /// </summary>
    public static double TruncateDouble(this double value) => Math.Truncate(value);

    /// <summary>The value as a T, which it must be already.</summary>
    public static T ConvertTo<T>(this object? value) => value is T same
        ? same
        : throw new InvalidCastException("Convert exception", new ArgumentException($"'{value}' is no {typeof(T).Name}."));
}
