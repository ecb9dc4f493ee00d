namespace Framework;

/// <summary>Asks whether the news of an observer come from a button that may be missing.</summary>
public static class UIButtonExtensions
{
    public static bool IsFired(UIButton? button, ISubject subject, object? args) => button?.IsFired(subject, args) == true;

    public static bool IsDown(UIButton? button, ISubject subject, object? args) => button?.IsDown(subject, args) == true;

    public static bool IsUp(UIButton? button, ISubject subject, object? args) => button?.IsUp(subject, args) == true;

    public static bool IsCanceled(UIButton? button, ISubject subject, object? args) => button?.IsCanceled(subject, args) == true;
}
