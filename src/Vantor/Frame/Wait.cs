namespace Vantor;

/// <summary>What a routine may yield besides null (the next frame), an operation, a routine or another enumerator.</summary>
public static class Wait
{
    /// <summary>Goes on after this frame is drawn.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Scaled seconds: stands still with the game's time.</summary>
    public static object Seconds(float seconds) => new Span(seconds);

    internal sealed record Span(float Seconds);
}
