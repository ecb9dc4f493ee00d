using System.Globalization;

namespace Framework;

/// <summary>
/// The game's logger. Tags name the module that speaks: any number, between blanks, commas or semicolons.
/// </summary>
public static class Dekorvo
{
    public const string DEFAULT_TAG = "DEFAULT";

    // preferences that are kept free for a tool that filters the log
    public const string ALL_TAGS_KEY = "DEKORVO_ALL_TAGS";
    public const string DISABLED_TAGS_KEY = "DEKORVO_DISABLED_TAGS";
    public const string DISPLAY_TAGS_KEY = "DEKORVO_DISPLAY_TAGS";
    public const string DISPLAY_TIME_KEY = "DEKORVO_DISPLAY_TIME";

    private static readonly char[] s_Separators = [' ', ',', ';'];
    private static readonly EngineEvent<DekorvoLog> s_Listeners = new();
    private static readonly EngineLocal<HashSet<(string Tags, string Message)>> s_SaidOnce = new(() => []);

    /// <summary>Receives a line's tags, its text and who wrote it.</summary>
    public delegate void DekorvoLog(List<string> tags, string message, string stackTrace);

    /// <summary>A listener is held once, however often it is added.</summary>
    public static event DekorvoLog DekorvoLogger
    {
        add => s_Listeners.AddOnce(value);
        remove => s_Listeners.Remove(value);
    }

    public static void Log(string message) => Log(DEFAULT_TAG, message);

    public static void Log(string tags, string message)
    {
        Vantor.Log.Info(tags, message);
        Tell(tags, message);
    }

    public static void LogFormat(string tags, string format, params object?[] parameters) => Log(tags, Format(format, parameters));

    public static void LogWarning(string message) => LogWarning(DEFAULT_TAG, message);

    public static void LogWarning(string tags, string message)
    {
        Vantor.Log.Warning(tags, message);
        Tell(tags, message);
    }

    /// <summary>Once in a run, for what would otherwise be said again and again.</summary>
    /// <param name="detail">Ends the line, and makes no difference to whether it has been said.</param>
    public static void LogWarningOnce(string tags, string message, string detail = "")
    {
        if (IsNew(tags, message))
            LogWarning(tags, message + detail);
    }

    public static void LogWarningFormat(string tags, string format, params object?[] parameters)
        => LogWarning(tags, Format(format, parameters));

    public static void LogError(string message) => LogError(DEFAULT_TAG, message);

    public static void LogError(string tags, string message)
    {
        Vantor.Log.Error(tags, message);
        Tell(tags, message);
    }

    /// <summary>Once in a run, as <see cref="LogWarningOnce"/>.</summary>
    public static void LogErrorOnce(string tags, string message)
    {
        if (IsNew(tags, message))
            LogError(tags, message);
    }

    public static void LogErrorFormat(string tags, string format, params object?[] parameters) => LogError(tags, Format(format, parameters));

    public static void LogException(string message) => LogException(DEFAULT_TAG, message);

    public static void LogException(string tags, string message) => LogException(tags, new InvalidOperationException(message));

    public static void LogException(Exception exception) => LogException(DEFAULT_TAG, exception);

    public static void LogException(string tags, Exception exception)
    {
        Vantor.Log.Exception(tags, exception);
        Tell(tags, exception.Message);
    }

    public static void LogExceptionFormat(string tags, string format, params object?[] parameters)
        => LogException(tags, Format(format, parameters));

    private static bool IsNew(string tags, string message)
    {
        var said = s_SaidOnce.Value;
        lock (said)
            return said.Add((tags, message));
    }

    private static string Format(string format, object?[] parameters) => string.Format(CultureInfo.CurrentCulture, format, parameters);

    private static void Tell(string tags, string message)
    {
        // the stack is costly to read: only for somebody who wants it
        if (s_Listeners.Handlers is not { } listeners)
            return;
        var list = tags.Split(s_Separators, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).ToList();
        listeners(list, message, Environment.StackTrace);
    }
}
