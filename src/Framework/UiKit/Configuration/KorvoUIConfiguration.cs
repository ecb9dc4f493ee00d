/*
 * Holds settings for single buttons by configuration ID, read from a JSON table. LoadFromJsonFile
 * passes the button section through LoadSection to LoadButtonEffectsSection, which rebuilds the
 * dictionary, and each ButtonEffectsSettings reads its own table. A missing file or section leaves
 * the earlier settings in place, while a section that is there replaces them all.
 */
using System.Collections;
using KorvoStudios.KorvoUI.ButtonEffects.JSON;

namespace KorvoStudios.KorvoUI.Configurations
{
    /// <summary>What can be changed on kit screens from afar: settings of single buttons, by their configuration ID.</summary>
    public sealed class KorvoUIConfiguration : SwrveDynamicConfiguration
    {
        public const string CONFIG_FILENAME = "KorvoUI";

        /// <summary>
        /// A copy of the defaults, so clearing it on a load leaves the shared default dictionary
        /// untouched.
        /// </summary>
        private readonly Dictionary<string, ButtonEffectsSettings> m_ButtonEffectsSettings = new(Defaults.BUTTON_EFFECTS);

        public static class Keys
        {
            public const string BUTTON_EFFECTS = "ButtonEffects";
        }

        public static class Defaults
        {
            public static readonly IReadOnlyDictionary<string, ButtonEffectsSettings> BUTTON_EFFECTS = new Dictionary<string, ButtonEffectsSettings>();
        }

        public override string Key => CONFIG_FILENAME;

        public IReadOnlyDictionary<string, ButtonEffectsSettings> ButtonEffectsSettings => m_ButtonEffectsSettings;

        public static void LoadSection(Hashtable? table, string key, Action<Hashtable?> load)
        {
            if (table is not null && table.ContainsKey(key))
                load(table.Find<Hashtable>(key));
        }

        protected override void LoadFromJsonFile(JSONFile? jsonFile)
        {
            if (jsonFile is not null)
                LoadSection(jsonFile.Values, Keys.BUTTON_EFFECTS, LoadButtonEffectsSection);
        }

        private void LoadButtonEffectsSection(Hashtable? section)
        {
            // Cleared before the null check, so a section key without a usable table still empties
            // the settings.
            m_ButtonEffectsSettings.Clear();
            if (section is null)
                return;
            foreach (string id in section.Keys)
            {
                // Entries with an empty ID are skipped, so effects whose m_ConfigID is empty find
                // no settings.
                if (id.Length > 0)
                    m_ButtonEffectsSettings.Add(id, new ButtonEffectsSettings(section.Find<Hashtable>(id)));
            }
        }
    }
}

namespace KorvoStudios.KorvoUI.ButtonEffects.JSON
{
    public sealed class ButtonEffectsSettings
    {
        /// <summary>
        /// Null means that the configuration makes no choice: a caller's true then stays true,
        /// whereas a stored false turns it into false.
        /// </summary>
        private readonly bool? m_UseAgeGate;

        public ButtonEffectsSettings(Hashtable? table)
        {
            if (table is null)
                return;
            FlowAction = table.GetValue(Keys.FLOW_ACTION, "");
            m_UseAgeGate = table.FindSwitch(Keys.USE_AGE_GATE);
        }

        public static class Keys
        {
            public const string FLOW_ACTION = "FlowAction";
            public const string USE_AGE_GATE = "UseAgeGate";
        }

        /// <summary>Fired in place of the button's own; empty keeps that.</summary>
        public string FlowAction { get; } = "";

        /// <summary>Overwrites the caller's choice when there is one here.</summary>
        public void UseAgeGate(ref bool useAgeGate) => useAgeGate = m_UseAgeGate ?? useAgeGate;
    }
}
