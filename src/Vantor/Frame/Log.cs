/*
 * Sends each line to the console and to the listeners of the running engine. Without an engine it
 * goes to the error stream alone, whatever its level.
 */
namespace Vantor;

/// <summary>
/// Ordered by weight, as Write compares levels with &gt;=.
/// </summary>
public enum LogLevel { Debug, Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Tag, string Text)
{
    public override string ToString() => $"{Level} [{Tag}] {Text}";
}

/// <summary>What the game says to its developers: to the console, and to whoever listens (the log file, tests).</summary>
public static class Log
{
    private static readonly EngineLocal<Action<LogLine>?> s_Written = new();

    /// <summary>May be raised on any thread.</summary>
    public static event Action<LogLine>? Written
    {
        // Listeners belong to the engine that runs now; without one, subscribing throws.
        add => s_Written.Value += value;
        remove => s_Written.Value -= value;
    }

    public static void Debug(string tag, string text) => Write(new(LogLevel.Debug, tag, text));

    public static void Info(string tag, string text) => Write(new(LogLevel.Info, tag, text));

    public static void Warning(string tag, string text) => Write(new(LogLevel.Warning, tag, text));

    public static void Error(string tag, string text) => Write(new(LogLevel.Error, tag, text));

    public static void Exception(string tag, Exception e) => Write(new(LogLevel.Error, tag, e.ToString()));

    private static void Write(LogLine line)
    {
        // Checked first, because s_Written can't be read without an engine.
        if (Engine.Running is not { } engine)
        {
            Console.Error.WriteLine(line);
            return;
        }
        // ConsoleLevel holds back console output only: at Warning, an Info line still reaches the
        // listeners.
        if (line.Level >= engine.Options.ConsoleLevel)
            (line.Level >= LogLevel.Warning ? Console.Error : Console.Out).WriteLine(line);
        s_Written.Value?.Invoke(line);
    }
}
