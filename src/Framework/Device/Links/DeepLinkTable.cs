using System.Globalization;
using System.Reflection;

namespace KorvoStudios.Utilities.DeepLinks;

public sealed class SchemeDictionary : Dictionary<string, HostDictionary>
{
    public bool HasSchemeHandler(string scheme) => ContainsKey(scheme);

    public HostDictionary GetSchemeHandler(string scheme) => this[scheme];
}

public sealed class HostDictionary : Dictionary<string, ParameterDictionary>
{
    public bool HasHostHandler(string host) => ContainsKey(host);

    public ParameterDictionary GetHostHandler(string host) => this[host];
}

/// <summary>One host's handlers by the number of their parameters.</summary>
public sealed class ParameterDictionary : Dictionary<int, DeepLinkHandlerInfo>
{
    public bool HasOverridingHandler => OverridingHandler is not null;

    public DeepLinkHandlerInfo? OverridingHandler => Values.FirstOrDefault(handler => handler.IsOverridingHandler);

    public bool HasHandlerWithNbParams(int count) => ContainsKey(count);

    public DeepLinkHandlerInfo GetHandlerWithNbParams(int count) => this[count];
}

public sealed class DeepLinkHandlerInfo(MethodInfo method, bool isOverridingHandler)
{
    private const string CLASS_AND_METHOD_TEMPLATE = "{0}:{1}";

    public bool IsOverridingHandler => isOverridingHandler;

    public string ClassAndMethodName => string.Format(null, CLASS_AND_METHOD_TEMPLATE, method.DeclaringType?.FullName, method.Name);

    public IReadOnlyList<ParameterInfo> Parameters { get; } = method.GetParameters();

    public int NbParameters => Parameters.Count;

    public void InvokeMethod(object?[] parameters) => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, parameters, CultureInfo.InvariantCulture);
}

public static class DeepLinkExtensions
{
    /// <summary>The type itself and all that can stand for it.</summary>
    public static IEnumerable<Type> GetDerivedTypes(this Type type) => type.GetTypesInReach().Where(type.IsAssignableFrom);
}
