using System.Collections;

namespace Framework;

/// <summary>A routine that yields this goes on when the game isn't paused.</summary>
public sealed class WaitIfPaused(bool waitForEndOfFrame = false) : IEnumerator
{
    public object? Current => waitForEndOfFrame ? Wait.EndOfFrame : null;

    public bool MoveNext() => PauseManager.Current is { IsPaused: true };

    public void Reset()
    {
    }
}
