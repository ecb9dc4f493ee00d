namespace Vantor;

public static class PluginMessages
{
    internal static void Deliver()
    {
    }
}
