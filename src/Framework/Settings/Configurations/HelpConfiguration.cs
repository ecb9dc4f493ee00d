/*
 * Reads the help document into the address of the help page and a table of questions and answers.
 * LoadFromJsonFile turns each entry into a QuestionAnswerPair, drops those not meant for this
 * platform and swaps in the finished table. SettingsConfiguration shows both to the settings
 * screen.
 */
using System.Collections;
using KorvoStudios.Settings.Help.JSON;

namespace KorvoStudios.Settings.Help
{
    /// <summary>How to play, and where more help is.</summary>
    public sealed class HelpConfiguration : SwrveDynamicConfiguration
    {
        private LocalizedUrl m_HelpAndFaqUrl = new();

        public override string Key => "Help";

        /// <summary>Keys of the string tables, in the document's order: each question with its answer.</summary>
        public IReadOnlyDictionary<string, string> HowToPlay { get; private set; } = new OrderedDictionary<string, string>();

        public string HelpAndFaqUrl => m_HelpAndFaqUrl.Url;

        protected override void LoadFromJsonFile(JSONFile? jsonFile)
        {
            if (jsonFile?.Values is not { } values)
                return;
            // A document without addresses keeps the former map, whereas one without "HowToPlay"
            // empties the table below.
            if (values.FindAddresses(nameof(HelpAndFaqUrl)) is { } urls)
                m_HelpAndFaqUrl = new(urls);
            // Filled aside and assigned last, so an exception on the way leaves the former table
            // in place.
            var table = new OrderedDictionary<string, string>();
            foreach (var entry in values.FindList<Hashtable>(nameof(HowToPlay)) ?? [])
            {
                var pair = QuestionAnswerPair.Read(entry);
                if (pair.Platforms.Count == 0)
                    DocumentReading.Note(entry, nameof(pair.Platforms), path => $"\"{path}\" must be a list with \"{Platforms.ANDROID}\": without it, the question isn't shown.");
                // An entry for "IOS" alone is skipped in silence, even if its question is a
                // duplicate. Among the entries that count, the first answer to a question wins and
                // later ones only warn.
                bool isMeant = pair is { Question.Length: > 0, Answer.Length: > 0 } && pair.Platforms.Any(name => name is Platforms.GOOGLEPLAY or Platforms.ANDROID);
                if (isMeant && !table.TryAdd(pair.Question, pair.Answer))
                    Warn($"Attempted to add the same {pair.Question} twice. Check your Help.json file for conflicts.");
            }
            HowToPlay = table;
        }

        public static class Platforms
        {
            public const string AMAZON = "AMAZON";
            public const string ANDROID = "ANDROID";
            public const string GOOGLEPLAY = "GOOGLEPLAY";
            public const string IOS = "IOS";
            public const string TVOS = "TVOS";
        }
    }
}

namespace KorvoStudios.Settings.Help.JSON
{
    public sealed record QuestionAnswerPair(string Question, string Answer, IReadOnlyList<string> Platforms)
    {
        /// <summary>
        /// Missing members become empty, so the caller tests lengths and never null. The names come
        /// from nameof: renaming a property changes which member of the document is read.
        /// </summary>
        public static QuestionAnswerPair Read(Hashtable entry) => new(entry.Find<string>(nameof(Question)) ?? "", entry.Find<string>(nameof(Answer)) ?? "",
            [.. (entry.FindList<string>(nameof(Platforms)) ?? []).Where(name => name.Length > 0)]);
    }
}
