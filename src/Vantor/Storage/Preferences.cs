namespace Vantor;

public enum PreferenceKind { None, Int, Float, Text }

/// <summary>
/// Small values that outlive the program, by name. They are kept on the disk a moment after a change, when the game
/// pauses or quits, and whenever <see cref="Save"/> asks. Main thread only.
/// </summary>
public static class Preferences
{
    /// <summary>In the data folder. Its copies have longer names that begin alike.</summary>
    public const string FILE = "preferences.json";

    private const double SECONDS_UNTIL_WRITTEN = 0.5;

    private static readonly EngineLocal<State> s_State = new(() => new State());

    /// <summary>What is stored under the name. Asking for another kind gives the default.</summary>
    public static PreferenceKind KindOf(string key) => s_State.Value.File[key] switch
    {
        int => PreferenceKind.Int,
        float => PreferenceKind.Float,
        string => PreferenceKind.Text,
        _ => PreferenceKind.None,
    };

    public static bool Has(string key) => s_State.Value.File[key] is not null;

    public static int GetInt(string key, int missing = 0) => s_State.Value.File[key] is int value ? value : missing;
    public static float GetFloat(string key, float missing = 0f) => s_State.Value.File[key] is float value ? value : missing;
    public static string GetText(string key, string missing = "") => s_State.Value.File[key] is string value ? value : missing;

    /// <summary>
    /// A plain text, such as a name, as the last run has left it. For every thread, and before there is an engine: nothing is written, and
    /// nothing waited for. None also when the file can't be read.
    /// </summary>
    public static string? PeekText(EngineOptions options, string key)
        => Folders.ChooseData(options) is { Length: > 0 } folder ? PreferenceFile.PeekText(Path.Combine(folder, FILE), key) : null;

    public static void SetInt(string key, int value) => s_State.Value.File.Set(key, value);
    public static void SetFloat(string key, float value) => s_State.Value.File.Set(key, value);
    public static void SetText(string key, string value) => s_State.Value.File.Set(key, value);

    public static void Delete(string key) => s_State.Value.File.Remove(key);
    public static void DeleteAll() => s_State.Value.File.Clear();

    /// <summary>Returns when every value is on the disk; false when the disk refused, which the log explains.</summary>
    public static bool Save() => s_State.Value.File.Write();

    private sealed class State
    {
        public readonly PreferenceFile File = new(Path.Combine(Folders.Data, FILE));
        private double m_DirtySince = double.NaN;

        public State()
        {
            var engine = Engine.Current;
            engine.FrameEnded += WriteWhenDue;
            engine.Paused += _ => File.Write();
            engine.Ended += () => File.Write();

            // without focus no frames run, and nobody knows for how long
            engine.Focused += _ => File.WriteInBackground();
        }

        private void WriteWhenDue()
        {
            if (!File.HasUnwrittenChanges)
                m_DirtySince = double.NaN;
            else if (double.IsNaN(m_DirtySince))
                m_DirtySince = Time.RealTime;
            else if (Time.RealTime - m_DirtySince >= SECONDS_UNTIL_WRITTEN)
            {
                m_DirtySince = double.NaN;
                File.WriteInBackground();
            }
        }
    }
}
