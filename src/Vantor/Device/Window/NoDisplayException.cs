namespace Vantor;

/// <summary>There is no screen on which a window could open.</summary>
public sealed class NoDisplayException(string reason)
    : StartException($"The game needs a screen to open its window on, and none was found ({reason}).");
