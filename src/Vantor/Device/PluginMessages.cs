using System.Reflection;

namespace Vantor;

/// <summary>
/// How the device answers: by a text to a named method of a named scene object. Plug-ins may send from any thread that the
/// game has started; the method runs on the main thread at the start of a later frame, never inside the call that asked.
/// </summary>
public static class PluginMessages
{
    private const BindingFlags OWN_METHODS = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static void Send(string objectName, string method, string text)
        => MainThread.Current.Post(() => SendNow(objectName, method, text));

    /// <summary>On the main thread only: the method runs inside this call. One that takes no text is called without it.</summary>
    public static void SendNow(string objectName, string methodName, string text = "")
    {
        var target = SceneObject.Find(objectName);
        if (target is null)
        {
            Log.Warning("Plugins", $"'{methodName}' finds no active object named '{objectName}'.");
            return;
        }
        SendNow(target, methodName, text);
    }

    /// <inheritdoc cref="SendNow(string, string, string)"/>
    public static void SendNow(SceneObject target, string methodName, string text = "")
    {
        bool isHeard = false;
        foreach (var component in target.GetAll<Component>())
        {
            if (FindMethod(component.GetType(), methodName) is not { } method)
                continue;
            isHeard = true;
            try
            {
                method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length > 0 ? [text] : [], null);
            }
            catch (Exception e)
            {
                // the other components and messages still get their turn
                Log.Exception("Plugins", e);
            }
        }
        if (!isHeard)
            Log.Warning("Plugins", $"No component of '{target.Name}' has a method '{methodName}(string)'.");
    }

    internal static bool IsHeard(string objectName, string methodName)
        => SceneObject.Find(objectName)?.GetAll<Component>().Any(component => FindMethod(component.GetType(), methodName) is not null) == true;

    private static MethodInfo? FindMethod(Type? type, string name)
    {
        // a private method of a base class is only visible on that class itself
        for (; type is not null && type != typeof(Component); type = type.BaseType)
        {
            var method = type.GetMethod(name, OWN_METHODS, [typeof(string)]) ?? type.GetMethod(name, OWN_METHODS, []);
            if (method is not null && method.ReturnType == typeof(void))
                return method;
        }
        return null;
    }
}
