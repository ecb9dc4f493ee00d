namespace KorvoStudios.Math;

/// <summary>For tools that edit a path: while a key is held, a function says where the point goes.</summary>
/// <param name="eventFunction">Asked when the key is held; an answer that is no number means "not now".</param>
/// <param name="positionFunction">Turns the place that the tool has into the one that it should use.</param>
public sealed class BezierHelperFunction(Key shortcutKeyCode, string functionName, Func<Vector3>? eventFunction = null, Func<Vector3, Vector3>? positionFunction = null)
{
    public BezierHelperFunction(Key shortcutKeyCode, string functionName, Func<Vector3, Vector3> positionFunction)
        : this(shortcutKeyCode, functionName, null, positionFunction)
    {
    }

    public Key ShortcutKeyCode => shortcutKeyCode;

    public string FunctionName => functionName;

    public bool IsBeingUsed { get; private set; }

    public Vector3 OutputPosition { get; private set; }

    public static bool IsOutputValid(Vector3 output) => !output.IsNaN();

    public void ProcessHelperFunction(Key? currentlyHeldKey)
    {
        if (currentlyHeldKey != shortcutKeyCode)
            return;
        if (eventFunction != null)
            OutputPosition = eventFunction();
        IsBeingUsed = eventFunction == null || IsOutputValid(OutputPosition);
    }

    public void ProcessHelperFunction(Vector3 position)
    {
        if (!IsBeingUsed)
            return;
        if (positionFunction != null)
            OutputPosition = positionFunction(position);
        else
            IsBeingUsed = IsOutputValid(OutputPosition);
    }

    public void CheckFunctionRelease(Key? currentlyHeldKey) => IsBeingUsed &= currentlyHeldKey == shortcutKeyCode;
}
