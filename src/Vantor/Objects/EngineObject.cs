using System.Diagnostics.CodeAnalysis;

namespace Vantor;

/// <summary>What can be destroyed: scene objects, their components, and assets.</summary>
public abstract class EngineObject
{
    /// <summary>Somebody has asked to destroy this very thing.</summary>
    internal bool IsDoomed { get; private set; }

    /// <summary>True from the request to destroy on, while the object itself still stands until the frame ends.</summary>
    internal virtual bool IsGone => IsDoomed;

    /// <summary>Destroys at the end of this frame. Asking again does nothing.</summary>
    public void Destroy()
    {
        if (IsDoomed)
            return;
        IsDoomed = true;
        Engine.Current.DestroyAtFrameEnd(this);
    }

    /// <summary>Destroys before this call returns, also when the end of the frame was to do it.</summary>
    public void DestroyNow()
    {
        IsDoomed = true;
        Demolish();
    }

    /// <summary>Takes the thing apart; may be called again and must then do nothing.</summary>
    private protected abstract void Demolish();

    internal static void Demolish(EngineObject doomed) => doomed.Demolish();
}

public static class EngineObjectExtensions
{
    /// <summary>Whether the thing is there and nobody has asked to destroy it or an object above it.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? thing) => thing is { IsGone: false };
}
