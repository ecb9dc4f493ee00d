namespace Vantor;

public static class Touches
{
    internal static void BeginFrame()
    {
    }
}
